/*
 * Runs the climb as one routine: Begin starts CRClimb, which goes through Lift, CRFly, CRLand and
 * End. While isRunning is set, RankList keeps the real row transparent and the pinned one hidden,
 * so that only the flying copy is seen. End restores both, whether the routine finishes, Cancel
 * breaks it off or the component is disabled. The own place must be in the list throughout, since
 * OwnPlace asserts it.
 */
#include "menus/rankings/RankClimb.h"

#include "engine/core/Clock.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "level/effects/CoreGameSound.h"
#include "menus/rankings/RankList.h"
#include "menus/rewards/ChestItem.h"

FIELDS_OF(RankClimb)

static constexpr float LIFT_SECONDS = 0.25f;

void RankClimb::Awake() {
  ranks = Get<RankList>();
  flying = ranks->MakeFrontRow();
}

void RankClimb::Begin(int fromRank, int64_t fromScore, Action<> whenDone) {
  done = whenDone;
  climbing = StartRoutine(CRClimb(fromRank, fromScore));
}

void RankClimb::End() {
  // Must come before ShowPinned, which keeps the pinned row hidden as long as a climb is running.
  isRunning = false;
  CoreGameSoundExt::Stop("ISRankingScroll");
  flying->SetActive(false);
  if (RankRow* ownRow = ranks->OwnRow()) ownRow->viewCanvasGroup->alpha = 1;
  ranks->ShowPinned();
}

void RankClimb::Cancel() {
  if (!isRunning) return;
  // The routine must not wake again, because it would ask for an own place that is gone. The
  // caller still gets its done.
  climbing.Stop();
  End();
  done();
}

// Without this the looping sound would outlast the list.
void RankClimb::OnDisable() {
  if (isRunning) End();
}

Routine RankClimb::CRClimb(int fromRank, int64_t fromScore) {
  constexpr float SECONDS_TO_LOOK = 0.5f, LIFTED_SCALE = 1.1f;
  Lift(fromRank, fromScore);
  co_await Seconds(SECONDS_TO_LOOK);
  Tweens::Scale(flying->object, LIFTED_SCALE, LIFT_SECONDS).SetEase(eEase::OutQuad);
  co_await Seconds(LIFT_SECONDS);
  co_await CRFly(fromRank, fromScore);
  co_await CRLand();
  End();
  // A smaller rank is better: from 12 to 9 is a rise.
  const bool hasRisen = ranks->OwnPlace().rank < fromRank;
  if (hasRisen) PulseOwnChest();
  done();
}

void RankClimb::Lift(int fromRank, int64_t fromScore) {
  const int from = ranks->IndexOf(fromRank);
  // Set before the list moves, so that ShowRow makes the own row transparent if the jump brings it
  // into view. The alpha below covers a row that is already there.
  isRunning = true;
  ranks->MoveTo(from);
  if (RankRow* ownRow = ranks->OwnRow()) ownRow->viewCanvasGroup->alpha = 0;
  ranks->ShowPinned();
  flying->SetActive(true);
  flying->Show(ranks->OwnPlace());
  // After Show, which has just written the present rank and score.
  flying->ShowNumbers(fromRank, fromScore);
  flying->textInfo->SetActive(false);  // It tells the gap at the new place, which the row hasn't reached yet.
  if (ListRow* start = ranks->list->RowAt(from)) flying->object->SetPosition(start->object->Position());
}

// The places may change on the way, so they are asked again each time.
Routine RankClimb::CRFly(int fromRank, int64_t fromScore) {
  constexpr float SECONDS_PER_PLACE = 0.06f, SHORTEST_SECONDS = 0.5f, LONGEST_SECONDS = 1.6f;
  CoreGameSoundExt::PlaySoundLoopOne("ISRankingScroll");
  const int places = std::abs(ranks->IndexOf(fromRank) - ranks->OwnIndex());
  // 5 places would take 0.3 seconds and get 0.5, 15 take 0.9, and 40 are held to 1.6.
  const float seconds = Clamp(float(places) * SECONDS_PER_PLACE, SHORTEST_SECONDS, LONGEST_SECONDS);
  ranks->MoveTo(ranks->OwnIndex(), seconds);
  for (float part = 0; part < 1; part = std::min(1.0f, part + Clock::DeltaTime() / seconds)) {
    const RankPlace& to = ranks->OwnPlace();
    // From rank 20 to 10, a quarter of the way gives 17.5, shown as 18.
    const int rank = int(std::lround(Lerp(float(fromRank), float(to.rank), part)));
    const int64_t score = fromScore + int64_t(double(to.score - fromScore) * part);
    flying->ShowNumbers(rank, score);
    co_await NextFrame();
  }
  // The landing needs the row's final position, and the list may still be moving when the count
  // ends.
  co_await Until([this] { return !ranks->list->Jumping(); });
}

Routine RankClimb::CRLand() {
  // The loop in CRFly stops before it draws the full way, so the exact numbers are set here. Show
  // also brings back the line that Lift has hidden.
  flying->Show(ranks->OwnPlace());
  CoreGameSoundExt::Stop("ISRankingScroll");
  // The own row may have left the view, for example because the places changed. A jump without
  // duration brings it back.
  if (!ranks->OwnRow()) ranks->MoveTo(ranks->OwnIndex());
  Tweens::Scale(flying->object, 1, LIFT_SECONDS).SetEase(eEase::OutQuad);
  if (RankRow* end = ranks->OwnRow()) Tweens::Move(flying->object, end->object->Position(), LIFT_SECONDS).SetEase(eEase::OutQuad);
  co_await Seconds(LIFT_SECONDS);
  CoreGameSoundExt::PlaySound("ISRankingScrollEnd");
}

// The better place may win a better chest.
void RankClimb::PulseOwnChest() {
  constexpr float SECONDS = 0.5f;
  RankRow* ownRow = ranks->OwnRow();
  if (!ownRow) return;
  ownRow->chest->object->SetLocalScale(1.5f);
  Tweens::Scale(ownRow->chest->object, 1, SECONDS).SetEase(eEase::OutBounce);
}
