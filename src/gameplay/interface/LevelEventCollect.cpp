/*
 * Keeps a count for each event type in CollectInfo while a level is played. Init ties this to the
 * session: loading a level clears the counts, and a destroyed ball adds one to the events that
 * gather its style. CanCollect() guards both that counting and the question of what leaving would
 * cost, which is put to the running events.
 */
#include "gameplay/interface/LevelEventCollect.h"

#include "gameplay/balls/BallStyle.h"
#include "gameplay/interface/PuzzleState.h"
#include "gameplay/session/RollixController.h"
#include "liveops/DynamicEventManager.h"

namespace LevelEventCollect {
static bool IsNormalPlay() { return PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal; }

static void OnDestroyBall(BallStyle style) {
  if (!CanCollect() || style == BallStyle::None) return;
  // The callback returns false even after a match, so that the walk goes on and two events
  // gathering the same style both get their ball.
  DynamicEventManager::Any([style](const BaseDynamicEvent& event) {
    if (event.GatheredBall() == style && event.IsAvailableToCollect()) AddCollect(event.EventType(), 1);
    return false;
  });
}

void Init() {
  RollixController::OnLevelPreLoad.Add(&ClearCollectInfo);
  RollixController::OnDestroyBall.Add(&OnDestroyBall);
}

BallStyle BallOf(std::string_view kind) {
  static const Map<std::string_view, BallStyle> BALLS = {
      {"Red", BallStyle::Red}, {"Green", BallStyle::Green}, {"Blue", BallStyle::Blue}, {"Orange", BallStyle::Orange}};
  // An unknown word gives None, a style that OnDestroyBall ignores.
  return BALLS.Get(kind, BallStyle::None);
}

bool CanCollect() { return IsMaxLevelPlayed && IsNormalPlay(); }

// These change the count without asking CanCollect(), so a caller has to ask first, as
// OnDestroyBall does.
void AddCollect(eDynamicEventType type, int amount) { CollectInfo[type] += amount; }
void SetCollect(eDynamicEventType type, int amount) { CollectInfo[type] = amount; }
void MultiplyCollect(eDynamicEventType type, int multiply) { CollectInfo[type] *= multiply; }
void ClearCollectInfo() { CollectInfo.Clear(); }

bool HasCollectInCurrentGameplay() {
  if (!CanCollect()) return false;
  return RollixController::I->coinRewardAmount > 0 || DynamicEventManager::Any([](const BaseDynamicEvent& event) { return event.HasGathered(); });
}

bool WouldLose(eLevelLoss loss) {
  // Some duels and streaks also count levels that were won before.
  bool anyLevel = loss == eLevelLoss::Duel || loss == eLevelLoss::Streak;
  // On a level won before, Duel and Streak still go on to ask the events, while FullTrack ends
  // here with false.
  if (anyLevel ? !IsNormalPlay() : !CanCollect()) return false;
  return DynamicEventManager::Any([loss](const BaseDynamicEvent& event) { return event.LostByLeaving() == loss; });
}

bool IsFestivalFullInCurrentGameplay() { return WouldLose(eLevelLoss::FullTrack); }
}  // namespace LevelEventCollect
