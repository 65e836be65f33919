// BoosterPrePlayItem.cpp: the player chooses powers for the next level.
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

// Refresh starts no countdown on a card that is inactive in the tree, so a free power's clock
// starts here once the card appears.
void BoosterPrePlayItem::OnEnable() {
  if (IsFree()) StartRoutine(CRCountdown());
}

bool BoosterPrePlayItem::IsUnlocked() const { return PuzzleData::I->IsBoosterUnlocked(boosterType); }

// The last second no longer counts: if the free time ends at 12:00:10, this is already false at
// 12:00:09. So CRCountdown never writes less than one second.
bool BoosterPrePlayItem::IsFree() const {
  return BoosterTimeData::I->GetTime(boosterType) > TimeOnline::DateUtcNow().AddSeconds(1);
}

void BoosterPrePlayItem::Open() {
  isSelected = false;
  // Before Refresh, because Show reads the stock and has to see whatever the gift has changed
  // there.
  GameData::I->GiveUnlockGift(boosterType);
  Refresh();
  // Raised last, when listeners find the card already drawn.
  if (IsLessonDue()) OnNewPower(this);
}

void BoosterPrePlayItem::Refresh() {
  Show();
  // Without this, a countdown that OnEnable or an earlier Refresh has started would run beside the
  // new one.
  StopAllRoutines();
  if (IsFree() && ActiveInTree()) StartRoutine(CRCountdown());
}

// If the last level played is 9, only a power that unlocks at level 10 is due. It stays due each
// time the card opens until SetLearnt has recorded it.
bool BoosterPrePlayItem::IsLessonDue() const {
  const bool isRescue = PuzzleState::PlayingMode == PuzzleState::ePlayingMode::RescueMode;
  const bool isUnlockedByThisLevel = GameData::I->LastLevelPlayed() + 1 == PuzzleData::I->GetBoosterUnlockLevel(boosterType);
  return !isRescue && isUnlockedByThisLevel && IsUnlocked() && !TutorialData::I->GetData(boosterType);
}

// Free time outranks a choice, and a choice outranks the stock. An unlocked power that is neither
// free nor chosen shows its number with 3 in stock and the plus with 0; once it is chosen, only
// the check is left of these three.
void BoosterPrePlayItem::Show() {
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

Routine BoosterPrePlayItem::CRCountdown() {
  while (IsFree()) {
    const int64_t remainingSeconds = BoosterTimeData::I->GetTime(boosterType).Seconds() - TimeOnline::DateUtcNow().Seconds();
    textTimeCountdown->SetText(GlobalTexts::GetTimeFromTimeSpan_NoUnit(remainingSeconds));
    co_await Seconds(1);
  }
  // The free time is over, so the card returns to its check, number or plus without waiting for a
  // Refresh.
  Show();
}

void BoosterPrePlayItem::OnBoosterClick() {
  if (!IsUnlocked() || IsFree()) return;
  if (GameData::I->GetRandomBoosterSave(boosterType)->amount > 0) {
    isSelected = !isSelected;
    Show();
    return;
  }
  // Only the flag changes here; the check appears with the next Show.
  const Action<> chooseIt = Do(this, [this] { isSelected = true; });
  PopupDetour::Go(GetInParents<BaseUIMenu>(),
                  Do(this, [=, this] { SellBoosterPopup::Show({.type = boosterType, .onBought = chooseIt}); }));
}

// The early return lets only the first use of a power set the two tutorial fields. Later uses
// leave them as they are.
void BoosterPrePlayItem::SetLearnt() {
  if (TutorialData::I->GetData(boosterType)) return;
  RandomPowwerManager::IsUserPowerFromTutorial = true;
  RandomPowwerManager::TutorialPowerType = boosterType;
  TutorialData::I->SetData(boosterType, true);
}

// A free power is not reserved here, since IsSelect is false for it. The stock is read again
// because it may have changed since the tap, and clearing the choice makes a second call do
// nothing.
void BoosterPrePlayItem::Use() {
  if (!IsSelect() || GameData::I->GetRandomBoosterSave(boosterType)->amount < 1) return;
  isSelected = false;
  // Before UsePower, so that the tutorial fields are already set when the power is reserved.
  SetLearnt();
  RandomPowwerManager::I->UsePower(boosterType);
}

// ---- BoosterPrePlayRow

void BoosterPrePlayRow::Open(int levelNumber, bool offerVideo) {
  const std::vector<const BoosterConfigItem*> unlocked = PuzzleData::I->GetListUnlockedPowerConfigByLevel(levelNumber);
  const bool hasPowers = !unlocked.empty();
  // The row has to be active before its cards open, or Refresh would start no countdown for them.
  SetActive(hasPowers);
  // If the player has left a level before its powers arrived, they are still reserved.
  RandomPowwerManager::I->ClearUsePower();
  // Sorted before the cards open, so that a listener of OnNewPower finds its card in its final
  // order.
  SortByUnlock();
  if (hasPowers)
    for (const Ref<BoosterPrePlayItem>& item : boosters) item->Open();
  freeAdsPower = BoosterType::None;
  // An empty list must not reach ChooseAdsPower, which picks one of its entries.
  if (offerVideo && hasPowers && GameAds::CanShowReward()) ChooseAdsPower(unlocked);
  ShowButtons();
}

// Keeps the players' choices, unlike Open. It can withdraw the offer of a video but never makes a
// new one: with true, whatever Open has drawn remains.
void BoosterPrePlayRow::Refresh(bool offerVideo) {
  for (const Ref<BoosterPrePlayItem>& item : boosters) item->Refresh();
  if (!offerVideo) freeAdsPower = BoosterType::None;
  ShowButtons();
}

void BoosterPrePlayRow::SortByUnlock() {
  auto unlockLevel = [](const Ref<BoosterPrePlayItem>& item) { return PuzzleData::I->GetBoosterUnlockLevel(item->boosterType); };
  if (std::ranges::is_sorted(boosters, {}, unlockLevel)) return;
  std::ranges::stable_sort(boosters, {}, unlockLevel);
  // Moving each card to the end in turn gives the scene the order of the list: unlock levels 12,
  // 5, 9 become 5, 9, 12. Cards with equal levels keep their order.
  for (const Ref<BoosterPrePlayItem>& item : boosters) item->object->SetAsLast();
}

void BoosterPrePlayRow::ShowButtons() {
  const bool isVideoOffered = freeAdsPower != BoosterType::None;
  if (groupButtonAds) groupButtonAds->SetActive(isVideoOffered);
  if (groupButtonPlayBig) groupButtonPlayBig->SetActive(!isVideoOffered);
}

// The draw ignores what the player has chosen, so it can land on a power that is already selected.
void BoosterPrePlayRow::ChooseAdsPower(const std::vector<const BoosterConfigItem*>& unlocked) {
  const BoosterConfigItem* power = Random::Game().Pick(unlocked);
  freeAdsPower = power->Type;
  if (imgAdsPower) imgAdsPower->SetSprite(power->UiIcon);
}

// Has to follow Open, which clears all reservations. Each card decides for itself whether it has
// anything to reserve.
void BoosterPrePlayRow::Use() {
  for (const Ref<BoosterPrePlayItem>& item : boosters) item->Use();
}

void BoosterPrePlayRow::UseAdsPower() {
  const BoosterType power = freeAdsPower;
  // The offer is taken back before it is used, so a second call adds nothing to the stock.
  freeAdsPower = BoosterType::None;
  if (power == BoosterType::None) return;
  // The power goes into the player's stock first. So it isn't lost if the player leaves the level before it arrives there.
  GameData::I->AddBooster(power, 1, eTLocationType::progression, eTEarnLocation::buy_power);
  RandomPowwerManager::I->UsePower(power);
}
