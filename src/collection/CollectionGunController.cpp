// CollectionGunController.cpp: lists the guns, and sells and opens gun chests.
#include "collection/CollectionGunController.h"

#include "collection/CollectionGunSetView.h"
#include "collection/CollectionGunTutorialPopup.h"
#include "collection/CollectionOpenGunChestPopup.h"
#include "collection/records/GunConfig.h"
#include "config/GlobalLooks.h"
#include "config/GlobalTexts.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "framework/core/SaveGameManager.h"
#include "framework/ui/BaseMenu.h"
#include "menus/popups/TextFlyPopup.h"
#include "online/transport/SharedDays.h"
#include "online/transport/TimeOnline.h"
#include "player/FreeAgain.h"
#include "player/GameData.h"
#include "player/GunTrial.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/sales/GameAds.h"

FIELDS_OF(CollectionGunController, hasFreePackWhenAfterHours, hasSortGunFollowUnlock, openFreePackButton, openAdsPackButton,
          openVipPackButton, hasFreePackTimeText, watchedAdsText, vipPackPriceText, vipPackPiecesText, freePackNotifyObject,
          Optional(freeChestTutorialAnchor), chests, scroller, collectionRowGunIView)
METHODS_OF(CollectionGunController, OnClickOpenFreePackButton, OnClickOpenAdsPackButton, OnClickOpenVipPackButton)

namespace {
constexpr const char *LOCATION = "AreaMenuCollection", *SHOP = "Popup/ShopPopup";
}

void CollectionGunController::Awake() {
  // A claim in the tutorial takes the same path as a tap on the free chest, with the same checks.
  CollectionGunTutorialPopup::OnGunTutFreeClaimed.Add(this, &CollectionGunController::OnClickOpenFreePackButton);
  UpdateWatchedAdsText();
}

void CollectionGunController::OnEnable() {
  Listen(GameData::OnGunFragAmountChange, &CollectionGunController::OnChangeGunFragAmount);
  Listen(OnChooseGunItem, &CollectionGunController::RefreshCards);
  Listen(eventUnlockAllGun, &CollectionGunController::OnUnlockAllGun);
}

// ---- The list

void CollectionGunController::Show() {
  SetActive(true);
  if (!hasInit || sortGunIndexs.empty()) UpdateSortGunIndexs();
  hasInit = true;
  // The numbers must be sorted by now, because RowCount and MakeRow read them for the list.
  scroller->SetSource(this);
  ShowVipPrice();
  UpdateFreePackTimeCount();
  UpdateWatchedAdsText();
}

void CollectionGunController::UpdateSortGunIndexs() {
  // Without sorting by unlocked guns, the order comes from GunConfig alone, so a list that is
  // filled once is kept.
  if (!hasSortGunFollowUnlock && !sortGunIndexs.empty()) return;
  sortGunIndexs.clear();
  for (const GunInfor* gun : GunConfig::I->GetGunInforFollowSortList())
    if (gun->isUse) sortGunIndexs.push_back(gun->gunIndex);
  // The partition is stable, so both groups keep the order of GunConfig: from 4, 7, 2, 9 with 7
  // and 9 unlocked comes 7, 9, 4, 2.
  if (hasSortGunFollowUnlock) std::ranges::stable_partition(sortGunIndexs, [](int gun) { return GameData::I->IsUnlockGun(gun); });
}

int CollectionGunController::RowCount(ListView* list) {
  int inRow = collectionRowGunIView->CountFor(list->object->Size().x);
  // Rounds up, so that a last row that isn't full counts too: 10 guns with 4 in a row give 13 / 4
  // = 3 rows. CountFor gives at least 1, so the division is valid.
  return (int(sortGunIndexs.size()) + inRow - 1) / inRow;
}
float CollectionGunController::RowSize(ListView*, int) { return collectionRowGunIView->RectHeight(); }

ListRow* CollectionGunController::MakeRow(ListView* list, int index) {
  auto* row = list->Take<CollectionRowGunView>(collectionRowGunIView);
  // This must be the same count that RowCount used, or guns would be skipped or shown twice. Both
  // take it from the width of the list.
  const auto inRow = size_t(row->CountFor(list->object->Size().x));
  const size_t first = size_t(index) * inRow;
  // The last row ends with the guns: with 10 guns and 4 in a row, row 2 goes from 8 to 10, not to
  // 12.
  const size_t end = std::min(first + inRow, sortGunIndexs.size());
  row->UpdateUI({sortGunIndexs.begin() + ptrdiff_t(first), sortGunIndexs.begin() + ptrdiff_t(end)});
  return row;
}

void CollectionGunController::OnChangeGunFragAmount() {
  // Several changes in a short time lead to one refresh, since each change drops the routine that
  // still waits and starts anew.
  news.Stop();
  news = StartRoutine(CRShowNews());
}

// The player gets the fragments of a chest before its cards fly out. The page must not give away what they are, so it
// waits.
Routine CollectionGunController::CRShowNews() {
  // The code that changed the amount can finish before IsSecret is asked for the first time.
  co_await NextFrame();
  co_await Until([] { return !CollectionOpenGunChestPopup::IsSecret(); });
  Prefresh();
}

void CollectionGunController::Prefresh() {
  // New fragments may have unlocked a gun, which then moves to the front, so the order is renewed
  // before the rows are.
  UpdateSortGunIndexs();
  scroller->ReloadInPlace();
  ShowShutChests();
}

void CollectionGunController::OnUnlockAllGun() {
  UpdateSortGunIndexs();
  scroller->Reload();
}

void CollectionGunController::ChooseGun(int gunIndex, bool isTry) {
  if (isTry) {
    // The gun that the player has chosen before stays in GameData during a trial.
    GunTrial::I->Begin(gunIndex);
  } else {
    // A running trial hides the player's own choice in the list, so it has to end for the new gun
    // to count.
    GunTrial::I->End();
    GameData::I->SetGunIndex(gunIndex);
  }
  SaveGameManager::I->SaveAsync();
  // The event comes last, because its listeners draw the rows from the trial and from GameData.
  OnChooseGunItem(gunIndex);
}

// ---- All chests

// A player who has all guns needs no chests. If that is so, this tells them, and returns true.
bool CollectionGunController::TellIfAllGunsComplete() {
  const bool areAllComplete = CollectionOpenGunChestPopup::Lacking().Empty();
  if (areAllComplete) TextFlyPopup::Show({.term = "GunChestNoneLacks_Name"});
  return areAllComplete;
}

// Draws the chests in grey if the player has all guns, and says how many fragments the golden one holds otherwise.
void CollectionGunController::ShowShutChests() {
  const bool areUseful = !CollectionOpenGunChestPopup::Lacking().Empty();
  const int pieces = CollectionOpenGunChestPopup::CountIn(true);
  vipPackPiecesText->SetActive(areUseful);
  vipPackPiecesText->SetTerm(pieces == 1 ? "GunChestLastPiece_Name" : "GunChestPieces_Name", {{"Count", std::to_string(pieces)}});
  for (const Ref<Object>& chest : chests)
    for (Image* image : chest->GetAllInChildren<Image>()) image->material = GlobalLooks::GetMaterialButtonGray(areUseful);
  // The lines below override what the free chest's functions have just shown. That is why those
  // functions call this one at their end.
  if (areUseful) return;
  freePackNotifyObject->SetActive(false);
  hasFreePackTimeText->SetActive(false);
}

// ---- The free chest

int CollectionGunController::GetVipPrice() { return std::max(GameRemoteConfig::I->GunFragmentConfig.VipGunChestConfig.price, 0); }
// The number is used as it is. With 1, 0 or less, the first tap already leads to the video, since
// the count is raised before it is compared.
int CollectionGunController::GetAdPrice() { return GameRemoteConfig::I->GunFragmentConfig.NormalGunChestConfig.skip_time; }

void CollectionGunController::UpdateFreePackTimeCount() {
  hasTimeCountdown = !FreeAgain::GUN_CHEST.IsOpen();
  nextFreePack = FreeAgain::GUN_CHEST.NextTime();
  // No remaining time that gets written equals -1, so the next Update writes the text in any case.
  shownSeconds = -1;
  if (!hasTimeCountdown) return ShowFreePackButton();

  openFreePackButton->SetActive(false);
  freePackNotifyObject->SetActive(false);
  openAdsPackButton->SetActive(true);
  hasFreePackTimeText->SetActive(true);
  // Fills in the time at once, so that the label doesn't show an old text until the next frame.
  Update();
  ShowShutChests();
}

void CollectionGunController::ShowFreePackButton() {
  hasTimeCountdown = false;
  openFreePackButton->SetActive(true);
  freePackNotifyObject->SetActive(true);
  openAdsPackButton->SetActive(false);
  hasFreePackTimeText->SetActive(false);
  ShowShutChests();
}

void CollectionGunController::Update() {
  if (!hasTimeCountdown) return;
  const int64_t remainingSeconds = nextFreePack - TimeOnline::Now();
  // When the time is up, the chest's state is asked for again, and that decides which button is
  // shown.
  if (remainingSeconds <= 0) return UpdateFreePackTimeCount();
  // Update runs every frame, but the text changes only once a second.
  if (remainingSeconds == shownSeconds) return;
  shownSeconds = remainingSeconds;
  hasFreePackTimeText->SetValue("ValueTime", GlobalTexts::GetTextFromTimeSpan(remainingSeconds));
}

void CollectionGunController::OnClickOpenFreePackButton() {
  // The button is hidden while the player waits, but the tutorial's event also leads here, so the
  // time is checked again.
  if (TellIfAllGunsComplete() || !FreeAgain::GUN_CHEST.IsOpen()) return;
  const bool isOpened = CollectionOpenGunChestPopup::Open(eGunChest::Normal);
  // The free chest is only used up once the popup has really opened. After a failure the player
  // can tap again.
  if (!isOpened) return;
  const int someHours = GameRemoteConfig::I->GunFragmentConfig.NormalGunChestConfig.duration;
  FreeAgain::GUN_CHEST.Take(hasFreePackWhenAfterHours ? someHours : SharedHelper::TimeToday(false, false));
  SaveGameManager::I->SaveAsync();
  UpdateFreePackTimeCount();
  UpdateWatchedAdsText();
}

// ---- The chest for a video

void CollectionGunController::UpdateWatchedAdsText() {
  constexpr int LARGE_FONT = 48, SMALL_FONT = 34;
  const int needed = GetAdPrice();
  // A count is only worth showing from two taps on. With 3 needed and 1 done, the small text has
  // "(1/3)"; with 1 needed, there is just the large word.
  const bool showsCount = needed >= 2;
  watchedAdsText->fontSize = showsCount ? SMALL_FONT : LARGE_FONT;
  watchedAdsText->SetTerm(showsCount ? "Open_Param" : "Open_Name");
  if (!showsCount) return;
  // The count can pass the price, because it goes on rising when a video isn't watched to its end.
  // The text then stays at "(3/3)".
  const int taps = std::min(GameData::I->FreeChestAdWatched(), needed);
  watchedAdsText->SetValue("ParamValue", Text::Format("({0}/{1})", taps, needed));
}

// Despite their names, GameData's functions count the taps on the chest, not the videos.
void CollectionGunController::OnClickOpenAdsPackButton() {
  // While a chest is being shown, a tap must not count towards the next one.
  if (TellIfAllGunsComplete() || BaseMenu::IsShow(CollectionOpenGunChestPopup::identifier)) return;
  GameData::I->SetFreeChestAdWatched(GameData::I->FreeChestAdWatched() + 1);
  UpdateWatchedAdsText();
  // With a price of 3, the first two taps end here, and the third asks for the video.
  if (GameData::I->FreeChestAdWatched() < GetAdPrice()) return;
  auto answer = [this](bool isWatched) {
    // The count stays as it is if the video or the chest fails, so the next tap leads straight to
    // a video again.
    if (!isWatched) return;
    const bool isOpened = CollectionOpenGunChestPopup::Open(eGunChest::Normal);
    if (!isOpened) return;
    GameData::I->SetFreeChestAdWatched(0);
    UpdateWatchedAdsText();
  };
  GameAds::ShowReward(Action<bool>(Do(this, answer)), LOCATION, "");
}

// ---- The golden chest

void CollectionGunController::ShowVipPrice() {
  // The shown price is kept, so that OnClickOpenVipPackButton can tell whether the player has seen
  // the price that is valid now.
  shownVipPrice = GetVipPrice();
  vipPackPriceText->SetText(Text::Format("{0:N0}", shownVipPrice));
}

void CollectionGunController::OnClickOpenVipPackButton() {
  if (TellIfAllGunsComplete()) return;
  const int price = GetVipPrice();
  const bool hasPriceChanged = price != shownVipPrice;  // The server's settings have come since the player read the price.
  // Nothing is sold at a price that the player hasn't seen. The new one is shown, and it takes
  // another tap to buy.
  if (hasPriceChanged) return ShowVipPrice();
  if (!GameData::I->IsEnoughCoin(price)) {
    if (BaseMenu::Exists(SHOP)) BaseMenu::Show(SHOP);
    else TextFlyPopup::Show({.term = "GunChestNoCoins_Name"});
    return;
  }
  const bool isOpened = CollectionOpenGunChestPopup::Open(eGunChest::Vip);
  if (!isOpened) return;
  // The coins go only after the chest has opened, so a failed opening costs nothing. The check
  // above has made sure that there are enough.
  GameData::I->CoinSpend(price, eTLocationType::collection, eTSpendReason::buy_gun);
  SaveGameManager::I->SaveAsync();
}

const Object* CollectionGunController::FreeChestTutorialPlace() const {
  // The anchor is optional. Without it, the tutorial points at the button itself.
  return freeChestTutorialAnchor ? freeChestTutorialAnchor.Get() : openFreePackButton->object;
}
