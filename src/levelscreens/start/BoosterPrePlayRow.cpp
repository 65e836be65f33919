// BoosterPrePlayRow.cpp: opens all buttons together, and offers a power for a video.
#include "levelscreens/start/BoosterPrePlayRow.h"

#include "config/BoosterConfig.h"
#include "engine/core/Random.h"
#include "engine/ui/Graphic.h"
#include "level/powers/RandomPowwerManager.h"
#include "levelscreens/start/BoosterPrePlayItem.h"
#include "player/GameData.h"
#include "player/levels/PuzzleData.h"
#include "sales/GameAds.h"
#include "services/analytics/TrackingEnums.h"

// Leads the buttons of all powers as one group and keeps the offer of one more power for a video.
// Open sets up both, Refresh redraws them after a detour, and Use or UseAdsPower passes powers on
// to the level. The offer lives only in freeAdsPower, from which ShowButtons decides which of the
// two button groups is seen.
FIELDS_OF(BoosterPrePlayRow, boosters, Optional(groupButtonAds), Optional(groupButtonPlayBig), Optional(imgAdsPower))

void BoosterPrePlayRow::Open(int levelNumber, bool offerVideo) {
  const std::vector<const BoosterConfigItem*> unlocked = PuzzleData::I->GetListUnlockedPowerConfigByLevel(levelNumber);
  const bool hasPowers = !unlocked.empty();
  // The row is switched on before its items open, because an item's Refresh starts a countdown
  // only if it is active in the tree.
  SetActive(hasPowers);
  // If the player has left a level before its powers arrived, they are still reserved.
  RandomPowwerManager::I->ClearUsePower();
  SortByUnlock();
  if (hasPowers)
    for (const Ref<BoosterPrePlayItem>& item : boosters) item->Open();
  freeAdsPower = BoosterType::None;
  if (offerVideo && hasPowers && GameAds::CanShowReward()) ChooseAdsPower(unlocked);
  ShowButtons();
}

void BoosterPrePlayRow::Refresh(bool offerVideo) {
  for (const Ref<BoosterPrePlayItem>& item : boosters) item->Refresh();
  // An offer can be withdrawn here, but no new one is made. So a player who returns from the shop
  // still sees the power that Open picked.
  if (!offerVideo) freeAdsPower = BoosterType::None;
  ShowButtons();
}

void BoosterPrePlayRow::SortByUnlock() {
  auto unlockLevel = [](const Ref<BoosterPrePlayItem>& item) { return PuzzleData::I->GetBoosterUnlockLevel(item->boosterType); };
  if (std::ranges::is_sorted(boosters, {}, unlockLevel)) return;
  std::ranges::stable_sort(boosters, {}, unlockLevel);
  // Each button moves to the end in turn, so the children take the order of the list: unlock
  // levels 12, 5, 8 become 5, 8, 12.
  for (const Ref<BoosterPrePlayItem>& item : boosters) item->object->SetAsLast();
}

void BoosterPrePlayRow::ShowButtons() {
  const bool isVideoOffered = freeAdsPower != BoosterType::None;
  if (groupButtonAds) groupButtonAds->SetActive(isVideoOffered);
  if (groupButtonPlayBig) groupButtonPlayBig->SetActive(!isVideoOffered);
}

void BoosterPrePlayRow::ChooseAdsPower(const std::vector<const BoosterConfigItem*>& unlocked) {
  // The list must not be empty. Open sees to that by checking hasPowers first.
  const BoosterConfigItem* power = Random::Game().Pick(unlocked);
  freeAdsPower = power->Type;
  if (imgAdsPower) imgAdsPower->SetSprite(power->UiIcon);
}

void BoosterPrePlayRow::Use() {
  for (const Ref<BoosterPrePlayItem>& item : boosters) item->Use();
}

void BoosterPrePlayRow::UseAdsPower() {
  const BoosterType power = freeAdsPower;
  // Cleared before anything is given, so a second call for the same offer gives nothing.
  freeAdsPower = BoosterType::None;
  if (power == BoosterType::None) return;
  // The power goes into the player's stock first. So it isn't lost if the player leaves the level before it arrives there.
  GameData::I->AddBooster(power, 1, eTLocationType::progression, eTEarnLocation::buy_power);
  RandomPowwerManager::I->UsePower(power);
}
