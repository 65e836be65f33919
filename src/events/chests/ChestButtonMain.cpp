/*
 * Fills a chest on the home with won levels or stars and opens it when full; IsLevelChest picks
 * which record in GameData is used. That record holds the true count, while lastChestValue holds
 * what the player has seen, and the difference is what flies in. UpdateUI starts CRUpdate, which
 * shows the gain and then makes the two equal; ForceStopAnimFly gets there at once. Awake
 * registers CROpen as a step of the home, and through ShowReward it moves the record on to the
 * next chest.
 */
#include "events/chests/ChestButtonMain.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "events/chests/ChestRewardUnlockPopup.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/AreaMenuMain_FlyItemHandler.h"
#include "menus/main/AreaMenuMain_IconPanel.h"
#include "menus/main/MainFeatureProgress.h"
#include "menus/main/QuickPlayButton.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "startup/GameManager.h"
#include "startup/config/GameConfig.h"
#include "startup/records/GameData.h"

FIELDS_OF(ChestButtonMain, IsLevelChest, progress, textProgress, itemFlyAmountText)

static constexpr const char* INFO = "Popup/ChestRewardUnlockPopup";

void ChestButtonMain::Awake() {
  ButtonMainBase::Awake();
  flyItemHandler = anim->Get<AreaMenuMain_FlyItemHandler>();
  // With a record that starts at 10 and stands at 12, the first opening of the game shows a gain
  // of 2; later ones begin with no gain.
  lastChestValue = GameManager::IsFirstOpenGame ? Record().Start : Record().Current;
  if (IsLevelChest) AreaMenuMain::SetStep(eHomeStep::LevelChest, {.run = &CROpenLevelChest});
  else AreaMenuMain::SetStep(eHomeStep::StarChest, {.run = &CROpenStarChest});
}

// ---- Its record

const ChestDataSave& ChestButtonMain::Record() const { return IsLevelChest ? GameData::I->LevelChest() : GameData::I->StarChest(); }
// Measures within the present chest: from 10 to 20, a value of 15 gives 0.5, though the text says
// 15/20. Values outside are clamped, so 23 is simply full. A chest without a range gives 0 and so
// never counts as full.
float ChestButtonMain::PercentOf(int value) const {
  const ChestDataSave& chest = Record();
  return chest.Start == chest.End ? 0 : Clamp01(float(value - chest.Start) / float(chest.End - chest.Start));
}
float ChestButtonMain::CurrentPercent() const { return PercentOf(Record().Current); }
bool ChestButtonMain::CanShow() const { return IsLevelChest ? GameData::I->IsLevelChestAvailable() : GameData::I->IsStarChestAvailable(); }

void ChestButtonMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  ChestRewardUnlockPopup::Show({.isLevelChest = IsLevelChest});
}

// What the cloud brings counts as seen, so it doesn't fly in as a gain.
void ChestButtonMain::OnSyncDataFromCloud() { lastChestValue = Record().Current; }

// ---- Filling

void ChestButtonMain::SetText(int value) { textProgress->SetText(std::to_string(value) + "/" + std::to_string(Record().End)); }

// The tween starts from lastChestValue, so callers may update that only after this call.
void ChestButtonMain::ShowProgress(bool tweened) {
  if (tweened) progress->FillTween(PercentOf(lastChestValue), CurrentPercent());
  else progress->FillImmediate(CurrentPercent());
  SetText(Record().Current);
}

void ChestButtonMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  // While the button is hidden nothing is marked as seen, so the gain is kept for the next update.
  if (!ActiveInTree()) return;
  // Two routines at once would both write to the bar and the text. As lastChestValue changes only
  // at the end of CRUpdate, a restart shows the whole gain again.
  crUpdate.Stop();
  crUpdate = StartRoutine(CRUpdate());
}

Routine ChestButtonMain::CRUpdate() {
  int gain = Record().Current - lastChestValue;
  progress->FillImmediate(PercentOf(lastChestValue));
  SetText(lastChestValue);
  AreaMenuMain* home = AreaMenuMain::I;
  // The place among the panel's icons, counted from the first one in view: sibling 4 with a start
  // of 2 is place 2. Nothing flies to a button that is scrolled out of view.
  int place = object->SiblingIndex() - (isLeft ? home->LeftPanel : home->RightPanel)->StartIndexIcon;
  bool inView = place >= 0 && place < AreaMenuMain_IconPanel::MAX_ICON_PANEL;
  if (gain > 0 && inView && !AreaMenuMain::IsFirstSkipAnimReward) {
    flyItemHandler->Register();
    co_await flyItemHandler->CRWaitToFly();
    itemFlyAmountText->SetText("+" + std::to_string(gain));
    // The bar fills from the callback, so the routine waits for the flight to end and then one
    // second more before it marks the gain as seen.
    flyItemHandler->PlayAnim(isLeft, Do(this, [this] { ShowProgress(true); }), {});
    co_await Until([this] { return !flyItemHandler->IsFlying(); });
    co_await Seconds(1);
  } else {
    ShowProgress(false);
  }
  lastChestValue = Record().Current;
  PlayAnim(IsFull() ? eButtonAnimType::Full : eButtonAnimType::Default);
}

// Before the first look at the home a full chest is opened without a show.
void ChestButtonMain::UpdateUIFlyItem() {
  if (IsFull() && AreaMenuMain::IsFirstSkipAnimReward) ShowReward(false);
}

void ChestButtonMain::ForceStopAnimFly() {
  // Stopped before the flight, because the routine waits for the flight to end and would otherwise
  // go on from there.
  crUpdate.Stop();
  flyItemHandler->Stop();
  ShowProgress(false);
  lastChestValue = Record().Current;
  PlayAnim(IsFull() ? eButtonAnimType::Full : eButtonAnimType::Default);
}

// ---- Opening

void ChestButtonMain::ShowReward(bool isShowChest) {
  eTEarnLocation reason = IsLevelChest ? eTEarnLocation::level_chest : eTEarnLocation::star_chest;
  // Has to be read before the record moves on, since afterwards End belongs to the next chest.
  std::vector<PrimitiveRewardInfo> rewards = GameConfig::I->chestRewardConfig->GetChestRewards(IsLevelChest, Record().End);
  if (IsLevelChest) GameData::I->SetNextLevelChestProgress();
  else GameData::I->SetNextStarChestProgress(false);
  // Whatever the new record already holds counts as seen, so it doesn't fly in again.
  lastChestValue = Record().Current;
  if (isShowChest)
    BaseChestRewardPopup::Show({.chestType = IsLevelChest ? eChestType::Chest09 : eChestType::Chest10, .infos = rewards,
                                .hasX2ButtonReward = true, .onlyX2Coin = false, .locationType = eTLocationType::progression,
                                .claimReason = reason});
  else PrimitiveRewardInfo::ClaimAll(rewards, eTLocationType::progression, reason);
  UpdateUI();
}

Routine ChestButtonMain::CROpen(eButtonMainType type) {
  auto* chest = dynamic_cast<ChestButtonMain*>(AreaMenuMain::I->GetButton(type));
  if (!chest || !chest->IsFull() || !chest->CanShow()) co_return;
  co_await AreaMenuMain::I->CRWaitUntilFree();
  // Asked again because the chest may have been opened in another way during the wait. Without
  // this the next chest would be given before it is full.
  if (!chest->IsFull()) co_return;
  chest->ShowReward(true);
  AreaMenuMain::I->currentShowPopupMenu = BaseMenu::GetMenu(BaseChestRewardPopup::identifier);
  ButtonQuickPlayUI::Hide();
}
