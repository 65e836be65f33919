// EventDailyChallengePopup.cpp: lays out the calendar of the daily challenge.
#include "events/challenge/EventDailyChallengePopup.h"

#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/challenge/ChallengeManager.h"
#include "events/challenge/ChallengePopups.h"
#include "events/pinatas/PinatasProgress.h"
#include "framework/menus/BaseMenu.h"
#include "menus/popups/Curtain.h"
#include "player/GameData.h"

// Draws the month as a grid of days, with a bar for the won days and the bonuses along it, all
// from the manager's saved list. Init brings the manager's date up to date first, because the grid
// and the heading depend on it. The bar and its bonuses use the same scale, won days out of all
// days, so the bar reaches a bonus just when it is earned. A new day runs Init again on the open
// popup, so each step in it has to bear repetition.
FIELDS_OF(DailyChallengeCountDayItem, textCountDay, imgBgDone, imgCoin, transDot)
FIELDS_OF(EventDailyChallengePopup, textMonthYear, textProgress, weekdays, days, textCountDayPrefab, imgFill, listTagRewardNode,
          btnPlay, textContentComplete)
METHODS_OF(EventDailyChallengePopup, OnPlay, OnMilestone)

void DailyChallengeCountDayItem::UpdateUI(const SaveDataDateDailyChallenge& data, int today) {
  // The coin takes the place of the number on a Sunday that isn't won. Once the day is won, the
  // number returns together with the mark for done.
  const bool hasCoins = data.dayOfWeek == 0 && !data.isComplete;
  imgBgDone->SetActive(data.isComplete);
  imgCoin->SetActive(hasCoins);
  transDot->SetActive(data.day == today);
  textCountDay->SetActive(!hasCoins);
  textCountDay->SetText(std::to_string(data.day));
  textCountDay->SetAlpha(data.day > today ? 0.45f : 1);
}

// There is a column for each day of the week. The first one is the day with which weeks begin in the player's language.
// Empty items fill the first row up to the first day of the month.
void EventDailyChallengePopup::CheckSpawnCalendar() {
  const auto& month = ChallengeManager::I->saveData.listDateDailyChallenge;
  // If the term isn't a number, weeks begin with 0, which is Sunday. With 1 and seven columns the
  // last column gets (1 + 6) % 7 = 0, so Sunday stands at the end.
  const int firstWeekday = int(Text::ToInt(Terms::Get("FirstWeekday")).value_or(0)), columns = int(weekdays.size());
  for (int i = 0; i < columns; i++)
    weekdays[size_t(i)]->SetTerm("Weekday" + std::to_string((firstWeekday + i) % columns) + "_Name");

  // Init may have filled the grid before, and without this the month would appear twice.
  for (const auto& item : items) Destroy(item->object);
  items.clear();
  auto addItem = [this] {
    auto* item = Instantiate(textCountDayPrefab, days);
    item->SetActive(true);
    items.push_back(item);
    return item;
  };
  // Adding the columns keeps the remainder from being negative. If the month begins on a Sunday
  // (0) and weeks on a Monday (1), (0 - 1 + 7) % 7 gives 6 empty items.
  const int emptyItems = month.empty() ? 0 : (month[0].dayOfWeek - firstWeekday + columns) % columns;
  // Only the parts of an empty item are hidden. The item itself stays active, so that it keeps its
  // place in the row.
  for (int i = 0; i < emptyItems; i++)
    for (Object* part : addItem()->object->Children()) part->SetActive(false);
  for (const SaveDataDateDailyChallenge& day : month) addItem()->UpdateUI(day, ChallengeManager::I->curDate().Day());
}

void EventDailyChallengePopup::OnEnable() { Listen(GameData::OnDayPlayedChanged, &EventDailyChallengePopup::OnNewDay); }

void EventDailyChallengePopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  ChallengeManager& challenge = *ChallengeManager::I;
  challenge.UpdateDate();
  challenge.SetHasShownNotify(true);
  CheckSpawnCalendar();
  const DateTime today = challenge.curDate();
  const std::string monthName = Terms::Get("Month" + std::to_string(today.Month()) + "_Name");
  textMonthYear->SetText(monthName + " " + std::to_string(today.Year()));
  textContentComplete->SetActive(challenge.isClearMapChallenge());
  btnPlay->SetActive(!challenge.isClearMapChallenge());

  const int wonDays = challenge.counterDayWinChallenge();
  // At least 1, as the list may be empty and the number is a divisor below.
  const int allDays = std::max(int(challenge.saveData.listDateDailyChallenge.size()), 1);
  textProgress->SetText(std::to_string(wonDays) + "/" + std::to_string(allDays));
  imgFill->fillAmount = 0;
  Tweens::Fill(imgFill, float(wonDays) / float(allDays), 0.6f).SetDelay(0.3f).SetEase(eEase::OutQuart);
  const auto bonuses = challenge.TargetDays();
  // Bonuses without a node, or nodes without a bonus, are passed over.
  for (size_t i = 0; i < std::min(bonuses.size(), listTagRewardNode.size()); i++) {
    const auto& [neededDays, name] = bonuses[i];
    // A bonus for 15 days in a month of 30 sits at 0.5, the middle of the bar.
    const float placeOnBar = float(neededDays) / float(allDays);
    listTagRewardNode[i]->SetData(placeOnBar, neededDays, wonDays >= neededDays, challenge.RewardsOf(name));
  }
}

void EventDailyChallengePopup::OnMilestone(int index) {
  // This has to be read before all infos are hidden, or a second tap would open the info again
  // instead of closing it. An index out of range throws here, before anything has changed.
  const bool wasOpen = listTagRewardNode.at(size_t(index))->IsShown();
  for (const auto& bonus : listTagRewardNode) bonus->HideInfo();
  if (!wasOpen) listTagRewardNode[size_t(index)]->ShowOrHideInfo(true);
}

void EventDailyChallengePopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
void EventDailyChallengePopup::OnPlay() {
  BaseMenu::Hide(identifier, {.onComplete = [] { Curtain::Close([] { ChallengeManager::I->ShowMap(); }); }});
}
