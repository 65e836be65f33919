#include "menus/popups/Notices.h"

#include "config/GlobalConstants.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "framework/ui/BaseMenu.h"
#include "framework/util/HandleRating.h"
#include "menus/main/Home.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/SettingPopup.h"
#include "menus/widgets/PointsAt.h"
#include "player/GameData.h"
#include "shop/sales/GameAds.h"
#include "startup/GameManager.h"
#include "town/DecorationManager.h"

FIELDS_OF(UnlockPopup, TextUnlock)
FIELDS_OF(RateUsPopup, title, TextDes)
FIELDS_OF(FeedBackPopup)
FIELDS_OF(RemoveAdsPopup, txtPrice)
FIELDS_OF(GuideToMainPopup, pivot)
FIELDS_OF(GetHammersPopup)
FIELDS_OF(UpdatePolicyPopup)
FIELDS_OF(AllowPolicyPopup, TextContent)
FIELDS_OF(TutorialAllowPolicyPopup)

void UnlockPopup::Show(int levelNumber) { BaseMenu::Show(identifier, {nullptr, levelNumber}); }
void UnlockPopup::Init(const MenuParams& initParams) {
  ChoicePopup::Init(initParams);
  TextUnlock->SetTerm(TextUnlock->term, {{"UnlockLevel", std::to_string(initParams.Get(1, 0))}});
}

// ---- Rating, feedback

void RateUsPopup::Show(const Action<>& onClosed) {
  if (HandleRating::HasStore()) BaseMenu::Show(identifier, {onClosed});
  else onClosed();
}
void RateUsPopup::Init(const MenuParams& initParams) {
  ChoicePopup::Init(initParams);
  title->SetTerm("RateUs_Name", {{"AppName", DeviceInfo::AppName()}});
  TextDes->SetTerm("RateUsContent_Name", {{"AppName", DeviceInfo::AppName()}});
}

void RateUsPopup::OnYes() {
  GameManager::PauseAds = true;  // No ad is shown when the player comes back from the store.
  CloseThen(Do(GameData::I.Get(), [] {
    GameData::I->SetIsRated();
    SaveGameManager::I->SaveAsync();
    HandleRating::LinkToStore();
  }));
}

void FeedBackPopup::OnYes() {
  constexpr size_t SHOWN_PART_OF_ID = 6;
  const std::string line = "-------------------------------\n";
  const std::string body = Terms::Get("LetterVersion_Name", {{"Version", DeviceInfo::AppVersion()}}) + "\n\n\n\n" + line +
                           Terms::Get("LetterWish_Name", {{"AppName", DeviceInfo::AppName()}}) + "\n\n" + line +
                           Terms::Get("LetterFrom_Name", {{"Model", DeviceInfo::Model()}}) +
                           "\nId: " + DeviceInfo::Id().substr(0, SHOWN_PART_OF_ID);
  DeviceInfo::OpenAddress("mailto:" + Encoding::ForUrl(GlobalConstants::MailContact) +
                          "?subject=" + Encoding::ForUrl("[FB] Feedback User") + "&body=" + Encoding::ForUrl(body));
}

// ---- Fewer ads

void RemoveAdsPopup::Init(const MenuParams& initParams) {
  ChoicePopup::Init(initParams);
  UpdatePrice();
}
void RemoveAdsPopup::UpdatePrice() {
  txtPrice->SetText(std::to_string(GameData::I->PaidFeeRemoveAdsInter()) + "/" +
                    std::to_string(GameData::I->RemoveAdsByAdsConfig()->price));
}
void RemoveAdsPopup::OnYes() {
  // The video counts even if the popup has closed meanwhile, so this action doesn't belong to the popup.
  auto onVideoEnd = [](bool isWatched) {
    if (isWatched) CountVideo();
  };
  GameAds::ShowReward(Action<bool>(onVideoEnd), identifier, "remove_ads_by_ads");
}
void RemoveAdsPopup::CountVideo() {
  GameData::I->SetPaidFeeRemoveAdsInter(GameData::I->PaidFeeRemoveAdsInter() + 1);
  auto* popup = dynamic_cast<RemoveAdsPopup*>(BaseMenu::GetMenu(identifier));
  if (popup) popup->UpdatePrice();
  if (!GameData::I->CanRemoveAdsByAds()) return;
  GameData::I->BeginRemoveAdsByAds();
  if (popup) popup->Close();
  GameAds::OnRemoveAdsChanged();
}

// ---- Popups that lead on

// The popup has a dark cover of its own, which leaves out the target.
void GuideToMainPopup::Show(const Way& way) { BaseMenu::Show(identifier, {way.onHome, way.target}, {.isShowBlackUI = false}); }
void GuideToMainPopup::Init(const MenuParams& initParams) {
  ChoicePopup::Init(initParams);
  if (auto* target = initParams.As<Object>(1)) PointsAt::Set(pivot, target);
}
void GuideToMainPopup::OnYes() {
  BaseMenu::Hide(identifier, {.isDestroy = true, .onComplete = Do(MainMenu::I.Get(), [after = callback] {
    after();
    MainMenu::ChooseAreaMenu(eAreaMenu::Main);
  })});
}

void GetHammersPopup::OnYes() {
  CloseThen(Action<>([] {
    if (DecorationManager::I) DecorationManager::I->SetNormalMode();
    Home::PlayNextLevel();
  }));
}

// ---- Terms

void UpdatePolicyPopup::Init(const MenuParams& initParams) {
  ChoicePopup::Init(initParams);
  object->SetAsLast();
}

void AllowPolicyPopup::Init(const MenuParams& initParams) {
  UpdatePolicyPopup::Init(initParams);
  TextContent->SetTerm("AllowPolicyContent_Name", {{"AppName", DeviceInfo::AppName()}});
}

void TutorialAllowPolicyPopup::OnYes() {
  CloseThen(Action<>([] { BaseMenu::Show(SettingPopup::identifier); }));
}
