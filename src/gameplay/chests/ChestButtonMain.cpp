// ChestButtonMain.cpp: how the two chests at home fill and open.
#include "gameplay/chests/ChestButtonMain.h"

#include "config/GameConfig.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/chests/ChestRewardUnlockPopup.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/main/MainFeatureProgress.h"
#include "menus/main/QuickPlayButton.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/TeamManager.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "social/chat/service/ChatManager.h"
#include "startup/GameManager.h"

// Drives the level chest and the star chest with one class, where `IsLevelChest` selects the
// record. `lastChestValue` is the progress the player has already seen, and its distance to the
// record's current value is what can still be shown as gained. ShowProgress draws either state,
// and OnShown marks the gain as seen. A full chest opens through a click or through a step of the
// home screen, and both ways end in ShowReward, which moves the record on, gives the rewards,
// saves and then shows them.
FIELDS_OF(ChestButtonMain, IsLevelChest, progress, textProgress, readyRays, readyMark)

void ChestButtonMain::Awake() {
  using enum eButtonMainType;
  EventMain::Awake();
  // At the first start of the game, progress counts from the chest's beginning, so all of it
  // appears as gained. Otherwise nothing is new yet.
  lastChestValue = GameManager::IsFirstOpenGame ? Record().Start : Record().Current;
  // Added here, in Awake, so that it is called before the home refreshes its buttons after the same event.
  AuthenManager::EventOnSyncDataFromCloud.Add(this, &ChestButtonMain::OnSyncDataFromCloud);
  // The step gets static functions that look the button up when they are called, so it holds no
  // pointer to this object. `run` waits for the home to be free, while `skip` opens the chest at
  // once.
  if (IsLevelChest)
    Home::SetStep(eHomeStep::LevelChest,
                  {.run = &CROpen<LevelChest>, .priority = &PriorityOf<LevelChest>, .skip = &Open<LevelChest>});
  else
    Home::SetStep(eHomeStep::StarChest, {.run = &CROpen<StarChest>, .priority = &PriorityOf<StarChest>, .skip = &Open<StarChest>});
}

// ---- Its record

const ChestDataSave& ChestButtonMain::Record() const { return IsLevelChest ? GameData::I->LevelChest() : GameData::I->StarChest(); }

// With a start of 10 and an end of 30, a value of 15 gives 0.25, and 30 or more gives 1. Equal
// ends would divide by zero; they give 0, so such a chest never counts as full.
float ChestButtonMain::PercentOf(int value) const {
  const ChestDataSave& chest = Record();
  if (chest.Start == chest.End) return 0;
  return Clamp01(float(value - chest.Start) / float(chest.End - chest.Start));
}

float ChestButtonMain::CurrentPercent() const { return PercentOf(Record().Current); }

// Progress alone isn't enough: a chest for which the config pays nothing doesn't count as full and
// can't be opened.
bool ChestButtonMain::IsFull() const { return CurrentPercent() >= 1 && GameConfig::I->chestRewardConfig->Pays(IsLevelChest); }

// After the last level of the game no chest can be filled any more. But a player who has a full one can still open it.
bool ChestButtonMain::CanShow() const {
  const bool canBeFilled = IsLevelChest ? GameData::I->IsLevelChestAvailable() : GameData::I->IsStarChestAvailable();
  return IsFull() || canBeFilled;
}

void ChestButtonMain::OnButtonClicked() {
  EventMain::OnButtonClicked();
  if (IsFull()) ShowReward();
  else ChestRewardUnlockPopup::Show({.isLevelChest = IsLevelChest});
}

// A jump that comes from the cloud isn't a gain, so Gained returns 0 afterwards.
void ChestButtonMain::OnSyncDataFromCloud() { lastChestValue = Record().Current; }

// ---- Filling

int ChestButtonMain::Gained() const { return Record().Current - lastChestValue; }

// Without `withGained` the old state is drawn. The number stops at the end: a value of 34 with an
// end of 30 reads "30/30". `lastChestValue` stays as it is, so the gain can be drawn again until
// OnShown.
void ChestButtonMain::ShowProgress(bool withGained, bool tweened) {
  const int value = withGained ? Record().Current : lastChestValue;
  if (tweened) progress->FillTween(PercentOf(lastChestValue), PercentOf(value));
  else progress->FillImmediate(PercentOf(value));
  textProgress->SetText(std::to_string(std::min(value, Record().End)) + "/" + std::to_string(Record().End));
}

void ChestButtonMain::OnShown() {
  lastChestValue = Record().Current;
  PlayAnim(IsFull() ? eButtonAnimType::Full : eButtonAnimType::Default);
  readyRays->SetActive(IsFull());
  readyMark->SetActive(IsFull());
}

// ---- Opening

void ChestButtonMain::ShowReward() {
  const eTEarnLocation reason = IsLevelChest ? eTEarnLocation::level_chest : eTEarnLocation::star_chest;
  // Read before the record moves on, because `End` must still be that of the chest being opened.
  const std::vector<PrimitiveRewardInfo> rewards = GameConfig::I->chestRewardConfig->GetChestRewards(IsLevelChest, Record().End);
  if (IsLevelChest) GameData::I->SetNextLevelChestProgress();
  else GameData::I->SetNextStarChestProgress(false);
  if (TeamManager::IsInTeam()) ChatManager::I->OnUserChestReward(IsLevelChest);
  // The record now stands at the next chest. Without this line Gained would compare it with the
  // value of the old one.
  lastChestValue = Record().Current;
  GivenRewards given = GivenRewards::Give(rewards, eTLocationType::progression, reason);
  SaveGameManager::I->SaveAsync();  // If the game is killed during the show, the chest doesn't open a second time.
  BaseChestRewardPopup::ShowGiven(given, {.chestType = IsLevelChest ? eChestType::Chest09 : eChestType::Chest10,
                                          .hasX2ButtonReward = true,
                                          .onlyX2Coin = false,
                                          .locationType = eTLocationType::progression,
                                          .claimReason = reason});
  if (CanShow()) UpdateUI();
}

// Null if there is no such button, if it is of another class, or if its chest isn't full. The
// functions below rely on this to do nothing in those cases.
ChestButtonMain* ChestButtonMain::FullOne(eButtonMainType type) {
  auto* chest = dynamic_cast<ChestButtonMain*>(AreaMenuMain::I->GetButton(type));
  return chest && chest->IsFull() && chest->CanShow() ? chest : nullptr;
}

// 0 means that there is nothing to open. A full chest ranks one above URGENT.
template <eButtonMainType TYPE>
int ChestButtonMain::PriorityOf() {
  return FullOne(TYPE) ? HomeStep::URGENT + 1 : 0;
}

// Looks for the full chest again, so a call after the player has opened it gives no second reward.
template <eButtonMainType TYPE>
void ChestButtonMain::Open() {
  if (ChestButtonMain* chest = FullOne(TYPE)) chest->ShowReward();
}

// Leaves before the wait if there is nothing to open. The second check is needed because the
// chest's state can change while the routine waits.
template <eButtonMainType TYPE>
Routine ChestButtonMain::CROpen() {
  if (!FullOne(TYPE)) co_return;
  co_await Home::CRWaitUntilFree();
  if (!FullOne(TYPE)) co_return;  // The player has opened it meanwhile.
  Open<TYPE>();
  Home::SetShown(BaseMenu::GetMenu(BaseChestRewardPopup::identifier));
  ButtonQuickPlayUI::Hide();
}
