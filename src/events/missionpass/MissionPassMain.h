// MissionPassMain.h: two ways to the season pass: its button on the home, into which won tickets fly, and a board below the
// popups of levels, which sells the pass.
#pragma once
#include "menus/eventbase/EventBoards.h"
#include "menus/eventbase/EventMain.h"

class MainFeatureProgress;
class RewardItemBase;
class SetColorObject;
class TimeBoardItem;

class MissionPassMain : public EventMain {
  FIELDS(MissionPassMain)
  Ref<Label> textTitle;  // The season's name.
  Ref<MainFeatureProgress> progressController;

  eDynamicEventType eventType() const override;
  eDownloadDLC_Type downloadType() const override { return eDownloadDLC_Type::Auto; }
  int Gained() const override;
  void OnShown() override;
  void ShowProgress(eGain gain) override;
  void OnButtonClicked() override;
  void UpdateUI() override;
  void UpdateUIForShowLock() override;
  void Awake() override;

 private:
  int lastMilestone = 0, lastScore = 0;  // The progress that the button has shown last.
};

class BoardMissionPass : public BoardEventBase {
  FIELDS(BoardMissionPass)
  Ref<SetColorObject> groupBG;  // Has the season's colour.
  Ref<TimeBoardItem> timeBoard;
  Ref<Label> textTitle;                          // The season's name.
  Ref<RewardItemBase> rewardCoin, rewardPrefab;  // What a buyer gets: the coins, and a template for each other thing.
  Ref<Object> plus;                              // Stands between the coins and the things.
  Ref<Label> txtTotalBooster;                    // The number of things.
  bool CanShow(const std::string& popup, bool isHardLevel) const override;
  void UpdateUI() override;
  void OnActive();

 private:
  void ShowRewards();
  std::vector<Ref<RewardItemBase>> rewardItems;
};
