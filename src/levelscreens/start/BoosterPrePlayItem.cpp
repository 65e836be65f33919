// BoosterPrePlayItem.cpp: the player chooses powers for the next level.
#include "levelscreens/start/BoosterPrePlayItem.h"

#include "config/BoosterConfig.h"
#include "config/GameConfig.h"
#include "config/GlobalTexts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "level/powers/RandomPowwerManager.h"
#include "levelscreens/start/SellBoosterPopup.h"
#include "menus/widgets/PopupDetour.h"
#include "player/GameData.h"
#include "player/levels/PuzzleData.h"
#include "player/levels/PuzzleState.h"
#include "player/levels/TutorialData.h"
#include "player/times/BoosterTimeData.h"
#include "services/server/TimeOnline.h"

// Shows and handles the button of one power. The button itself keeps only the player's choice,
// isSelected; whether the power is unlocked or free and how many there are is read anew from the
// player's data whenever Show draws the button. Opening, refreshing, a tap that changes the choice
// and the end of a countdown all lead to Show. When a level begins, Use clears the choice and
// passes the power on to RandomPowwerManager.
FIELDS_OF(BoosterPrePlayItem, boosterType, buttonSelect, imgBg, imgBooster, spriteActive, spriteUnlock, spriteLock, objNumber,
          objPlus, objCheck, unlimitGroup, groupLock, textNumber, textTimeCountdown, textLevel)
METHODS_OF(BoosterPrePlayItem, OnBoosterClick)

void BoosterPrePlayItem::Awake() {
  config = GameConfig::I->BoosterConfig->GetBoosterConfigItem(boosterType);
  if (config) imgBooster->SetSprite(config->UiIcon);
}

void BoosterPrePlayItem::OnEnable() {
  if (IsFree()) StartRoutine(CRCountdown());
}

bool BoosterPrePlayItem::IsUnlocked() const { return PuzzleData::I->IsBoosterUnlocked(boosterType); }

bool BoosterPrePlayItem::IsFree() const {
  // The last second doesn't count: if the free time ends at 12:00:10, the power stops being free
  // at 12:00:09.
  return BoosterTimeData::I->GetTime(boosterType) > TimeOnline::DateUtcNow().AddSeconds(1);
}

void BoosterPrePlayItem::Open() {
  isSelected = false;
  // This comes before Refresh, so that the number on the button already includes whatever the gift
  // adds.
  GameData::I->GiveUnlockGift(boosterType);
  Refresh();
  if (IsLessonDue()) OnNewPower(this);
}

void BoosterPrePlayItem::Refresh() {
  Show();
  // OnEnable may have started a countdown already. Without this, a second one would run beside it.
  StopAllRoutines();
  if (IsFree() && ActiveInTree()) StartRoutine(CRCountdown());
}

bool BoosterPrePlayItem::IsLessonDue() const {
  const bool isRescue = PuzzleState::PlayingMode == PuzzleState::ePlayingMode::RescueMode;
  // If the last level played is 9, a lesson is due only for a power that level 10 unlocks.
  const bool isUnlockedByThisLevel = GameData::I->LastLevelPlayed() + 1 == PuzzleData::I->GetBoosterUnlockLevel(boosterType);
  return !isRescue && isUnlockedByThisLevel && IsUnlocked() && !TutorialData::I->GetData(boosterType);
}

void BoosterPrePlayItem::Show() {
  // Exactly one of four states holds: locked, free, chosen, or open to choice. So the signs below
  // never overlap. Only in the last state does the stock matter: with 3 in stock the number is
  // seen, with 0 the plus.
  const bool isUnlocked = IsUnlocked();
  const bool isFree = isUnlocked && IsFree();
  const bool isChosen = isUnlocked && !isFree && isSelected;
  const bool canBeChosen = isUnlocked && !isFree && !isSelected;
  const int amount = GameData::I->GetRandomBoosterSave(boosterType)->amount;
  Res<Sprite> background = isUnlocked ? spriteUnlock : spriteLock;
  if (isFree || isChosen) background = spriteActive;
  buttonSelect->SetInteractable(isUnlocked);
  imgBg->SetSprite(background);
  imgBooster->SetActive(isUnlocked);
  objNumber->SetActive(canBeChosen && amount > 0);
  textNumber->SetText(std::to_string(amount));
  objPlus->SetActive(canBeChosen && amount < 1);
  objCheck->SetActive(isChosen);
  unlimitGroup->SetActive(isFree);
  groupLock->SetActive(!isUnlocked);
  textLevel->SetTerm("LevelNumber", {{"LevelView", std::to_string(PuzzleData::I->GetBoosterUnlockLevel(boosterType))}});
}

// Ends by itself when the free time is over. Show then brings back the look of a power that must
// be chosen.
Routine BoosterPrePlayItem::CRCountdown() {
  while (IsFree()) {
    const int64_t remainingSeconds = BoosterTimeData::I->GetTime(boosterType).Seconds() - TimeOnline::DateUtcNow().Seconds();
    textTimeCountdown->SetText(GlobalTexts::GetTimeFromTimeSpan_NoUnit(remainingSeconds));
    co_await Seconds(1);
  }
  Show();
}

void BoosterPrePlayItem::OnBoosterClick() {
  if (!IsUnlocked() || IsFree()) return;
  if (GameData::I->GetRandomBoosterSave(boosterType)->amount > 0) {
    isSelected = !isSelected;
    Show();
    return;
  }
  // This only notes the choice and draws nothing. The new look comes with the next Show, for
  // instance through Refresh when the player returns to the card.
  const Action<> chooseIt = Do(this, [this] { isSelected = true; });
  PopupDetour::Go(GetInParents<BaseUIMenu>(),
                  Do(this, [=, this] { SellBoosterPopup::Show({.type = boosterType, .onBought = chooseIt}); }));
}

void BoosterPrePlayItem::SetLearnt() {
  if (TutorialData::I->GetData(boosterType)) return;
  // Reached only the first time a power is learnt, because of the return above. PrePlayPopup::Init
  // resets this flag for each new card.
  RandomPowwerManager::IsUserPowerFromTutorial = true;
  RandomPowwerManager::TutorialPowerType = boosterType;
  TutorialData::I->SetData(boosterType, true);
}

void BoosterPrePlayItem::Use() {
  // IsSelect is false while the power is free, so a free power isn't reserved here even if it was
  // chosen earlier.
  if (!IsSelect() || GameData::I->GetRandomBoosterSave(boosterType)->amount < 1) return;
  isSelected = false;
  SetLearnt();
  RandomPowwerManager::I->UsePower(boosterType);
}
