// CollectionGunController.cpp: lists the guns, and lets the player choose one.
#include "collection/guns/CollectionGunController.h"

#include <algorithm>

#include "collection/CardRows.h"
#include "collection/guns/CollectionGunSetView.h"
#include "collection/guns/CollectionOpenGunChestPopup.h"
#include "engine/lists/ScrollView.h"
#include "framework/core/SaveGameManager.h"
#include "player/GameData.h"
#include "player/collection/GunConfig.h"
#include "player/times/GunTrial.h"

FIELDS_OF(CollectionGunController, showsOwnedFirst, scroller, collectionRowGunIView)

void CollectionGunController::OnEnable() {
  Listen(GameData::OnGunFragAmountChange, &CollectionGunController::OnChangeGunFragAmount);
  Listen(OnChooseGunItem, &CollectionGunController::RefreshCards);
  Listen(eventUnlockAllGun, &CollectionGunController::OnUnlockAllGun);
}

// ---- Choosing

void CollectionGunController::ChooseGun(int gunIndex) {
  // A trial has to end first, because the cards mark the tried gun as chosen as long as one is on.
  // The event comes last, so that the cards are redrawn from the new state.
  GunTrial::I->End();
  GameData::I->SetGunIndex(gunIndex);
  SaveGameManager::I->SaveAsync();
  OnChooseGunItem(gunIndex);
}

// Sets no gun index in GameData, unlike ChooseGun. The trial alone decides which card is marked.
void CollectionGunController::TryGun(int gunIndex) {
  GunTrial::I->Begin(gunIndex);
  SaveGameManager::I->SaveAsync();
  OnChooseGunItem(gunIndex);
}

// ---- The page

void CollectionGunController::Show() {
  SetActive(true);
  // The numbers must be ready before the list gets its source, since RowCount and MakeRow read
  // them.
  UpdateSortGunIndexs();
  scroller->SetSource(this);
  ShowVipPrice();
  ShowChests();
}

void CollectionGunController::Prefresh() {
  UpdateSortGunIndexs();
  scroller->ReloadInPlace();
  ShowChests();
}

void CollectionGunController::OnChangeGunFragAmount() {
  // A wait that is still running is replaced, so several changes in a row lead to one refresh.
  news.Stop();
  news = StartRoutine(CRShowNews());
}

// The player gets the fragments of a chest before its cards fly out. The page must not give away what they are, so it
// waits.
Routine CollectionGunController::CRShowNews() {
  // The popup's Open hands out the fragments before it shows the popup. Without this frame,
  // IsSecret could still be false and the page would refresh too early.
  co_await NextFrame();
  co_await Until([] { return !CollectionOpenGunChestPopup::IsSecret(); });
  Prefresh();
}

void CollectionGunController::OnUnlockAllGun() {
  UpdateSortGunIndexs();
  scroller->Reload();
}

// ---- The list

void CollectionGunController::UpdateSortGunIndexs() {
  sortGunIndexs.clear();
  for (const GunInfor* gun : GunConfig::I->GetGunInforFollowSortList())
    if (gun->isUse) sortGunIndexs.push_back(gun->gunIndex);
  // Stable, so both groups keep the order of the table: 4, 7, 2, 9 with 7 and 9 owned becomes 7,
  // 9, 4, 2.
  if (showsOwnedFirst) std::ranges::stable_partition(sortGunIndexs, [](int gun) { return GameData::I->IsUnlockGun(gun); });
}

// Both RowCount and MakeRow take the number of cards from here. If they differed, guns would be
// left out or rows would stay empty.
size_t CollectionGunController::CardsInRow(const ListView* list) const {
  return size_t(collectionRowGunIView->CountFor(list->object->Size().x));
}
int CollectionGunController::RowCount(ListView* list) { return CardRows::Count(sortGunIndexs.size(), CardsInRow(list)); }
float CollectionGunController::RowSize(ListView*, int) { return collectionRowGunIView->RectHeight(); }

ListRow* CollectionGunController::MakeRow(ListView* list, int index) {
  auto* row = list->Take<CollectionRowGunView>(collectionRowGunIView);
  row->UpdateUI(CardRows::In(sortGunIndexs, index, CardsInRow(list)));
  return row;
}
