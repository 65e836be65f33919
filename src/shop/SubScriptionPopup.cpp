#include "shop/SubScriptionPopup.h"

#include "collection/managers/CollectionManager.h"
#include "config/GlobalTexts.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/main/OfferTurn.h"
#include "menus/widgets/WebLinks.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"
#include "shop/OfferPopup.h"
#include "shop/sales/Club.h"
#include "shop/sales/GameIAP.h"
#include "shop/sales/GlobalStore.h"
#include "shop/sales/SubShowItem.h"
#include "shop/store/SubScriptionManager.h"
#include "startup/GameManager.h"

FIELDS_OF(SubScriptionPopup, BuyText, textContent, ContentPolicyText, listHolder01, listHolder02, listItemTop, listItemBottom)
METHODS_OF(SubScriptionPopup, OnBuy)

void SubScriptionPopup::Awake() {
  constexpr float LINKS = 74;  // height
  if (!WebLinks::HasAny()) object->SetSize(object->Size() - Vec2(0, LINKS));
  ContentPolicyText->SetTerm(GlobalTexts::GetContentSubPolicy());
}

void SubScriptionPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  buyCallback = initParams.Get<Action<>>(0);
  closeCallback = initParams.Get<Action<>>(1);
  isBuying = false;
  UpdateUI();
}

void SubScriptionPopup::UpdateUI() {
  subInfo = GameRemoteConfig::I->GetVipPackInfo(true);
  BuyText->SetTerm(GlobalTexts::GetTermContentSub(GameRemoteConfig::I->vipType()));
  BuyText->SetValue("ValuePrice", subInfo ? GameIAP::GetDisplayPrice(*subInfo) : "");
  textContent->SetTerm("SubscriptionValueCoin_" + GameRemoteConfig::I->GetVipType() + "_Name");
  GlobalStore::CheckShowSubItem(eSubShowItemMenuType::Popup, listHolder01, listHolder02, listItemTop, listItemBottom);
}

void SubScriptionPopup::HandleSafeChoice() {
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = closeCallback});
}

// Whoever changes his mind in the store may still look around here.
void SubScriptionPopup::OnBuy() {
  if (!subInfo) return HandleSafeChoice();
  if (std::exchange(isBuying, true)) return;
  Club::Buy(*subInfo, identifier, Do(this, [this] { isBuying = false; }), buyCallback);
}

// ---- At home, once a week

static constexpr const char* INVITED = "ClubInvited";

// Half of what the club promises is about cards: who doesn't know any yet is offered smaller things first.
static bool MayInvite() {
  constexpr int DAYS = 7;
  if (!CollectionManager::I->IsUnlocked()) return false;
  if (GameManager::IsChina || SubScriptionManager::I->IsHaveSubScription() || !GameRemoteConfig::I->IsShowVip()) return false;
  if (GameIAP::ListAllPacks().empty()) return false;
  // A day that lies ahead was noted by a wrong clock.
  return std::abs(TimeOnline::Today() - Preferences::GetInt(INVITED)) >= DAYS;
}

static int PriorityAtHome() { return MayInvite() ? OfferTurn::FIRST : 0; }

static Routine CRInvite() {
  co_await Home::CRWaitToShowPopup(SubScriptionPopup::identifier);
  Preferences::SetInt(INVITED, TimeOnline::Today());
}

void SubScriptionPopup::HandInStep() {
  Home::SetStep(eHomeStep::SubscriptionOffer, {.run = &CRInvite, .priority = &PriorityAtHome, .kind = eHomeKind::Offer});
}
