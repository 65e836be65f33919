#include "collection/CardPacks.h"

#include <algorithm>

#include "cards/CollectionManager.h"
#include "collection/CollectionOpenPackPopup.h"
#include "framework/core/HandIn.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "level/session/LevelStatus.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "menus/rewards/RewardTurns.h"

// A designer may have given away 900 packs by mistake. So many are opened in a row at most, and the others wait until the player
// comes home again.
static constexpr int MOST_IN_A_ROW = 10;

// Whether the player has begun a level meanwhile. The home screen opens the packs afterwards.
static bool IsInRunningLevel() {
  const LevelStatus& level = LevelStatus::Now();
  return level.isLevelLoaded() && !level.IsEnd() && !CanvasManager::IsPopupShown();
}

// Shows the popup for one pack, and waits until it has closed. Returns false if the pack still waits.
static Task<bool> OpenOne(ECollectionPack pack) {
  const std::vector<ECollectionPack>& waitingPacks = CollectionManager::I->saveData.waitingPacks;
  const size_t countBefore = waitingPacks.size();
  if (!CollectionManager::I->HasPackToOpen() || IsInRunningLevel()) co_return false;
  MenuParams parameters = {pack};
  ShowOptions options;
  options.isShowBlackUI = false;  // The popup has a dark background of its own.
  co_await BaseMenu::ShowAndWait(CollectionOpenPackPopup::identifier, parameters, options);
  co_return waitingPacks.size() < countBefore;
}

static Routine CROpenWaiting() {
  bool isOpened = true;
  for (int i = 0; isOpened && i < MOST_IN_A_ROW; i++) isOpened = co_await OpenOne(CollectionManager::I->NextPack());
}

// ---- At once

static Routine CRShowWaiting(Action<> onEnd) {
  co_await CROpenWaiting();
  onEnd();
}
void CardPacks::ShowWaiting(Action<> onEnd) { RewardTurns::I->Add(CRShowWaiting(onEnd)); }

// ---- After a show that has listed them

static std::vector<ECollectionPack> PacksAmong(const std::vector<PrimitiveRewardInfo>& rewards) {
  std::vector<ECollectionPack> packs;
  for (const PrimitiveRewardInfo& reward : rewards) {
    for (std::optional<ePrimitiveRewardType> type : {std::optional(reward.Type), reward.SecondRewardType}) {
      if (!type || !IsCollectionPackType(*type)) continue;
      packs.insert(packs.end(), size_t(std::clamp(reward.Amount, 0, MOST_IN_A_ROW)), ConvertToCollectionPackType(*type));
    }
  }
  packs.resize(std::min(packs.size(), size_t(MOST_IN_A_ROW)));
  return packs;
}

Routine CardPacks::CROpenListed(std::vector<PrimitiveRewardInfo> rewards) {
  for (ECollectionPack pack : PacksAmong(rewards)) {
    const bool isWaiting = std::ranges::count(CollectionManager::I->saveData.waitingPacks, pack) > 0;
    if (!isWaiting) continue;
    const bool isOpened = co_await OpenOne(pack);
    if (!isOpened) co_return;
  }
}

static const HandIn listedPacks = [] { RewardTurns::CROpenPacks = &CardPacks::CROpenListed; };

// ---- At home

// The home screen opens packs that still wait, for instance because the game was closed. The more there are, the higher is
// their priority: otherwise a player who comes home with other rewards each time would never see them.
static int PriorityAtHome() {
  if (!CollectionManager::I->HasPackToOpen()) return 0;
  const int packs = int(CollectionManager::I->saveData.waitingPacks.size());
  return std::min(HomeStep::URGENT + packs, HomeStep::NEXT_DUEL);
}
static Routine CRShowAtHome() {
  co_await CROpenWaiting();
  Home::SetShown(BaseMenu::GetMenu(CollectionOpenPackPopup::identifier));
}
void CardPacks::HandInStep() { Home::SetStep(eHomeStep::CardPacks, {.run = &CRShowAtHome, .priority = &PriorityAtHome}); }
