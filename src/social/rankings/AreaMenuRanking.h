// AreaMenuRanking.h: the ranking area of the main menu. It has three tabs: the weekly contest, the best players and the best
// teams. Players and teams are ranked by season, which the server begins and ends. At the end of a season the player gets the
// prizes here.
#pragma once
#include "menus/main/AreaMenuOnlineBase.h"
#include "menus/main/eAreaMenu.h"
#include "social/rankings/ScrollRankingController.h"
#include "social/rankings/SeasonPrizes.h"

class Label;
class RankingPage;
class TimeBoardItem;
class Toggle;
struct OnlineEventInfo;

class AreaMenuRanking : public AreaMenuOnlineBase {
  FIELDS(AreaMenuRanking)
  NESTED_ENUM(eTab, WeeklyContest, TopPlayer, TopTeam)
  enum class ePlayerTab : int { Global, Local, HallOfFame };
  static inline eTab CurrentTabId = eTab::WeeklyContest;  // If no contest runs, TopPlayer takes its place.

  Ref<Object> GroupRanking;
  Ref<Toggle> ButtonWeeklyContest, ButtonTopPlayer, ButtonTopTeam;
  Ref<Object> SubBoardTopPlayer;
  Ref<Toggle> ButtonGlobal, ButtonLocal, ButtonHallOfFame;
  Ref<RankingPage> ContentWeeklyContest;
  Ref<Object> ContentSeason;     // what the tabs for players and teams share
  Ref<TimeBoardItem> boardTime;  // how long the season still lasts
  Ref<Label> TextSeason;         // names the season, or says that none runs
  Ref<Object> LastSeasonButton, BackToCurrentSeasonButton, ButtonInfo;
  Ref<ScrollRankingController> ScrollRanking;
  Ref<Object> lockObject;           // covers the area until the player has come to the level at which it opens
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
  bool IsContentSeen() const;  // False also while the area only says that it is locked, or that there is no network.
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
  ScrollRankingController::Which ChosenRanking() const;
  void ShowSeasonText(const OnlineEventInfo& season);
  void ShowRows(const OnlineEventInfo& season);
  void ShowChestRanking();
  Routine CRCheckEventRanking();

  ePlayerTab currentTabTopPlayer = ePlayerTab::Global;
  bool isCurrentSeason = true;  // else the last one
  int64_t shownSeason = 0;      // the start of the season that was current when the area was last refreshed
  bool hasSlept = false;        // The game was in the background since the season was last looked at.
  SeasonPrizes prizes;
};
