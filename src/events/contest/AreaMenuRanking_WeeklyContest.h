// AreaMenuRanking_WeeklyContest.h: the weekly contest in the ranking area: the first three on their stand, the others in a list,
// and the prize once it is over.
#pragma once
#include "menus/widgets/RankList.h"
#include "social/rankings/RankingPage.h"

class ParticleSystem;
class TimeBoardItem;
struct BotPlayerData;

// One of the first three.
class WeeklyContestBoardItem : public BaseUIComp {
  FIELDS(WeeklyContestBoardItem)
  Ref<Object> groupHighlight;  // it is the player himself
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
  Ref<Object> groupContinue;  // once it is over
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
  void ShowClimb();
  Routine CRStepUp(Ref<WeeklyContestBoardItem> place);
};
