// AreaMenuRanking_WeeklyContest.h: the weekly contest in the ranking area. The first three stand on a stage, the others in a
// list. When the contest is over, the player claims the prize here.
#pragma once
#include "menus/rankings/RankList.h"
#include "social/rankings/RankingPage.h"

class ParticleSystem;
class TimeBoardItem;
struct BotPlayerData;

// WeeklyContestBoardItem: one of the first three.
class WeeklyContestBoardItem : public BaseUIComp {
  FIELDS(WeeklyContestBoardItem)
  Ref<Object> groupHighlight;  // Shown if this is the player.
  Ref<AvatarItem> avatarItem;
  Ref<Label> textNamePlayer, textScore;
  Ref<ChestItem> chestItem;
  int rank = 0;

  void SetUI(const BotPlayerData& data);
  void OnChest();
};

class AreaMenuRanking_WeeklyContest : public RankingPage {
  FIELDS(AreaMenuRanking_WeeklyContest)
  Ref<TimeBoardItem> timeBoardItem;
  std::vector<Ref<WeeklyContestBoardItem>> boardItem;
  Ref<RankList> ranks;
  Ref<InstantDuelRewardColumn> chestRewardItem;
  Ref<Object> groupContinue;  // The button for the prize, once the contest is over.
  Ref<Label> textResult;
  Ref<ParticleSystem> confetti;

  bool CanShow() const override;
  void UpdateUI() override;
  void OnSeen() override;
  void OnContinue();
  void ShowRules();
  void ShowPrizes(int rank, const Object* at);

  void Awake() override;
  void OnEnable() override;

 private:
  // Shows how the player has climbed since the last look at the contest.
  void ShowClimb();
  Routine CRStepUp(Ref<WeeklyContestBoardItem> place);
};
