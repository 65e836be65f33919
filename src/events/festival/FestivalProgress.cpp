// FestivalProgress.cpp: fills the bar of a festival's step.
#include "events/festival/FestivalProgress.h"

#include "engine/core/Text.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "events/festival/EventFestivalManager.h"
#include "menus/rewards/BannerRewardItems.h"

// Turns a step and its balls into a filled part and a text; callers that animate can set the part
// directly with ShowFill.
FIELDS_OF(FestivalProgress, ImgTarget, FillScore, TextScore, CurrentReward)

void FestivalProgress::Show(int milestone, int score) {
  const EventFestivalManager& festival = *EventFestivalManager::I;
  int last = festival.ConfigEvent.Last();
  if (milestone > last) {  // An edited table may have fewer steps than the player has filled.
    milestone = last;
    score = festival.GetLimitScore(last);
  }
  int limit = festival.GetLimitScore(milestone);
  ImgTarget->SetSprite(festival.GetFestivalSprite());
  // 12 balls of 30 fill 0.4 of the bar. A limit of 0 gives an empty bar instead of a division by
  // zero.
  ShowFill(limit > 0 ? float(score) / float(limit) : 0, limit);
  if (auto reward = festival.GetRewardMilestone(milestone)) CurrentReward->SetUI(*reward);
}

void FestivalProgress::ShowFill(float part, int limit) {
  // int() cuts off decimals, so a product just below 7 would otherwise read as 6.
  constexpr float ROUNDING = 0.001f;
  FillScore->SetFill(part);
  TextScore->SetText(Text::Format("{0}/{1}", int(part * float(limit) + ROUNDING), limit));
}
