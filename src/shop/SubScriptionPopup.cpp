// SubScriptionPopup.cpp: sells the club, and invites the player to it once a week.
#include "shop/SubScriptionPopup.h"

#include "cards/CollectionManager.h"
#include "config/GlobalTexts.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Label.h"
#include "framework/core/PlayerPreference.h"
#include "framework/menus/BaseMenu.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/Home.h"
#include "menus/widgets/WebLinks.h"
#include "player/GameData.h"
#include "sales/Club.h"
#include "sales/GameIAP.h"
#include "sales/GlobalClub.h"
#include "sales/SubShowItem.h"
#include "services/server/TimeOnline.h"
#include "services/store/SubScriptionManager.h"
#include "shop/OfferPopup.h"
#include "startup/GameManager.h"

FIELDS_OF(SubScriptionPopup, BuyText, textContent, ContentPolicyText, listHolder01, listHolder02, listItemTop, listItemBottom)
METHODS_OF(SubScriptionPopup, OnBuy)

void SubScriptionPopup::Awake() {
  constexpr float HEIGHT_OF_LINKS = 74;  // The links to the conditions stand at the lower edge.
  if (!WebLinks::HasAny()) object->SetSize(object->Size() - Vec2(0, HEIGHT_OF_LINKS));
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
  GlobalClub::CheckShowSubItem(eSubShowItemMenuType::Popup, listHolder01, listHolder02, listItemTop, listItemBottom);
}

void SubScriptionPopup::HandleSafeChoice() {
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = closeCallback});
}

void SubScriptionPopup::OnBuy() {
  if (!subInfo) return HandleSafeChoice();
  if (isBuying) return;
  isBuying = true;
  const Action<> onFail = Do(this, [this] { isBuying = false; });  // The popup stays open, and the player can try again.
  Club::Buy(*subInfo, identifier, onFail, buyCallback);
}

// ---- At home, once a week

static const PlayerPreference INVITED_ON("ClubInvited");  // the day of the last invitation

static bool CanJoinClub() {
  const bool isClubForSale = GameRemoteConfig::I->IsShowVip() && !GameManager::IsChina && !GameIAP::ListAllPacks().empty();
  return isClubForSale && !SubScriptionManager::I->IsHaveSubScription();
}

static bool MayInviteToClub() {
  // Half of what the club promises is about collection cards. Players who don't know cards yet get smaller offers first.
  if (!CollectionManager::I->IsUnlocked() || !CanJoinClub()) return false;
  constexpr int DAYS_BETWEEN = 7;
  // The noted day may even lie ahead, if the clock was wrong. Without `abs` there would be no invitation until then.
  return std::abs(TimeOnline::Today() - Preferences::GetInt(INVITED_ON)) >= DAYS_BETWEEN;
}

static int PriorityOfInvitation() { return MayInviteToClub() ? OfferTurn::FIRST : 0; }

static Routine CRInviteToClub() {
  co_await Home::CRWaitToShowPopup(SubScriptionPopup::identifier);
  Preferences::SetInt(INVITED_ON, TimeOnline::Today());
}

void SubScriptionPopup::HandInStep() {
  Home::SetStep(eHomeStep::SubscriptionOffer,
                {.run = &CRInviteToClub, .priority = &PriorityOfInvitation, .kind = eHomeKind::Offer});
}
