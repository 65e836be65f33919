#include "social/rankings/ScrollRankingController.h"

#include "config/ChestConfig.h"
#include "config/ePrimitiveRewardType.h"
#include "menus/main/AreaMenuOnlineBase.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "player/GameDataProfile.h"
#include "social/rankings/RankingRows.h"

FIELDS_OF(ScrollRankingController, players, teams, hallOfFame, PrefabHallOfFame, LoadingIcon, textFailed)

using enum ScrollRankingController::eScrollType;

void ScrollRankingController::Awake() {
  teams->prizesOf = &GetRewardList;
  hallOfFame->SetSource(this);
  players->list->onScrolled.Add(this, &ScrollRankingController::OnScrolled);
}
void ScrollRankingController::OnEnable() { Listen(OnlineManager::EventOnChangePlayerInfo, &ScrollRankingController::Refresh); }
// On a train: behind the tunnel he finds those whom he has scrolled for.
void ScrollRankingController::OnDisable() {
  if (!AreaMenuOnlineBase::IsNetworkAvailable()) rowLeft = players->list->FirstVisible();
}

// ---- Asking

void ScrollRankingController::ClearData() {
  questions++;
  wantedPlayers = rowLeft = 0;
  which.reset();
  crTryAgain.Stop();
  for (Object* each : {players->object, teams->object, hallOfFame->object, LoadingIcon.Get(), textFailed.Get()})
    each->SetActive(false);
}

// What is shown already only changes in place.
void ScrollRankingController::Show(const Which& to) {
  if (which != to) {
    ClearData();
    which = to;
    LoadingIcon->SetActive(true);
  }
  Refresh();
}

void ScrollRankingController::Refresh() {
  if (!which) return;
  int question = ++questions;
  if (which->type == Player) LoadPlayers(question);
  if (which->type == Team) LoadTeams(question);
  if (which->type == HallOfFame) LoadHallOfFame(question);
}

bool ScrollRankingController::Answered(int question, bool isKnown, const Ref<Object>& list) {
  if (question != questions) return false;
  LoadingIcon->SetActive(false);
  textFailed->SetActive(!isKnown);
  list->SetActive(isKnown);
  if (!isKnown) TryAgain();
  return isKnown;
}

void ScrollRankingController::TryAgain() {
  crTryAgain.Stop();
  if (ActiveInTree()) crTryAgain = StartRoutine(CRTryAgain());
}
Routine ScrollRankingController::CRTryAgain() {
  co_await RealSeconds(5);
  Refresh();
}

// ---- Players

void ScrollRankingController::UpdateDataRankPlayerClient(RankingPlayerData& data) {
  std::vector<RankingPlayerInfo>& rows = data.topRankings;
  for (RankingPlayerInfo& row : rows) {
    if (!OnlineManager::I->IsPlayer(row.userid)) continue;
    row.totalStar = OnlineManager::I->ProfileTotalStar();
    row.levelMax = OnlineManager::I->ProfileLevelMax();
  }
  std::ranges::stable_sort(rows, std::greater(), &RankingPlayerInfo::totalStar);
  for (size_t i = 0; i < rows.size(); i++) rows[i].rank = int(i) + 1;
}

static RankPlace PlaceOf(const RankingPlayerInfo& info) {
  bool isOwn = OnlineManager::I->IsPlayer(info.userid);
  const GameDataProfile& player = *GameDataProfile::I;
  std::string teamName = !info.teamid.empty() ? info.teamName : isOwn ? TeamManager::TeamName() : "";  // he may just have joined it
  return {.rank = info.rank,
          .score = info.totalStar,
          .isOwn = isOwn,
          .id = info.userid,
          .name = isOwn ? player.UserName() : info.username,
          .teamId = info.IsPlayerInPrivateTeam() ? "" : info.teamid,
          .teamName = teamName,
          .avatarId = isOwn ? player.AvatarId() : info.avatarId,
          .frameId = info.frameId,
          .level = info.levelMax};
}

static RankPlace PlaceOf(const RankingTeamInfo& info) {
  return {.rank = info.rank,
          .score = info.score,
          .isOwn = TeamManager::IsPlayerInTeam(info.teamid),
          .chest = ChestConfig::GetRankingChestType(info.rank),
          .id = info.teamid,
          .name = info.name,
          .teamId = info.IsPrivateTeam() ? "" : info.teamid,
          .flagId = info.icon};
}

template <class Info>
static void ShowPlaces(RankList& list, const std::vector<Info>& rows, const Info& own, const std::string& ownId) {
  std::vector<RankPlace> places;
  for (const Info& row : rows) places.push_back(PlaceOf(row));
  list.Show(places, ownId.empty() ? std::optional<RankPlace>() : PlaceOf(own));
}

// Before he sees the end of what is there.
void ScrollRankingController::OnScrolled() {
  constexpr int AHEAD = 15;
  int rows = players->list->RowCount();
  if (rows == 0 || rows < wantedPlayers || players->list->LastVisible() + AHEAD < rows) return;
  wantedPlayers = rows + 1;
  Refresh();
}

// As many pages as he has scrolled for. One that can't be had leaves him those before it.
Task<> ScrollRankingController::LoadPlayers(int question) {
  Which asked = *which;
  OnlineManager& online = *OnlineManager::I;
  std::optional<RankingPlayerData> reply = co_await online.GetRankingPlayerOnline(false, asked.isGlobal, asked.isCurrentSeason);
  while (reply && question == questions) {
    int rows = int(reply->topRankings.size());
    if (rows >= wantedPlayers || !online.CanLoadMorePlayerCache(rows, asked.isGlobal, asked.isCurrentSeason)) break;
    std::optional<RankingPlayerData> more = co_await online.GetRankingPlayerOnline(true, asked.isGlobal, asked.isCurrentSeason);
    if (!more && question == questions) TryAgain();
    if (!more) break;
    reply = std::move(more);
  }
  if (!Answered(question, reply.has_value(), players->object)) co_return;
  if (asked.isCurrentSeason) UpdateDataRankPlayerClient(*reply);
  ShowPlaces(*players, reply->topRankings, reply->memberRanking, reply->memberRanking.userid);
  if (int row = std::exchange(rowLeft, 0); row > 0) players->list->JumpTo(row);
}

// ---- Teams

Task<> ScrollRankingController::LoadTeams(int question) {
  bool isCurrentSeason = which->isCurrentSeason;
  std::optional<RankingTeamData> reply = OnlineManager::I->GetRankingTeamCache(isCurrentSeason);
  if (!reply) reply = co_await OnlineManager::I->GetRankingTeamOnline(isCurrentSeason);
  if (!Answered(question, reply.has_value(), teams->object)) co_return;
  ShowPlaces(*teams, reply->topRankings, reply->memberRanking, reply->memberRanking.teamid);
}

std::vector<PrimitiveRewardInfo> ScrollRankingController::GetRewardList(int rank) {
  using enum ePrimitiveRewardType;
  auto all = [](int coins, int boosters) {
    std::vector<PrimitiveRewardInfo> rewards = {PrimitiveRewardInfo(Coin, coins)};
    for (ePrimitiveRewardType type : {Bomb, Hammer, Clock, TNT}) rewards.emplace_back(type, boosters);
    return rewards;
  };
  if (rank == 1) return all(500, 3);
  if (rank == 2) return all(300, 2);
  if (rank == 3) return all(100, 1);
  static const struct {
    int last;
    ePrimitiveRewardType type;
    int amount;
  } OTHERS[] = {{10, TNT, 2},   {20, Clock, 2},  {30, Hammer, 2}, {40, Bomb, 2},  {50, TNT, 1},
                {60, Clock, 1}, {70, Hammer, 1}, {80, Bomb, 1},   {90, Coin, 100}};
  for (const auto& each : OTHERS)
    if (rank > 0 && rank <= each.last) return {PrimitiveRewardInfo(each.type, each.amount)};
  return {PrimitiveRewardInfo(Coin, 50)};
}

// ---- The hall of fame

Task<> ScrollRankingController::LoadHallOfFame(int question) {
  std::optional<OnlineHallOfFameData> reply = OnlineManager::I->GetHallOfFameCache();
  if (!reply) reply = co_await OnlineManager::I->GetHallOfFameOnline();
  if (!Answered(question, reply.has_value(), hallOfFame->object)) co_return;
  dataHallOfFame = reply->data;
  hallOfFame->ReloadInPlace();
}

float ScrollRankingController::RowSize(ListView*, int) { return PrefabHallOfFame->object->Size().y; }

ListRow* ScrollRankingController::MakeRow(ListView* list, int index) {
  auto* row = list->Take<HallOfFameView>(PrefabHallOfFame);
  row->UpdateUI(dataHallOfFame[size_t(index)]);
  return row;
}
