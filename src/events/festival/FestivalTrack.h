// FestivalTrack.h: the steps of the festival, and how far the player has filled them with balls.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
#include "liveops/StepProgress.h"

struct EventFestivalConfig {
  FIELDS(EventFestivalConfig)
  int milestone = 0;  // The step's number, from 1.
  int amount = 0;     // Balls that fill it.
  ePrimitiveRewardType reward1Type{};
  int reward1Amount = 0;
  ePrimitiveRewardAddType reward1AddType = ePrimitiveRewardAddType::Item;
  PrimitiveRewardInfo Reward1() const { return PrimitiveRewardInfo(reward1Type, reward1Amount, reward1AddType); }
  bool GivesAnything() const { return Reward1().GivesAnything(); }
};

// FestivalSteps: the festival's table. Steps are numbered from 1 on.
class FestivalSteps {
 public:
  FestivalSteps() = default;
  explicit FestivalSteps(std::vector<EventFestivalConfig> tableRows);

  size_t size() const { return rows.size(); }
  bool empty() const { return rows.empty(); }
  auto begin() const { return rows.begin(); }
  auto end() const { return rows.end(); }
  const std::vector<EventFestivalConfig>& Rows() const { return rows; }
  int Last() const { return int(rows.size()); }  // Its number. 0 without a table.
  int LimitOf(int step) const { return StepProgress::LimitOf(limits, step); }
  const std::vector<int>& Limits() const { return limits; }
  std::optional<PrimitiveRewardInfo> PrizeOf(int step) const;  // As the player gets it.

 private:
  std::vector<EventFestivalConfig> rows;
  std::vector<int> limits;  // For each step, the balls that fill it.
};

// Beyond: the table was cut short, and the player had filled more steps than it has now. Balls still count, should it be
// mended.
enum class eFestivalTrack : int { Filling, Full, Claimed, Beyond };

// FestivalTrack: a part of the festival's record, which lists these fields.
struct FestivalTrack {
  std::vector<int> claimedMilestones;
  int currentMilestone = 0, currentScore = 0;  // The step that is being filled, and its balls. 0: nothing has begun.
  int lastMilestone = 0, lastScore = 0;        // The same, as the bar on the home has shown it last.

  eFestivalTrack State(const FestivalSteps& steps) const;
  int FullSteps(const FestivalSteps& steps) const;  // 0 without a table.
  void CheckInitMilestone();                        // Does nothing if the player has begun.
  // Returns the steps that have become full, except the last one.
  std::vector<int> AddBalls(int balls, const FestivalSteps& steps);
  // Marks the full steps as claimed, and returns the prizes of those that weren't.
  [[nodiscard]] std::vector<PrimitiveRewardInfo> TakePrizes(const FestivalSteps& steps);

  // ---- What the bar still has to show
  int UnseenBalls(const FestivalSteps& steps) const;
  bool IsAllSeen() const { return lastMilestone == currentMilestone && lastScore == currentScore; }
  void SetSeenUpTo(int fullStep);  // The bar has shown that this step is full, and goes on with the next one.
  void SetAllSeen();
};
