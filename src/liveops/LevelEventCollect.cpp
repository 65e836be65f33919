#include "liveops/LevelEventCollect.h"

#include "engine/core/DeviceInfo.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/PowerBalls.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelStatus.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/LevelStake.h"
#include "online/transport/InternetChecker.h"
#include "player/PuzzleState.h"
#include "town/DecorationData.h"

namespace LevelEventCollect {
static bool IsNormalPlay() { return PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal; }

static void Gather(BallStyle style) {
  if (!CanCollect() || style == BallStyle::None) return;
  DynamicEventManager::Any([style](const BaseDynamicEvent& event) {
    if (event.GatheredBall() == style && event.IsAvailableToCollect()) AddCollect(event.EventType(), 1);
    return false;
  });
}

void Init() {
  LevelEvents::OnLevelPreLoad.Add(&ClearCollectInfo);
  LevelEvents::OnDestroyBall.Add(&Gather);
  OnBombBurst.Add([] { Gather(BallStyle::Bomb); });
  BaseDynamicEvent::OnAvailableChanged.Add([](eDynamicEventType, bool) { OnStakesChanged(); });
  InternetChecker::OnInternetStatusChanged.Add([](bool) { OnStakesChanged(); });
}

BallStyle BallOf(std::string_view kind) {
  static const Map<std::string_view, BallStyle> BALLS = {
      {"Red", BallStyle::Red},     {"Green", BallStyle::Green}, {"Blue", BallStyle::Blue}, {"Orange", BallStyle::Orange},
      {"Pink", BallStyle::Purple}, {"Sky", BallStyle::White},   {"Bomb", BallStyle::Bomb}, {"Laser", BallStyle::Thunder}};
  return BALLS.Get(kind, BallStyle::None);
}

bool CanCollect() { return PuzzleState::IsNewest && IsNormalPlay(); }

bool CountsWins(const BaseDynamicEvent& event) { return event.CountsWins() && (DeviceInfo::Online() || event.CountsOfflineWins()); }

void AddCollect(eDynamicEventType type, int amount) { CollectInfo[type] += amount; }
void SetCollect(eDynamicEventType type, int amount) { CollectInfo[type] = amount; }
void MultiplyCollect(eDynamicEventType type, int multiply) { CollectInfo[type] *= multiply; }
void ClearCollectInfo() { CollectInfo.Clear(); }

static bool WouldGather(const BaseDynamicEvent& event) { return CanCollect() && CountsWins(event); }

// What leaving the level would cost an event. Some duels and streaks also count levels that were won before; no streak
// hangs on a duel, and one that is asked about by itself shows nothing here. All else only a win would have brought.
static eLevelLoss LossOf(const BaseDynamicEvent& event) {
  eLevelLoss loss = event.LostByLeaving();
  switch (loss) {
    case eLevelLoss::Duel: return IsNormalPlay() ? loss : eLevelLoss::None;
    case eLevelLoss::Streak: {
      bool counts = IsNormalPlay() && !LevelStatus::Now().IsPvp();
      return counts && event.GetLevelStake(false).picture ? loss : eLevelLoss::None;
    }
    default: return WouldGather(event) ? loss : eLevelLoss::None;
  }
}

bool WouldLose(eLevelLoss loss) {
  return DynamicEventManager::Any([loss](const BaseDynamicEvent& event) { return LossOf(event) == loss; });
}

bool IsFestivalFullInCurrentGameplay() { return WouldLose(eLevelLoss::FullTrack); }

bool HasCollectInCurrentGameplay() {
  if (LevelStatus::Now().coinRewardAmount > 0) return true;
  return DynamicEventManager::Any([](const BaseDynamicEvent& event) {
    eLevelLoss loss = LossOf(event);
    return (loss != eLevelLoss::None && loss != eLevelLoss::Items) || (WouldGather(event) && event.HasGathered());
  });
}

std::string DuelWords() {
  std::string words;
  DynamicEventManager::Any([&words](const BaseDynamicEvent& event) {
    if (LossOf(event) == eLevelLoss::Duel) words = event.GetLevelStake(false).words;
    return !words.empty();
  });
  return words;
}

std::vector<LevelStake> GetStakes(bool isWon) {
  std::vector<LevelStake> stakes;
  DynamicEventManager::Any([&](const BaseDynamicEvent& event) {
    eLevelLoss loss = LossOf(event);
    bool holds = isWon ? loss == eLevelLoss::Streak : loss != eLevelLoss::None;
    bool hasGathered = (isWon ? CanCollect() : WouldGather(event)) && event.HasGathered();
    if (!holds && !hasGathered) return false;
    LevelStake stake = event.GetLevelStake(isWon);
    stake.loss = loss;
    if (stake.picture) stakes.push_back(stake);
    return false;
  });
  // The result of a win counts its coins by itself.
  if (int coins = LevelStatus::Now().coinRewardAmount; !isWon && coins > 0)
    stakes.push_back(LevelStake::Of("Icons/Coin", coins, 20));
  if (isWon && !stakes.empty() && !DecorationData::I->IsAllBuilt()) stakes.push_back(LevelStake::Of("Icons/BuildHammer", 1, 10));
  std::ranges::stable_sort(stakes, std::greater(), &LevelStake::priority);
  return stakes;
}
}  // namespace LevelEventCollect
