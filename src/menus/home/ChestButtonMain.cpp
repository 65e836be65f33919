// ChestButtonMain.cpp: how the two chests at home fill and open.
#include "menus/home/ChestButtonMain.h"

#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/ButtonQuickPlayUI.h"
#include "menus/home/ChestRewardUnlockPopup.h"
#include "menus/home/Home.h"
#include "menus/home/MainFeatureProgress.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "online/accounts/AuthenManager.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/GameManager.h"

FIELDS_OF(ChestButtonMain, IsLevelChest, progress, textProgress, readyRays, readyMark)

template <eButtonMainType type>
HomeStep ChestButtonMain::StepOf() {
  // The type is a template argument, so the lambdas capture nothing. Each looks up the button when
  // it is called, and skip opens the chest at once, without waiting for a free screen.
  return {.run = [] { return CROpen(type); }, .priority = [] { return PriorityOf(type); }, .skip = [] { Open(type); }};
}

void ChestButtonMain::Awake() {
  using enum eButtonMainType;
  EventMain::Awake();
  // Counting from Start makes Gained report what the chest already holds: with Start 10 and
  // Current 13 it is 3. Counting from Current makes it 0.
  lastChestValue = GameManager::IsFirstOpenGame ? Chest().Record().Start : Chest().Record().Current;
  // Added here, in Awake, so that it is called before the home refreshes its buttons after the same event.
  AuthenManager::EventOnSyncDataFromCloud.Add(this, &ChestButtonMain::OnSyncDataFromCloud);
  if (IsLevelChest) Home::SetStep(eHomeStep::LevelChest, StepOf<LevelChest>());
  else Home::SetStep(eHomeStep::StarChest, StepOf<StarChest>());
}

// A player who has a full chest can still open it when no other one can be filled any more.
bool ChestButtonMain::CanShow() const { return Chest().IsFull() || Chest().CanBeFilled(); }

void ChestButtonMain::OnButtonClicked() {
  EventMain::OnButtonClicked();
  if (Chest().IsFull()) ShowReward();
  else ChestRewardUnlockPopup::Show({.chest = Kind()});
}

// Progress that came from the cloud counts as seen, so Gained is 0 afterwards.
void ChestButtonMain::OnSyncDataFromCloud() { lastChestValue = Chest().Record().Current; }

// ---- Filling

int ChestButtonMain::Gained() const { return Chest().Record().Current - lastChestValue; }

// Suppose the player last saw 3, and now 5 are counted, from 0 to 10. Missing shows 3/10 with the
// old fill, Landing moves the fill from 0.3 to 0.5 and writes 5/10, and other values of gain show
// the new state at once.
void ChestButtonMain::ShowProgress(eGain gain) {
  const HomeChest chest = Chest();
  const int value = gain == eGain::Missing ? lastChestValue : chest.Record().Current;
  const int end = chest.Record().End;
  if (gain == eGain::Landing) progress->FillTween(chest.PartOf(lastChestValue), chest.PartOf(value));
  else progress->FillImmediate(chest.PartOf(value));
  // The count can pass the end: 12 of 10 reads 10/10.
  textProgress->SetText(std::to_string(std::min(value, end)) + "/" + std::to_string(end));
}

void ChestButtonMain::OnShown() {
  const bool isFull = Chest().IsFull();
  // From here on Gained is 0. A landing gain has to be shown before this, because ShowProgress
  // fills from the old value.
  lastChestValue = Chest().Record().Current;
  PlayAnim(isFull ? eButtonAnimType::Full : eButtonAnimType::Default);
  readyRays->SetActive(isFull);
  readyMark->SetActive(isFull);
}

// ---- Opening

void ChestButtonMain::ShowReward() {
  // Open gives the rewards and moves the record on to the next chest, so the popup only shows what
  // the player already has. The value last seen is read again, or Gained would compare the new
  // record with the old chest.
  const GivenRewards given = Chest().Open();
  lastChestValue = Chest().Record().Current;
  BaseChestRewardPopup::ShowGiven(given, {.chestType = IsLevelChest ? eChestType::Chest09 : eChestType::Chest10,
                                          .hasX2ButtonReward = true,
                                          .onlyX2Coin = false,
                                          .locationType = eTLocationType::progression,
                                          .claimReason = IsLevelChest ? eTEarnLocation::level_chest : eTEarnLocation::star_chest});
  // Without another chest to fill, the button has nothing new to show.
  if (CanShow()) UpdateUI();
}

ChestButtonMain* ChestButtonMain::FullOne(eButtonMainType type) {
  // The cast also gives null if there is no button of this type.
  auto* button = dynamic_cast<ChestButtonMain*>(AreaMenuMain::I->GetButton(type));
  return button && button->Chest().IsFull() ? button : nullptr;
}

void ChestButtonMain::Open(eButtonMainType type) {
  if (ChestButtonMain* button = FullOne(type)) button->ShowReward();
}

Routine ChestButtonMain::CROpen(eButtonMainType type) {
  if (!FullOne(type)) co_return;
  co_await Home::CRWaitUntilFree();
  if (!FullOne(type)) co_return;  // The player has opened it meanwhile.
  Open(type);
  // Open returns no menu, so the popup is looked up by its identifier and handed to the home,
  // which waits for its end before the next step.
  Home::SetShown(BaseMenu::GetMenu(BaseChestRewardPopup::identifier));
  ButtonQuickPlayUI::Hide();
}
