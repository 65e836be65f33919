// EventCollectInfoUI.cpp: shows what a level brings for events, or costs.
#include "levelscreens/hud/EventCollectInfoUI.h"

#include "config/GlobalLooks.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "level/session/LevelStatus.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"

// Turns the stakes of a level into a row of pictures, a sentence and at most one alert. UpdateUI
// fetches the stakes and hands the same list on: the sentence counts them, then ShowAlert takes
// out the loss that it shows large, and what remains fills the items. Room reads the state that
// this leaves behind, so it is to be asked after UpdateUI.
FIELDS_OF(EventCollectInfoItemUI, image, amountText, groupFailed)
FIELDS_OF(EventCollectInfoUI, items, Optional(textInfo), Optional(fullTrack), Optional(timedBattle), room, roomOfAlert)

void EventCollectInfoItemUI::UpdateUI(const LevelStake& stake, bool isLost) {
  image->SetSprite(stake.picture);
  image->material = GlobalLooks::GetMaterialButtonGray(!isLost);
  amountText->SetText(stake.amount);
  groupFailed->SetActive(isLost);
}

void EventCollectInfoUI::UpdateUI(eCollectView view) {
  std::vector<LevelStake> stakes;
  if (view == eCollectView::Won || LevelEventCollect::HasCollectInCurrentGameplay())
    stakes = LevelEventCollect::GetStakes(view == eCollectView::Won);
  // This comes before ShowAlert shortens the list: a row whose one stake becomes an alert must
  // stay active to show it.
  SetActive(!stakes.empty());
  if (textInfo) SetTextLoseItems(stakes);
  ShowAlert(stakes);
  for (size_t i = 0; i < items.size(); i++) {
    Object* item = items[i]->object;
    const bool isUsed = i < stakes.size();
    // Read before SetActive changes the item, and before its new picture is set. An item that
    // already showed this picture isn't scaled from zero again, and a pop-in that still runs goes
    // on.
    const bool wasSeen = isUsed && isSeen && item->ActiveSelf() && items[i]->image->sprite == stakes[i].picture;
    item->SetActive(isUsed);
    if (!isUsed) continue;
    items[i]->UpdateUI(stakes[i], view == eCollectView::Lost);
    if (wasSeen) continue;
    constexpr float SECONDS = 0.25f, SECONDS_UNTIL_FIRST = 0.12f, SECONDS_BETWEEN = 0.05f;
    Tweens::Kill(item);
    item->SetLocalScale(0.0f);
    Tweens::Scale(item, 1, SECONDS).SetEase(eEase::OutBack).SetDelay(SECONDS_UNTIL_FIRST + SECONDS_BETWEEN * float(i));
  }
  isSeen = object->ActiveSelf();
}

float EventCollectInfoUI::Room() const {
  if (!object->ActiveSelf()) return 0;
  return hasAlert ? room + roomOfAlert : room;
}

// Shows the alert that fits, if any, and takes its loss out of the list.
void EventCollectInfoUI::ShowAlert(std::vector<LevelStake>& stakes) {
  if (!fullTrack || !timedBattle) return;
  // The duel goes first. If the track is full as well, its stake stays in the list as an ordinary
  // picture.
  const bool isDuelAtStake = LevelEventCollect::WouldLose(eLevelLoss::Duel) && !LevelStatus::Now().IsPvp();
  const bool isTrackFull = !isDuelAtStake && LevelEventCollect::IsFestivalFullInCurrentGameplay();
  timedBattle->SetActive(isDuelAtStake);
  fullTrack->SetActive(isTrackFull);
  hasAlert = isDuelAtStake || isTrackFull;
  textInfo->SetActive(!hasAlert);
  if (!hasAlert) return;
  const eLevelLoss shownLoss = isDuelAtStake ? eLevelLoss::Duel : eLevelLoss::FullTrack;
  std::erase_if(stakes, [shownLoss](const LevelStake& stake) { return stake.loss == shownLoss; });
}

void EventCollectInfoUI::SetTextLoseItems(const std::vector<LevelStake>& stakes) {
  if (LevelStatus::Now().IsPvp()) return textInfo->SetText(LevelEventCollect::DuelWords());
  const auto streaks = std::ranges::count(stakes, eLevelLoss::Streak, &LevelStake::loss);
  const auto things = std::ssize(stakes) - streaks;
  // With 3 stakes of which 1 is a streak, things is 2, and this sentence stays.
  std::string sentence = "YouWillLoseItemsAndStreak_Name";
  if (things == 0) sentence = "YouWillLoseStreak_Name";
  if (streaks == 0) sentence = "YouWillLoseItems_Name";
  textInfo->SetTerm(sentence, {{"Streaks", std::to_string(streaks)}, {"Things", std::to_string(things)}});
}
