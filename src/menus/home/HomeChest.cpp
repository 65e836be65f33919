// HomeChest.cpp: how full a chest is, and what it gives.
#include "menus/home/HomeChest.h"

#include <cassert>

#include "config/GameConfig.h"
#include "config/rewards/ChestConfig.h"
#include "framework/core/SaveGameManager.h"
#include "online/api/TeamManager.h"
#include "online/chat/ChatManager.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"

const ChestDataSave& HomeChest::Record() const { return isLevelChest ? GameData::I->LevelChest() : GameData::I->StarChest(); }

float HomeChest::PartOf(int value) const {
  const ChestDataSave& chest = Record();
  // Avoids a division by zero. A chest without any span counts as empty, and so never as full.
  if (chest.Start == chest.End) return 0;
  // From 10 to 20, a value of 15 gives 0.5; 25 is cut to 1 and 5 to 0.
  return Clamp01(float(value - chest.Start) / float(chest.End - chest.Start));
}

float HomeChest::CurrentPercent() const { return PartOf(Record().Current); }

// Enough progress alone isn't sufficient: the config must also pay something for this kind of
// chest.
bool HomeChest::IsFull() const { return CurrentPercent() >= 1 && GameConfig::I->chestRewardConfig->Pays(isLevelChest); }

bool HomeChest::CanBeFilled() const {
  return isLevelChest ? GameData::I->IsLevelChestAvailable() : GameData::I->IsStarChestAvailable();
}

GivenRewards HomeChest::Open() const {
  // Callers have to check IsFull themselves, as an assert is gone in builds with NDEBUG.
  assert(IsFull());
  // The content has to be read before the record moves on, because it depends on the End of the
  // chest being opened. Afterwards Record describes the next one.
  const std::vector<PrimitiveRewardInfo> content = GameConfig::I->chestRewardConfig->GetChestRewards(isLevelChest, Record().End);
  if (isLevelChest) GameData::I->SetNextLevelChestProgress();
  else GameData::I->SetNextStarChestProgress(/*isFirstInit*/ false);
  if (TeamManager::IsInTeam()) ChatManager::I->OnUserChestReward(isLevelChest);
  const eTEarnLocation reason = isLevelChest ? eTEarnLocation::level_chest : eTEarnLocation::star_chest;
  GivenRewards given = GivenRewards::Give(content, eTLocationType::progression, reason);
  SaveGameManager::I->SaveAsync();  // If the game is killed while this is shown, the chest doesn't open a second time.
  return given;
}
