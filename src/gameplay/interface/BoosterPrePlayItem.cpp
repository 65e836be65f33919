#include "gameplay/interface/BoosterPrePlayItem.h"

#include "config/BoosterConfig.h"
#include "config/GameConfig.h"
#include "config/GlobalTexts.h"
#include "engine/core/Random.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/interface/SellBoosterPopup.h"
#include "gameplay/powers/RandomPowwerManager.h"
#include "menus/widgets/PopupDetour.h"
#include "online/transport/TimeOnline.h"
#include "player/BoosterTimeData.h"
#include "player/GameData.h"
#include "player/PuzzleData.h"
#include "player/PuzzleState.h"
#include "player/TutorialData.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/sales/GameAds.h"

FIELDS_OF(BoosterPrePlayItem, boosterType, buttonSelect, imgBg, imgBooster, spriteActive, spriteUnlock, spriteLock, objNumber,
          objPlus, objCheck, unlimitGroup, groupLock, textNumber, textTimeCountdown, textLevel)
METHODS_OF(BoosterPrePlayItem, OnBoosterClick)
FIELDS_OF(BoosterPrePlayRow, boosters, Optional(groupButtonAds), Optional(groupButtonPlayBig), Optional(imgAdsPower))

// ---- BoosterPrePlayItem

void BoosterPrePlayItem::Awake() {
  config = GameConfig::I->BoosterConfig->GetBoosterConfigItem(boosterType);
  if (config) imgBooster->SetSprite(config->UiIcon);
}

void BoosterPrePlayItem::OnEnable() {
  if (IsFree()) StartRoutine(CRCountdown());
}

bool BoosterPrePlayItem::IsUnlocked() const { return PuzzleData::I->IsBoosterUnlocked(boosterType); }

// The level takes such a power by itself.
bool BoosterPrePlayItem::IsFree() const {
  return BoosterTimeData::I->GetTime(boosterType) > TimeOnline::DateUtcNow().AddSeconds(1);
}

void BoosterPrePlayItem::UpdateUI(bool isNewUpdate) {
  if (isNewUpdate) isSelected = false;
  GameData::I->GiveUnlockGift(boosterType);
  Show();
  StopAllRoutines();
  if (IsFree() && ActiveInTree()) StartRoutine(CRCountdown());
  bool isNew = isNewUpdate && PuzzleState::PlayingMode != PuzzleState::ePlayingMode::RescueMode &&
               GameData::I->LastLevelPlayed() + 1 == PuzzleData::I->GetBoosterUnlockLevel(boosterType) &&
               !TutorialData::I->GetData(boosterType);
  if (isNew && IsUnlocked()) OnNewPower(this);
}

void BoosterPrePlayItem::Show() {
  bool unlocked = IsUnlocked(), free = unlocked && IsFree(), selected = unlocked && !free && isSelected;
  int amount = GameData::I->GetRandomBoosterSave(boosterType)->amount;
  buttonSelect->SetInteractable(unlocked);
  imgBg->SetSprite(free || selected ? spriteActive : unlocked ? spriteUnlock : spriteLock);
  imgBooster->SetActive(unlocked);
  objNumber->SetActive(unlocked && !free && !selected && amount > 0);
  textNumber->SetText(std::to_string(amount));
  objPlus->SetActive(unlocked && !free && !selected && amount < 1);
  objCheck->SetActive(selected);
  unlimitGroup->SetActive(free);
  groupLock->SetActive(!unlocked);
  textLevel->SetTerm("LevelNumber", {{"LevelView", std::to_string(PuzzleData::I->GetBoosterUnlockLevel(boosterType))}});
}

Routine BoosterPrePlayItem::CRCountdown() {
  while (IsFree()) {
    int64_t left = BoosterTimeData::I->GetTime(boosterType).Seconds() - TimeOnline::DateUtcNow().Seconds();
    textTimeCountdown->SetText(GlobalTexts::GetTimeFromTimeSpan_NoUnit(left));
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
  // What was bought is chosen at once.
  Action<> bought = Do(this, [this] { isSelected = true; });
  PopupDetour::Go(GetInParents<BaseUIMenu>(),
                  Do(this, [=, this] { SellBoosterPopup::Show({.type = boosterType, .onBought = bought}); }));
}

void BoosterPrePlayItem::SetLearnt() {
  if (TutorialData::I->GetData(boosterType)) return;
  RandomPowwerManager::IsUserPowerFromTutorial = true;
  RandomPowwerManager::TutorialPowerType = boosterType;
  TutorialData::I->SetData(boosterType, true);
}

void BoosterPrePlayItem::Use() {
  if (!IsSelect() || GameData::I->GetRandomBoosterSave(boosterType)->amount < 1) return;
  isSelected = false;
  SetLearnt();
  RandomPowwerManager::I->UsePower(boosterType);
}

// ---- BoosterPrePlayRow

void BoosterPrePlayRow::UpdateUI(bool isNewUpdate, int levelView, bool offerVideo) {
  const std::vector<const BoosterConfigItem*> unlocked = PuzzleData::I->GetListUnlockedPowerConfigByLevel(levelView);
  SetActive(!unlocked.empty());
  if (isNewUpdate) RandomPowwerManager::I->ClearUsePower();  // chosen for a level that was left before they came
  auto level = [](const Ref<BoosterPrePlayItem>& item) { return PuzzleData::I->GetBoosterUnlockLevel(item->boosterType); };
  if (!std::ranges::is_sorted(boosters, {}, level)) {
    std::ranges::stable_sort(boosters, {}, level);
    for (const Ref<BoosterPrePlayItem>& item : boosters) item->object->SetAsLast();
  }
  if (!unlocked.empty())
    for (const Ref<BoosterPrePlayItem>& item : boosters) item->UpdateUI(isNewUpdate);

  if (isNewUpdate || !offerVideo || unlocked.empty()) freeAdsPower = BoosterType::None;
  if (isNewUpdate && offerVideo && !unlocked.empty() && GameAds::CanShowReward()) {
    const BoosterConfigItem* gift = Random::Game().Pick(unlocked);
    freeAdsPower = gift->Type;
    if (imgAdsPower) imgAdsPower->SetSprite(gift->UiIcon);
  }
  if (groupButtonAds) groupButtonAds->SetActive(freeAdsPower != BoosterType::None);
  if (groupButtonPlayBig) groupButtonPlayBig->SetActive(freeAdsPower == BoosterType::None);
}

void BoosterPrePlayRow::Use() {
  for (const Ref<BoosterPrePlayItem>& item : boosters) item->Use();
}

void BoosterPrePlayRow::UseAdsPower() {
  BoosterType power = std::exchange(freeAdsPower, BoosterType::None);
  if (power == BoosterType::None) return;
  GameData::I->AddBooster(power, 1, eTLocationType::progression, eTEarnLocation::buy_power);
  RandomPowwerManager::I->UsePower(power);
}
