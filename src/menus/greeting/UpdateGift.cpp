/*
 * Brings the gift that follows an update, by keeping the flag in GameData in step with what
 * GiftBox holds.
 */
#include "menus/greeting/UpdateGift.h"

#include "engine/routines/Task.h"
#include "online/api/GiftBox.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "player/GameData.h"

static Task<> Ask() {
  bool hasArrived = co_await OnlineManager::I->PostCheatUpgradeVersion();
  if (hasArrived) hasArrived = co_await OnlineManager::I->UpdateGiftData();
  // Both calls succeeded and the box is still empty, so nothing is owed any more. If a call fails,
  // the flag stays and a later Fetch asks again.
  const bool isTakenAlready = hasArrived && !GiftBox::I->HasUpdateGift();
  if (isTakenAlready) UpdateGift::SetTold();
}

void UpdateGift::Fetch() {
  if (GameData::I->isClaimGiftUpdateVersion() && !GiftBox::I->HasUpdateGift()) Ask();
}

bool UpdateGift::CanBeTaken() {
  const bool hasMailbox = TeamManager::IsUnlockTeam();
  return hasMailbox && GameData::I->isClaimGiftUpdateVersion() && GiftBox::I->HasUpdateGift();
}

void UpdateGift::SetTold() { GameData::I->SetisClaimGiftUpdateVersion(false); }
