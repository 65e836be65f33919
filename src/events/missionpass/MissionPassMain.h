// MissionPassMain.h: what leads to the season pass: its button on the home, into which tickets fly, and the board below the popups of
// levels that offers it.
#pragma once
#include "menus/widgets/EventBoards.h"
#include "menus/widgets/EventMain.h"

class MainFeatureProgress;
class RewardItemBase;
class SetColorObject;
class TimeBoardItem;

class MissionPassMain : public EventMain {
  FIELDS(MissionPassMain)
  Ref<Label> textTitle;  // its season's
  Ref<MainFeatureProgress> progressController;

  eDynamicEventType eventType() const override;
  eDownloadDLC_Type downloadType() const override { return eDownloadDLC_Type::Auto; }
  int Gained() const override;
  void OnShown() override;
  void ShowProgress(bool withGained, bool tweened) override;
  void OnButtonClicked() override;
  void UpdateUI() override;
  void UpdateUIForShowLock() override;
  void Awake() override;

 private:
  int lastMilestone = 0, lastScore = 0;
};

class BoardMissionPass : public BoardEventBase {
  FIELDS(BoardMissionPass)
  Ref<SetColorObject> groupBG;  // has the season's colour
  Ref<TimeBoardItem> timeBoard;
  Ref<Label> textTitle;  // its season's
  Ref<RewardItemBase> rewardCoin, rewardPrefab;  // what a buyer gets: its coins, and a picture for each other thing
  Ref<Object> plus;  // between the two
  Ref<Label> txtTotalBooster;  // how many those are together
  bool CanShow(const std::string& popup, bool isHardLevel) const override;
  void UpdateUI() override;
  void OnActive();

 private:
  void ShowRewards();
  std::vector<Ref<RewardItemBase>> rewardItems;
};
