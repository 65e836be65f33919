// LevelEventCollect.cpp: counts what a level gathers for events, and works out what the player would lose by leaving.
#include "liveops/LevelEventCollect.h"

#include "engine/core/DeviceInfo.h"
#include "level/balls/BallStyle.h"
#include "level/powers/Bombs.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelStatus.h"
#include "liveops/LevelStake.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "player/levels/PuzzleState.h"
#include "services/server/InternetChecker.h"
#include "town/DecorationData.h"

namespace LevelEventCollect {
static bool IsNormalPlay() { return PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal; }

static void Gather(BallStyle style) {
  if (!CanCollect() || style == BallStyle::None) return;
  DynamicEventManager::ForEach([style](const BaseDynamicEvent& event) {
    if (event.GatheredBall() == style && event.IsAvailableToCollect()) AddCollect(event.EventType(), 1);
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

// Things are only gathered while there is a network. They count even if it is gone when the level is won.
bool CountsWins(const BaseDynamicEvent& event) {
  return event.CountsWins() && (DeviceInfo::Online() || event.CountsOfflineWins() || event.HasGathered());
}

void AddCollect(eDynamicEventType type, int amount) { CollectInfo[type] += amount; }
void SetCollect(eDynamicEventType type, int amount) { CollectInfo[type] = amount; }
void MultiplyCollect(eDynamicEventType type, int multiply) { CollectInfo[type] *= multiply; }
void ClearCollectInfo() { CollectInfo.Clear(); }

static bool WouldWinCount(const BaseDynamicEvent& event) { return CanCollect() && CountsWins(event); }

// Does the loss that the event names happen in this level? Duels and streaks may also count in levels that were won before.
// Everything else counts only where a win would count.
static bool CountsInLevel(eLevelLoss loss, const BaseDynamicEvent& event) {
  if (loss == eLevelLoss::Duel) return IsNormalPlay();
  if (loss != eLevelLoss::Streak) return WouldWinCount(event);
  const bool canStreakBeLost = IsNormalPlay() && !LevelStatus::Now().IsPvp();
  if (!canStreakBeLost) return false;
  return bool(event.GetLevelStake(false).picture);  // Streaks without a picture have a warning of their own.
}

// What the event would lose if the player left the level now.
static eLevelLoss LossOf(const BaseDynamicEvent& event) {
  const eLevelLoss loss = event.LostByLeaving();
  return CountsInLevel(loss, event) ? loss : eLevelLoss::None;
}

bool WouldLose(eLevelLoss loss) {
  return DynamicEventManager::Any([loss](const BaseDynamicEvent& event) { return LossOf(event) == loss; });
}

bool IsFestivalFullInCurrentGameplay() { return WouldLose(eLevelLoss::FullTrack); }

bool HasCollectInCurrentGameplay() {
  if (LevelStatus::Now().coinRewardAmount > 0) return true;
  return DynamicEventManager::Any([](const BaseDynamicEvent& event) {
    const eLevelLoss loss = LossOf(event);
    const bool losesGathered = WouldWinCount(event) && event.HasGathered();
    return losesGathered || (loss != eLevelLoss::None && loss != eLevelLoss::Items);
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

// None if the event has nothing to show.
static std::optional<LevelStake> StakeOf(const BaseDynamicEvent& event, bool isWon) {
  const eLevelLoss loss = LossOf(event);
  const bool isLossShown = isWon ? loss == eLevelLoss::Streak : loss != eLevelLoss::None;
  // After a win, the event has counted already. Then only the gathered things matter.
  const bool isGatheredShown = (isWon ? CanCollect() : WouldWinCount(event)) && event.HasGathered();
  if (!isLossShown && !isGatheredShown) return std::nullopt;
  LevelStake stake = event.GetLevelStake(isWon);
  if (!stake.picture) return std::nullopt;
  stake.loss = loss;
  return stake;
}

std::vector<LevelStake> GetStakes(bool isWon) {
  constexpr int PRIORITY_OF_COINS = 20, PRIORITY_OF_HAMMER = 10;
  std::vector<LevelStake> stakes;
  DynamicEventManager::ForEach([&](const BaseDynamicEvent& event) {
    if (std::optional<LevelStake> stake = StakeOf(event, isWon)) stakes.push_back(*stake);
  });
  const int coins = LevelStatus::Now().coinRewardAmount;
  const bool areCoinsShown = !isWon && coins > 0;  // The result of a win counts its coins by itself.
  if (areCoinsShown) stakes.push_back(LevelStake::Of("Icons/Coin", coins, PRIORITY_OF_COINS));
  const bool isHammerShown = isWon && !stakes.empty() && !DecorationData::I->IsAllBuilt();
  if (isHammerShown) stakes.push_back(LevelStake::Of("Icons/BuildHammer", 1, PRIORITY_OF_HAMMER));
  std::ranges::stable_sort(stakes, std::greater(), &LevelStake::priority);
  return stakes;
}
}  // namespace LevelEventCollect
