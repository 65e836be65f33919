/*
 * Turns the stakes that the events report into a row of pictures, a sentence and, where the popup
 * has both alert pictures, an alert in place of the sentence. UpdateUI keeps an order: visibility
 * and sentence come from the full list, then ShowAlert takes out the stakes that its picture
 * tells, and the row is filled with what remains. Room is to be asked afterwards, since it depends
 * on the alert just chosen.
 */
#include "gameplay/interface/EventCollectInfoUI.h"

#include "config/GlobalLooks.h"
#include "engine/animation/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "gameplay/session/LevelStatus.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"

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
  SetActive(!stakes.empty());
  if (textInfo) SetTextLoseItems(stakes);
  ShowAlert(stakes);
  for (size_t i = 0; i < items.size(); i++) {
    Object* item = items[i]->object;
    // Asked before the item is switched and repainted, as it compares the picture still shown with
    // the new one. Known pictures stay as they are; others pop in from nothing, 0.05 s apart: the
    // third after 0.12 + 0.10 = 0.22 s.
    bool isKnown = isSeen && item->ActiveSelf() && i < stakes.size() && items[i]->image->sprite == stakes[i].picture;
    item->SetActive(i < stakes.size());
    if (i >= stakes.size()) continue;
    items[i]->UpdateUI(stakes[i], view == eCollectView::Lost);
    if (isKnown) continue;
    Tweens::Kill(item);
    item->SetLocalScale(0.0f);
    Tweens::Scale(item, 1, 0.25f).SetEase(eEase::OutBack).SetDelay(0.12f + 0.05f * float(i));
  }
  isSeen = object->ActiveSelf();
}

float EventCollectInfoUI::Room() const { return object->ActiveSelf() ? room + (hasAlert ? roomOfAlert : 0) : 0; }

void EventCollectInfoUI::ShowAlert(std::vector<LevelStake>& stakes) {
  if (!fullTrack || !timedBattle) return;
  // A duel at stake goes before a full track, so that at most one alert shows.
  bool battles = LevelEventCollect::WouldLose(eLevelLoss::Duel) && !LevelStatus::Now().IsPvp();
  bool isFull = !battles && LevelEventCollect::IsFestivalFullInCurrentGameplay();
  timedBattle->SetActive(battles);
  fullTrack->SetActive(isFull);
  hasAlert = battles || isFull;
  textInfo->SetActive(!hasAlert);
  eLevelLoss told = battles ? eLevelLoss::Duel : isFull ? eLevelLoss::FullTrack : eLevelLoss::None;
  if (told != eLevelLoss::None) std::erase_if(stakes, [told](const LevelStake& stake) { return stake.loss == told; });
}

void EventCollectInfoUI::SetTextLoseItems(const std::vector<LevelStake>& stakes) {
  if (LevelStatus::Now().IsPvp()) return textInfo->SetText(LevelEventCollect::DuelWords());
  // Three stakes with one streak among them give streaks 1 and things 2, hence the term that names
  // both.
  auto streaks = std::ranges::count(stakes, eLevelLoss::Streak, &LevelStake::loss), things = std::ssize(stakes) - streaks;
  textInfo->SetTerm(streaks == 0  ? "YouWillLoseItems_Name"
                    : things == 0 ? "YouWillLoseStreak_Name"
                                  : "YouWillLoseItemsAndStreak_Name",
                    {{"Streaks", std::to_string(streaks)}, {"Things", std::to_string(things)}});
}
