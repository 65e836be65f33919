// ScrollRankingController.h: one ranking of the server at a time: players of the world or of the player's country, teams, or the
// best of past seasons.
//
//   rankings->Show({.type = eScrollType::Player, .isGlobal = true, .isCurrentSeason = true});
//
// Further players come as one scrolls down. What can't be had is asked for again every few seconds, as long as it is looked at.
#pragma once
#include "engine/ui/ListView.h"
#include "menus/widgets/RankList.h"
#include "online/records/RankingRecords.h"

class HallOfFameView;

class ScrollRankingController : public Component, public IListSource {
  FIELDS(ScrollRankingController)
  enum class eScrollType : int { Player, HallOfFame, Team };
  struct Which {
    eScrollType type = eScrollType::Player;
    bool isGlobal = true, isCurrentSeason = true;
    bool operator==(const Which&) const = default;
  };
  Ref<RankList> players, teams;
  Ref<ListView> hallOfFame;
  Ref<HallOfFameView> PrefabHallOfFame;
  Ref<Object> LoadingIcon, textFailed;

  void Show(const Which& to);
  void ClearData();
  // By the server's order, but with the player's own stars and level as they are now.
  static void UpdateDataRankPlayerClient(RankingPlayerData& data);
  // What a place of a team brings each member at the season's end.
  static std::vector<PrimitiveRewardInfo> GetRewardList(int rank);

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
  bool Answered(int question, bool isKnown, const Ref<Object>& list);
  void OnScrolled();
  void TryAgain();
  Routine CRTryAgain();

  std::optional<Which> which;
  std::vector<OnlineHallOfFameInfo> dataHallOfFame;
  int wantedPlayers = 0;  // so many rows, as far as there are more
  int rowLeft = 0;        // the first that he saw as the network went
  int questions = 0;  // an answer to an older one than the last is dropped
  RoutineHandle crTryAgain;
};
