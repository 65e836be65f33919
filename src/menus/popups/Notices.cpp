/*
 * Holds small popups that tell or ask one thing, built on ChoicePopup. Each Show packs its values
 * by position, with the place for an action first, and Init reads them back by the same index, so
 * the two must be changed together. The yes button of the rating, guide and hammer popups closes
 * the popup first and acts afterwards, while feedback opens a mail directly.
 */
#include "menus/popups/Notices.h"

#include "config/GlobalConstants.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "framework/util/HandleRating.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "menus/widgets/PointsAt.h"
#include "player/GameData.h"
#include "startup/GameManager.h"
#include "town/DecorationManager.h"

FIELDS_OF(UnlockPopup, TextUnlock)
FIELDS_OF(RateUsPopup, title, TextDes)
FIELDS_OF(FeedBackPopup)
FIELDS_OF(GuideToMainPopup, pivot)
FIELDS_OF(GetHammersPopup)

void UnlockPopup::Show(int levelNumber) { BaseMenu::Show(identifier, {nullptr, levelNumber}); }
void UnlockPopup::Init(const MenuParams& initParams) {
  ChoicePopup::Init(initParams);
  // The label keeps its own term and only the placeholder is filled: level 12 gives "12", a
  // missing parameter "0".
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
    // The save is started before the store opens, since the player may not come back to the game.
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
  // The body has spaces and line breaks, and a stray "&" would end a field of the address, so each
  // part is encoded by itself.
  DeviceInfo::OpenAddress("mailto:" + Encoding::ForUrl(GlobalConstants::MailContact) +
                          "?subject=" + Encoding::ForUrl("[FB] Feedback User") + "&body=" + Encoding::ForUrl(body));
}

// ---- Popups that lead on

// The popup has a dark cover of its own, which leaves out the target.
void GuideToMainPopup::Show(const Way& way) { BaseMenu::Show(identifier, {way.onHome, way.target}, {.isShowBlackUI = false}); }
void GuideToMainPopup::Init(const MenuParams& initParams) {
  ChoicePopup::Init(initParams);
  // Without a target the pivot stays where the layout put it.
  if (auto* target = initParams.As<Object>(1)) PointsAt::Set(pivot, target);
}
void GuideToMainPopup::OnYes() {
  // The popup is destroyed on closing, so the action is copied out of it and MainMenu is the
  // owner. The caller's action runs before the area changes.
  BaseMenu::Hide(identifier, {.isDestroy = true, .onComplete = Do(MainMenu::I.Get(), [after = callback] {
    after();
    MainMenu::ChooseAreaMenu(eAreaMenu::Main);
  })});
}

void GetHammersPopup::OnYes() {
  CloseThen(Action<>([] {
    // The town leaves its current mode before the level starts, if there is a town at all.
    if (DecorationManager::I) DecorationManager::I->SetNormalMode();
    Home::PlayNextLevel();
  }));
}
