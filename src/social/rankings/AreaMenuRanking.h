// AreaMenuRanking.h: the ranking area: the weekly contest, the best players and the best teams. Players and teams are ranked in
// seasons of the server; at a season's end its prizes are handed out here.
#pragma once
#include "menus/main/AreaMenuOnlineBase.h"
#include "menus/main/eAreaMenu.h"

class Label;
class RankingPage;
class ScrollRankingController;
class TimeBoardItem;
class Toggle;
struct OnlineEventInfo;
struct OnlineGiftInfo;

class AreaMenuRanking : public AreaMenuOnlineBase {
  FIELDS(AreaMenuRanking)
  NESTED_ENUM(eTab, WeeklyContest, TopPlayer, TopTeam)
  enum class ePlayerTab : int { Global, Local, HallOfFame };
  static inline eTab CurrentTabId = eTab::WeeklyContest;  // the contest hides while there is none

  Ref<Object> GroupRanking;
  Ref<Toggle> ButtonWeeklyContest, ButtonTopPlayer, ButtonTopTeam;
  Ref<Object> SubBoardTopPlayer;
  Ref<Toggle> ButtonGlobal, ButtonLocal, ButtonHallOfFame;
  Ref<RankingPage> ContentWeeklyContest;
  Ref<Object> ContentSeason;        // all of players and teams
  Ref<TimeBoardItem> boardTime;     // until the season's end
  Ref<Label> TextSeason;            // which one, when it is the last; or that none runs
  Ref<Object> LastSeasonButton, BackToCurrentSeasonButton, ButtonInfo;
  Ref<ScrollRankingController> ScrollRanking;
  Ref<Object> lockObject;           // until the ranking opens
  Ref<Label> lockText;

  void WeeklyContest() { OpenTab(eTab::WeeklyContest); }
  void TopPlayer() { OpenTab(eTab::TopPlayer); }
  void TopTeam() { OpenTab(eTab::TopTeam); }
  void Global() { OpenPlayerTab(ePlayerTab::Global); }
  void Local() { OpenPlayerTab(ePlayerTab::Local); }
  void HallOfFame() { OpenPlayerTab(ePlayerTab::HallOfFame); }
  void LastSeason() { OpenSeason(false); }
  void BackToCurrentSeason() { OpenSeason(true); }
  void Info();

  void UpdateUI(bool isUpdateAll) override;
  void Awake() override;
  void OnEnable() override;
  void OnApplicationPause(bool paused) override;

 private:
  bool CanLook() const;  // the player is here, and there is something to see
  void OnChangeAreaMenu(eAreaMenu before, eAreaMenu now);
  void ShowWhereStarsCount();
  void OpenTab(eTab tab);
  void OpenPlayerTab(ePlayerTab tab);
  void OpenSeason(bool isCurrent);
  void OnContestChanged();
  void UpdateNotify();
  void UpdateTopPanelGroup();
  void UpdateMiddleGroup();
  void UpdateSeason(const OnlineEventInfo& season);
  void ShowChestRanking();
  void ShowPrizes(const std::vector<OnlineGiftInfo>& gifts);
  Routine CRCheckEventRanking();

  ePlayerTab currentTabTopPlayer = ePlayerTab::Global;
  bool isCurrentSeason = true;
  int64_t shownSeason = 0;  // its start
  bool hasSlept = false;
  int shownPrizes = 0;  // since the last time that none was left
};
