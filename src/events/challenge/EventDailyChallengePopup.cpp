#include "events/challenge/EventDailyChallengePopup.h"

#include "config/GlobalTexts.h"
#include "engine/animation/Tween.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/challenge/ChallengeManager.h"
#include "events/challenge/ChallengePopups.h"
#include "events/pinatas/PinatasProgress.h"
#include "framework/ui/BaseMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "player/GameData.h"

FIELDS_OF(DailyChallengeCountDayItem, textCountDay, imgBgDone, imgCoin, transDot)
FIELDS_OF(EventDailyChallengePopup, textMonthYear, textProgress, weekdays, days, textCountDayPrefab, imgFill, listTagRewardNode,
          btnPlay, textContentComplete)
METHODS_OF(EventDailyChallengePopup, OnPlay, OnMilestone)

void DailyChallengeCountDayItem::UpdateUI(const SaveDataDateDailyChallenge& data, int today) {
  bool hasCoins = data.dayOfWeek == 0 && !data.isComplete;
  imgBgDone->SetActive(data.isComplete);
  imgCoin->SetActive(hasCoins);
  transDot->SetActive(data.day == today);
  textCountDay->SetActive(!hasCoins);
  textCountDay->SetText(std::to_string(data.day));
  textCountDay->SetAlpha(data.day > today ? 0.45f : 1);
}

// A column for each day of the week, from the one with which weeks begin in the player's language.
void EventDailyChallengePopup::CheckSpawnCalendar() {
  const auto& month = ChallengeManager::I->saveData.listDateDailyChallenge;
  int first = int(Text::ToInt(Terms::Get("FirstWeekday")).value_or(0)), count = int(weekdays.size());
  for (int i = 0; i < count; i++) weekdays[size_t(i)]->SetTerm("Weekday" + std::to_string((first + i) % count) + "_Name");
  for (const auto& item : std::exchange(items, {})) Destroy(item->object);
  for (int i = month.empty() ? 0 : -((month[0].dayOfWeek - first + count) % count); i < int(month.size()); i++) {
    auto* item = Instantiate(textCountDayPrefab, days);
    item->SetActive(true);
    items.push_back(item);
    if (i >= 0) item->UpdateUI(month[size_t(i)], ChallengeManager::I->curDate().Day());
    else
      for (Object* part : item->object->Children()) part->SetActive(false);
  }
}

void EventDailyChallengePopup::OnEnable() { Listen(GameData::OnDayPlayedChanged, &EventDailyChallengePopup::OnNewDay); }

void EventDailyChallengePopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  ChallengeManager& challenge = *ChallengeManager::I;
  challenge.UpdateDate();
  challenge.SetHasShownNotify(true);
  CheckSpawnCalendar();
  DateTime today = challenge.curDate();
  textMonthYear->SetText(GlobalTexts::GetTranslation("Month" + std::to_string(today.Month()) + "_Name", true) + " " +
                         std::to_string(today.Year()));
  textContentComplete->SetActive(challenge.isClearMapChallenge());
  btnPlay->SetActive(!challenge.isClearMapChallenge());

  int won = challenge.counterDayWinChallenge(), all = std::max(int(challenge.saveData.listDateDailyChallenge.size()), 1);
  textProgress->SetText(std::to_string(won) + "/" + std::to_string(all));
  imgFill->fillAmount = 0;
  Tweens::Fill(imgFill, float(won) / float(all), 0.6f).SetDelay(0.3f).SetEase(eEase::OutQuart);
  auto targets = challenge.TargetDays();
  for (size_t i = 0; i < std::min(targets.size(), listTagRewardNode.size()); i++)
    listTagRewardNode[i]->SetData(float(targets[i].first) / float(all), targets[i].first, won >= targets[i].first,
                                  challenge.RewardsOf(targets[i].second));
}

void EventDailyChallengePopup::OnMilestone(int index) {
  bool isOpen = listTagRewardNode.at(size_t(index))->IsShown();
  for (const auto& gift : listTagRewardNode) gift->HideInfo();
  if (!isOpen) listTagRewardNode[size_t(index)]->ShowOrHideInfo(true);
}

void EventDailyChallengePopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
void EventDailyChallengePopup::OnPlay() {
  BaseMenu::Hide(identifier, {.onComplete = [] { Curtain::Close([] { ChallengeManager::I->ShowMap(); }); }});
}
