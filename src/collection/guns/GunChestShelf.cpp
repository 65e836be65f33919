// GunChestShelf.cpp: shows which chests can be opened, and what they cost.
#include "collection/guns/GunChestShelf.h"

#include "collection/guns/CollectionGunTutorialPopup.h"
#include "collection/guns/CollectionOpenGunChestPopup.h"
#include "config/GlobalLooks.h"
#include "config/GlobalTexts.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/widgets/CoinShop.h"
#include "player/GameData.h"
#include "player/times/FreeAgain.h"
#include "sales/GameAds.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/SharedDays.h"
#include "services/server/TimeOnline.h"

FIELDS_OF(GunChestShelf, isFreeAfterHours, openFreePackButton, openAdsPackButton, openVipPackButton, hasFreePackTimeText,
          watchedAdsText, vipPackPriceText, vipPackPiecesText, freePackNotifyObject, Optional(freeChestTutorialAnchor), chests)
METHODS_OF(GunChestShelf, OnClickOpenFreePackButton, OnClickOpenAdsPackButton, OnClickOpenVipPackButton)

void GunChestShelf::Awake() {
  // The tutorial's claim runs the same handler as the free button, so it passes the same checks
  // and starts the same wait.
  CollectionGunTutorialPopup::OnGunTutFreeClaimed.Add(this, &GunChestShelf::OnClickOpenFreePackButton);
  UpdateWatchedAdsText();
}

const Object* GunChestShelf::FreeChestTutorialPlace() const {
  return freeChestTutorialAnchor ? freeChestTutorialAnchor.Get() : openFreePackButton->object;
}

// ---- All chests

// A player who has all guns needs no chests. They are grey then.
void GunChestShelf::ShowChests() {
  const bool areUseful = !GunChests::Lacking().Empty();
  for (const Ref<Object>& chest : chests)
    for (Image* image : chest->GetAllInChildren<Image>()) image->material = GlobalLooks::GetMaterialButtonGray(areUseful);
  // CountIn doesn't exceed what the player lacks: with 3 fragments missing, a chest that could
  // hold 10 is announced with 3.
  const int pieces = GunChests::CountIn(eGunChest::Vip);
  vipPackPiecesText->SetActive(areUseful);
  vipPackPiecesText->SetTerm(pieces == 1 ? "GunChestLastPiece_Name" : "GunChestPieces_Name", {{"Count", std::to_string(pieces)}});
  UpdateFreePackTimeCount();
  UpdateWatchedAdsText();
}

// The click handlers ask this first, so a player who has all guns gets the notice, and no tap is
// counted and no coin spent.
bool GunChestShelf::TellIfAllGunsComplete() {
  const bool areAllComplete = GunChests::Lacking().Empty();
  if (areAllComplete) TextFlyPopup::Show({.term = "GunChestNoneLacks_Name"});
  return areAllComplete;
}

// ---- The free chest

void GunChestShelf::UpdateFreePackTimeCount() {
  const bool isFree = FreeAgain::GUN_CHEST.IsOpen();
  const bool areUseful = !GunChests::Lacking().Empty();
  // 0 tells Update that nothing is left to count down. The difference below is then negative, and
  // its lower bound makes it 0 seconds.
  nextFreePack = isFree ? 0 : FreeAgain::GUN_CHEST.NextTime();
  shownSeconds = std::max<int64_t>(nextFreePack - TimeOnline::Now(), 0);
  openFreePackButton->SetActive(isFree);
  openAdsPackButton->SetActive(!isFree);
  freePackNotifyObject->SetActive(isFree && areUseful);
  hasFreePackTimeText->SetActive(!isFree && areUseful);
  if (FreeAgain::GUN_CHEST.NeedsServer()) hasFreePackTimeText->SetTerm("FreeOnline_Name");
  else hasFreePackTimeText->SetTerm("FreeIn_Name", {{"ValueTime", GlobalTexts::GetTextFromTimeSpan(shownSeconds)}});
}

// Compares the seconds left with those on show, so the text is made anew when the number changes.
// With nextFreePack 1000 and the clock at 940 it shows 60; at 941 the difference is 59, and all is
// refreshed. Past that time the difference is below the 0 on show, so this asks in each frame
// until IsOpen answers true.
void GunChestShelf::Update() {
  const bool isWaiting = nextFreePack != 0;
  const bool hasSecondPassed = nextFreePack - TimeOnline::Now() != shownSeconds;
  if (isWaiting && hasSecondPassed) UpdateFreePackTimeCount();
}

// Open comes before Take: if it returns false, the free chest isn't used up. Saving comes after
// both, so the fragments and the new wait are stored together.
void GunChestShelf::OnClickOpenFreePackButton() {
  if (TellIfAllGunsComplete() || !FreeAgain::GUN_CHEST.IsOpen()) return;
  const bool isOpened = CollectionOpenGunChestPopup::Open(eGunChest::Normal);
  if (!isOpened) return;
  const int someHours = GameRemoteConfig::I->GunFragmentConfig.NormalGunChestConfig.duration;
  FreeAgain::GUN_CHEST.Take(isFreeAfterHours ? someHours : SharedHelper::TimeToday(false, false));
  SaveGameManager::I->SaveAsync();
  UpdateFreePackTimeCount();
  UpdateWatchedAdsText();
}

// ---- The chest for a video. Despite their names, GameData's functions count the taps on the chest, not the videos.

int GunChestShelf::GetAdPrice() { return GameRemoteConfig::I->GunFragmentConfig.NormalGunChestConfig.skip_time; }

// Below a price of 2, one tap is enough, and a plain label is shown in the larger font. Taps can
// exceed the price when videos were broken off, so 5 taps at a price of 3 show (3/3).
void GunChestShelf::UpdateWatchedAdsText() {
  constexpr int LARGE_FONT = 48, SMALL_FONT = 34;
  const int needed = GetAdPrice();
  const bool showsCount = needed >= 2;
  watchedAdsText->fontSize = showsCount ? SMALL_FONT : LARGE_FONT;
  watchedAdsText->SetTerm(showsCount ? "Open_Param" : "Open_Name");
  if (!showsCount) return;
  const int taps = std::min(GameData::I->FreeChestAdWatched(), needed);
  watchedAdsText->SetValue("ParamValue", Text::Format("({0}/{1})", taps, needed));
}

// Taps are counted before a video is watched. At a price of 3, taps 1 and 2 just raise the number,
// and tap 3 asks for the video.
void GunChestShelf::OnClickOpenAdsPackButton() {
  if (TellIfAllGunsComplete() || BaseMenu::IsShow(CollectionOpenGunChestPopup::identifier)) return;
  GameData::I->SetFreeChestAdWatched(GameData::I->FreeChestAdWatched() + 1);
  UpdateWatchedAdsText();
  if (GameData::I->FreeChestAdWatched() < GetAdPrice()) return;
  // Runs after the video, so Open decides anew whether a chest may open. The taps go back to 0
  // only if it did; after a broken-off video the number stays, and the next tap asks for a video
  // at once.
  auto answer = [this](bool isWatched) {
    if (!isWatched) return;
    const bool isOpened = CollectionOpenGunChestPopup::Open(eGunChest::Normal);
    if (!isOpened) return;
    GameData::I->SetFreeChestAdWatched(0);
    SaveGameManager::I->SaveAsync();
    UpdateWatchedAdsText();
  };
  GameAds::ShowReward(Action<bool>(Do(this, answer)), "AreaMenuCollection", "");
}

// ---- The golden chest

int GunChestShelf::GetVipPrice() { return std::max(GameRemoteConfig::I->GunFragmentConfig.VipGunChestConfig.price, 0); }

void GunChestShelf::ShowVipPrice() {
  shownVipPrice = GetVipPrice();
  vipPackPriceText->SetText(Text::Format("{0:N0}", shownVipPrice));
}

void GunChestShelf::OnClickOpenVipPackButton() {
  if (TellIfAllGunsComplete()) return;
  const int price = GetVipPrice();
  // If the player read 900 and the price is 800 now, this tap just shows 800, and the next one can
  // pay. shownVipPrice starts at -1, which no price equals, so nothing is bought before a price
  // was shown.
  const bool hasPriceChanged = price != shownVipPrice;  // The server's settings have come since the player read the price.
  if (hasPriceChanged) return ShowVipPrice();
  if (!GameData::I->IsEnoughCoin(price)) return CoinShop::Open();
  // The coins are checked before this and spent after it, so a chest that doesn't open costs
  // nothing. Fragments and payment get into the same save.
  const bool isOpened = CollectionOpenGunChestPopup::Open(eGunChest::Vip);
  if (!isOpened) return;
  GameData::I->CoinSpend(price, eTLocationType::collection, eTSpendReason::buy_gun);
  SaveGameManager::I->SaveAsync();
}
