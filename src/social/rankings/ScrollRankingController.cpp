// ScrollRankingController.cpp: asks the server for a ranking, and shows its rows.
#include "social/rankings/ScrollRankingController.h"

#include "config/rewards/ChestConfig.h"
#include "menus/main/AreaMenuOnlineBase.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "player/GameDataProfile.h"
#include "social/rankings/RankingRows.h"
#include "social/rankings/SeasonPrizes.h"

FIELDS_OF(ScrollRankingController, players, teams, hallOfFame, PrefabHallOfFame, LoadingIcon, textFailed)

using enum ScrollRankingController::eScrollType;

void ScrollRankingController::Awake() {
  teams->prizesOf = &SeasonPrizes::OfTeamMember;
  // The list asks this controller for its rows through RowCount, RowSize and MakeRow.
  hallOfFame->SetSource(this);
  players->list->onScrolled.Add(this, &ScrollRankingController::OnScrolled);
}
// The player's own stars and level are part of the rows, so a change of them loads the ranking
// again. Before the first Show, Refresh does nothing.
void ScrollRankingController::OnEnable() { Listen(OnlineManager::EventOnChangePlayerInfo, &ScrollRankingController::Refresh); }
void ScrollRankingController::OnDisable() {
  // When the network is back, as behind a tunnel, the player shall see the same rows again.
  if (!AreaMenuOnlineBase::IsNetworkAvailable()) rowWhenOffline = players->list->FirstVisible();
}

// ---- Asking

ePlayerRanking ScrollRankingController::Which::PlayerRanking() const {
  // The country ranking has no seasons, so `isCurrentSeason` plays no part in this choice.
  if (!isGlobal) return ePlayerRanking::Local;
  return isCurrentSeason ? ePlayerRanking::CurrentSeason : ePlayerRanking::LastSeason;
}

// Raising `newestQuestion` makes each answer still on its way outdated. Otherwise a late one would
// turn its list on again after all was hidden here. With `which` empty, Refresh does nothing until
// the next Show.
void ScrollRankingController::ClearData() {
  newestQuestion++;
  wantedPlayers = 0;
  rowWhenOffline = 0;
  which.reset();
  crTryAgain.Stop();
  for (Object* each : {players->object, teams->object, hallOfFame->object, LoadingIcon.Get(), textFailed.Get()})
    each->SetActive(false);
}

void ScrollRankingController::Show(const Which& to) {
  // After ClearData `which` is empty and differs from any `to`, so the first Show takes this
  // branch too. For the same ranking the old rows stay in view, without the loading icon, until
  // the answer comes.
  if (which != to) {
    ClearData();
    which = to;
    LoadingIcon->SetActive(true);
  }
  Refresh();
}

void ScrollRankingController::Refresh() {
  if (!which) return;
  // Each call takes a number of its own. If question 4 still waits when question 5 is asked,
  // IsOutdated(4) becomes true and its answer is dropped, whichever comes first.
  const int question = ++newestQuestion;
  if (which->type == Player) LoadPlayers(question);
  if (which->type == Team) LoadTeams(question);
  if (which->type == HallOfFame) LoadHallOfFame(question);
}

// Exactly one of the list and the failure text is shown afterwards. A failed answer hides even a
// list that had rows, and plans the next try.
void ScrollRankingController::ShowAnswer(bool isKnown, const Ref<Object>& list) {
  LoadingIcon->SetActive(false);
  textFailed->SetActive(!isKnown);
  list->SetActive(isKnown);
  if (!isKnown) TryAgain();
}

void ScrollRankingController::TryAgain() {
  // Stopping the old routine first keeps a single try pending, however many questions fail. A
  // closed ranking starts none.
  crTryAgain.Stop();
  if (ActiveInTree()) crTryAgain = StartRoutine(CRTryAgain());
}
// Asks once more and ends. The repetition comes from the answer: if it fails again, ShowAnswer
// calls TryAgain, which starts a new pause.
Routine ScrollRankingController::CRTryAgain() {
  constexpr double PAUSE = 5;  // seconds
  co_await RealSeconds(PAUSE);
  Refresh();
}

// ---- Players

void ScrollRankingController::UpdateDataRankPlayerClient(RankingPlayerData& data) {
  // Changes only rows with the player's own id. If the server has the player third with 120 stars
  // behind one with 140, and the profile now has 150, the row moves to second place and
  // `memberRanking` gets rank 2 as well.
  const auto putIn = [](RankingPlayerInfo& row) {
    if (!OnlineManager::I->IsPlayer(row.userid)) return;
    row.totalStar = OnlineManager::I->ProfileTotalStar();
    row.levelMax = OnlineManager::I->ProfileLevelMax();
  };
  std::vector<RankingPlayerInfo>& rows = data.topRankings;
  std::ranges::for_each(rows, putIn);
  putIn(data.memberRanking);
  // The stable sort leaves players with equal stars in the order that the server gave them.
  std::ranges::stable_sort(rows, std::greater(), &RankingPlayerInfo::totalStar);
  // Ranks are counted from the position, so the rows must begin with the first place. A player who
  // isn't among them keeps the rank that the server put in `memberRanking`.
  for (size_t i = 0; i < rows.size(); i++) {
    rows[i].rank = int(i) + 1;
    const bool isOwn = !rows[i].userid.empty() && rows[i].userid == data.memberRanking.userid;
    if (isOwn) data.memberRanking.rank = rows[i].rank;
  }
}

static RankPlace PlaceOf(const RankingPlayerInfo& info) {
  const bool isOwn = OnlineManager::I->IsPlayer(info.userid);
  // The player's own name and avatar come from the profile on the device, so a change shows at
  // once and doesn't wait for the server's list.
  const GameDataProfile& player = *GameDataProfile::I;
  std::string teamName;
  if (!info.teamid.empty()) teamName = info.teamName;
  else if (isOwn) teamName = TeamManager::TeamName();  // The player may have joined it after the server made this list.
  // A team name taken from the device comes without a `teamId`, so the row shows the name but
  // opens no bubble.
  return {.rank = info.rank,
          .score = info.totalStar,
          .isOwn = isOwn,
          .id = info.userid,
          .name = isOwn ? player.SeenName() : info.username,
          .teamId = info.IsPlayerInPrivateTeam() ? "" : info.teamid,
          .teamName = teamName,
          .avatarId = isOwn ? player.AvatarId() : info.avatarId,
          .level = info.levelMax};
}

static RankPlace PlaceOf(const RankingTeamInfo& info) {
  // `teamName` stays empty here, and must: RankTeamView::ViewTeam tells a team's row from a
  // player's by it.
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
  // An empty `ownId` means that the server has no place for the player or team, and the list then
  // gets no own row.
  list.Show(places, ownId.empty() ? std::optional<RankPlace>() : PlaceOf(own));
}

// Asks for the next page before the player sees the end of the list.
void ScrollRankingController::OnScrolled() {
  constexpr int AHEAD = 15;  // rows
  const int rows = players->list->RowCount();
  // After a request `wantedPlayers` is one more than the rows shown, so further scrolling asks
  // nothing until more rows have come. If the ranking has no more, this stays true and ends the
  // asking.
  const bool hasAskedForMore = rows < wantedPlayers;
  // With 50 rows the next page is asked for once row 35 is in view, as 35 + 15 reaches 50.
  const bool isNearEnd = players->list->LastVisible() + AHEAD >= rows;
  if (rows == 0 || hasAskedForMore || !isNearEnd) return;
  // One row more than now is enough to make AskForWantedPlayers fetch another page.
  wantedPlayers = rows + 1;
  Refresh();
}

// Gives as many pages as the player has scrolled for. If a later one can't be had, it gives those before it.
Task<std::optional<RankingPlayerData>> ScrollRankingController::AskForWantedPlayers(ePlayerRanking ranking, int question) {
  OnlineManager& online = *OnlineManager::I;
  // Each question starts from the first page and adds pages until there are enough rows. If the
  // first reply has 50 rows and 51 are wanted, one further page is fetched, and the loop then
  // ends.
  std::optional<RankingPlayerData> reply = co_await online.GetRankingPlayerOnline(ePage::First, ranking);
  while (reply && !IsOutdated(question)) {
    const int rows = int(reply->topRankings.size());
    if (rows >= wantedPlayers || !online.CanLoadMorePlayerCache(rows, ranking)) break;
    std::optional<RankingPlayerData> withNextPage = co_await online.GetRankingPlayerOnline(ePage::Next, ranking);
    if (!withNextPage) {
      // The rows so far are still returned and shown, while the retry asks for the missing page.
      // An outdated question plans no retry, since the newer one takes care of itself.
      if (!IsOutdated(question)) TryAgain();
      break;
    }
    reply = std::move(withNextPage);
  }
  co_return reply;
}

Task<> ScrollRankingController::LoadPlayers(int question) {
  // A copy, because ClearData may empty `which` while this waits for the server.
  const Which asked = *which;
  std::optional<RankingPlayerData> reply = co_await AskForWantedPlayers(asked.PlayerRanking(), question);
  // Must come before ShowAnswer, which would otherwise turn on the players' list over another
  // ranking.
  if (IsOutdated(question)) co_return;
  ShowAnswer(reply.has_value(), players->object);
  if (!reply) co_return;
  // Only the current season still changes with the player's progress. The result of a past one is
  // shown as the server gave it.
  if (asked.isCurrentSeason) UpdateDataRankPlayerClient(*reply);
  ShowPlaces(*players, reply->topRankings, reply->memberRanking, reply->memberRanking.userid);
  // The jump needs the rows to be in the list already. After a failed answer this isn't reached,
  // so the remembered row waits for the next try.
  if (rowWhenOffline > 0) players->list->JumpTo({.row = rowWhenOffline});
  rowWhenOffline = 0;
}

// ---- Teams

Task<> ScrollRankingController::LoadTeams(int question) {
  // Read before the wait, since `which` may be empty afterwards.
  const bool isCurrentSeason = which->isCurrentSeason;
  // A cached answer is shown without asking the server. Only if there is none does the request go
  // out.
  std::optional<RankingTeamData> reply = OnlineManager::I->GetRankingTeamCache(isCurrentSeason);
  if (!reply) reply = co_await OnlineManager::I->GetRankingTeamOnline(isCurrentSeason);
  if (IsOutdated(question)) co_return;
  ShowAnswer(reply.has_value(), teams->object);
  if (!reply) co_return;
  ShowPlaces(*teams, reply->topRankings, reply->memberRanking, reply->memberRanking.teamid);
}

// ---- The hall of fame

Task<> ScrollRankingController::LoadHallOfFame(int question) {
  std::optional<OnlineHallOfFameData> reply = OnlineManager::I->GetHallOfFameCache();
  if (!reply) reply = co_await OnlineManager::I->GetHallOfFameOnline();
  if (IsOutdated(question)) co_return;
  ShowAnswer(reply.has_value(), hallOfFame->object);
  if (!reply) co_return;
  // Must be set before the reload, during which the list reads its row count and contents from
  // here.
  dataHallOfFame = reply->data;
  hallOfFame->ReloadInPlace();
}

// All rows have the height of the prefab, so the list can be laid out without making them.
float ScrollRankingController::RowSize(ListView*, int) { return PrefabHallOfFame->object->Size().y; }

ListRow* ScrollRankingController::MakeRow(ListView* list, int index) {
  auto* row = list->Take<HallOfFameView>(PrefabHallOfFame);
  row->UpdateUI(dataHallOfFame[size_t(index)]);
  return row;
}
