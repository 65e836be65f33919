// ScrollRankingController.h: shows one ranking of the server at a time: players of the world or of the player's country,
// teams, or the best players of past seasons.
//
//   rankings->Show({.type = eScrollType::Player, .isGlobal = true, .isCurrentSeason = true});
//
// Players come in pages, the next one as the player scrolls down. If the server doesn't answer, it is asked again every few
// seconds, as long as the ranking is open.
#pragma once
#include "engine/lists/ListView.h"
#include "menus/rankings/RankList.h"
#include "services/messages/RankingRecords.h"

class HallOfFameView;
enum class ePlayerRanking;

class ScrollRankingController : public Component, public IListSource {
  FIELDS(ScrollRankingController)
  enum class eScrollType : int { Player, HallOfFame, Team };
  struct Which {
    eScrollType type = eScrollType::Player;
    bool isGlobal = true;  // Else only players of the player's country, who are ranked without seasons.
    bool isCurrentSeason = true;
    bool operator==(const Which&) const = default;
    ePlayerRanking PlayerRanking() const;
  };
  Ref<RankList> players, teams;
  Ref<ListView> hallOfFame;
  Ref<HallOfFameView> PrefabHallOfFame;
  Ref<Object> LoadingIcon, textFailed;

  // If this ranking is shown already, only its rows change.
  void Show(const Which& to);
  void ClearData();
  // Puts in the player's own stars and level as they are now, and sorts the rows anew.
  static void UpdateDataRankPlayerClient(RankingPlayerData& data);

  int RowCount(ListView*) override { return int(dataHallOfFame.size()); }
  float RowSize(ListView*, int) override;
  ListRow* MakeRow(ListView* list, int index) override;
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Refresh();
  Task<> LoadPlayers(int question);
  Task<> LoadTeams(int question);
  Task<> LoadHallOfFame(int question);
  Task<std::optional<RankingPlayerData>> AskForWantedPlayers(ePlayerRanking ranking, int question);
  bool IsOutdated(int question) const { return question != newestQuestion; }
  void ShowAnswer(bool isKnown, const Ref<Object>& list);
  void OnScrolled();
  void TryAgain();
  Routine CRTryAgain();

  std::optional<Which> which;  // none after ClearData
  std::vector<OnlineHallOfFameInfo> dataHallOfFame;
  int wantedPlayers = 0;   // how many rows the player has scrolled for
  int rowWhenOffline = 0;  // the first row that the player saw when the network was lost; 0: none
  int newestQuestion = 0;       // Only the answer to the newest question is shown.
  RoutineHandle crTryAgain;
};
