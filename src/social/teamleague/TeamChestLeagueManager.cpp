#include "social/teamleague/TeamChestLeagueManager.h"

#include "config/AddRewards.h"
#include "config/eButtonMainType.h"
#include "engine/core/Text.h"
#include "liveops/EventSlip.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(ConfigTeamChestLeagueLevelRecord, chestLevel, finishScore, chestNextLevel)
FIELDS_OF(ConfigTeamChestLeagueRewardRecord, chestLevel, rank)
FIELDS_OF(TeamChestLeagueManager::SaveData, myTeamList, rankingList, chestInfo, currentTeamLeague, currentRound, isEventNotFound,
          isFinishProgress, isShowPopupResult, claimGiftIds, shownScore, team)
FIELDS_OF(TeamChestLeagueManager, saveData)
METHODS_OF(TeamChestLeagueManager, Score, HasGift, HasHelped, GetCurrentTeamRanking)
const eDynamicEventType TeamChestLeagueManager::TYPE = eDynamicEventType::TeamChestLeague;

// ---- As the server told it last

bool TeamChestLeagueManager::CanShowInMain() const {
  if (!IsShowInMain()) return false;
  return !TeamManager::IsInTeam() || (IsConfigReady() && !saveData.isEventNotFound);
}

bool TeamChestLeagueManager::CanShowInChat() const {
  return TeamManager::IsInTeam() && CanShowInMain() && GetCurrentTeamRanking() > 0;
}

int64_t TeamChestLeagueManager::endRoundTime() const {
  return saveData.chestInfo ? saveData.chestInfo->endRoundTime : EventInfo ? EventInfo->ToDate() : 0;
}

int TeamChestLeagueManager::GetCurrentTeamRanking() const {
  auto own = std::ranges::find(saveData.rankingList, TeamManager::TeamID(), &ConfigTeamChestLeagueRankingInfo::teamid);
  return own == saveData.rankingList.end() ? 0 : own->rank;
}

eChestType TeamChestLeagueManager::ChestOf(eTeamLeagueType league) {
  using enum eChestType;
  constexpr eChestType CHESTS[] = {Chest01, Chest02, Chest05, Chest06, Chest07};
  return CHESTS[Clamp(int(league), 0, 4)];
}

eTeamLeagueType TeamChestLeagueManager::GetNextLeague() const {
  auto level = std::ranges::find(listConfig, saveData.currentTeamLeague, &ConfigTeamChestLeagueLevelRecord::chestLevel);
  return level == listConfig.end() ? saveData.currentTeamLeague : level->chestNextLevel;
}

bool TeamChestLeagueManager::IsLastRound() const {
  return saveData.currentRound + 1 >= int(Text::Split(KeyDict.Get(KEY_ROUND_TIMES), ';').size());
}

bool TeamChestLeagueManager::HasHelped() const {
  return IsAvailable() && TeamManager::IsInTeam() && std::ranges::any_of(saveData.myTeamList, [](const auto& each) {
    return each.score > 0 && OnlineManager::I->IsPlayer(each.userid);
  });
}

std::vector<PrimitiveRewardInfo> TeamChestLeagueManager::GetPrize(int rank) const {
  return TeamPrize(listConfigReward, saveData.currentTeamLeague, rank);
}

// ---- Asking the server

void TeamChestLeagueManager::TakeMembers(const ConfigTeamChestLeagueMyTeamData& reply) {
  saveData.myTeamList = reply.topRankings;
  saveData.chestInfo = reply.info;
  bool isAnotherTeam = std::exchange(saveData.team, TeamManager::TeamID()) != TeamManager::TeamID();
  if (std::exchange(saveData.currentRound, reply.info.round) != reply.info.round || isAnotherTeam) {
    saveData.isFinishProgress = false;
    saveData.shownScore = 0;
  }
  saveData.currentTeamLeague = Parse<eTeamLeagueType>(reply.info.level, true).value_or(saveData.currentTeamLeague);
  if (reply.info.score >= reply.info.maxScore && !std::exchange(saveData.isFinishProgress, true))
    saveData.isShowPopupResult = false;
}

// Prizes of rounds that are over belong to the player, whatever team he is in now.
Task<> TeamChestLeagueManager::UpdatePrizes() {
  std::string player = OnlineManager::I->UserId();
  std::vector<OnlineGiftInfo> prizes = co_await OnlineManager::I->GetTeamChestLeagueGiftInfo();
  if (player != OnlineManager::I->UserId()) co_return;
  std::erase_if(prizes, [this](const OnlineGiftInfo& gift) { return std::ranges::count(saveData.claimGiftIds, gift.giftId) > 0; });
  gifts = prizes;
  Home::UpdateButton(eButtonMainType::TeamChestLeague);
  OnBoardChanged();
}

// All at the same time. What can't be had stays as it was.
Task<> TeamChestLeagueManager::UpdateConfigOnline() {
  if (!IsAvailable()) co_return;
  UpdatePrizes();
  if (!TeamManager::IsInTeam()) co_return;
  std::string team = TeamManager::TeamID(), window = CurrentEventId();
  OnlineManager& server = *OnlineManager::I;
  auto askedMembers = server.GetTeamChestLeagueMyTeamInfo();
  auto askedTeams = server.GetTeamChestLeagueRankingInfo();
  std::optional<ConfigTeamChestLeagueMyTeamRecord> members = co_await askedMembers;
  std::optional<ConfigTeamChestLeagueRankingRecord> teams = co_await askedTeams;
  if (team != TeamManager::TeamID() || window != CurrentEventId()) co_return;  // he has left it meanwhile, or it is over

  if (members && members->IsSuccess()) TakeMembers(members->data);
  if (teams && teams->IsSuccess()) saveData.rankingList = teams->data.topRankings;
  if (members || teams) saveData.isEventNotFound = (members && !members->IsSuccess()) || (teams && !teams->IsSuccess());
  SetDataChanged();
  Home::UpdateButton(eButtonMainType::TeamChestLeague);
  OnBoardChanged();
}

void TeamChestLeagueManager::SetShown() {
  saveData.shownScore = Score();
  saveData.isShowPopupResult |= saveData.isFinishProgress;
  SetDataChanged();
}

void TeamChestLeagueManager::ClaimGifts() {
  if (gifts.empty()) return;
  ChestReward show{.textInfo = "TeamLeaguePlace_Name"};
  for (const OnlineGiftInfo& gift : std::exchange(gifts, {})) {
    saveData.claimGiftIds.push_back(gift.giftId);
    OnlineManager::I->AddToDeleteGiftTeamChest(gift.giftId);
    show.rank = gift.GetRank();
    show.chestType = ChestConfig::GetRankingChestType(show.rank);
    AddRewards(show.infos, gift.GetPrimitiveRewardList());
  }
  BaseChestRewardPopup::ShowGiven(EndClaim(show.infos, eTLocationType::Event, eTEarnLocation::ranking), show);
  OnlineManager::I->CheckDeleteGiftServer();
  Home::UpdateButton(eButtonMainType::TeamChestLeague);
  OnBoardChanged();
}

// ---- The life of the event

void TeamChestLeagueManager::RegisterCallback() {
  ListenUntilOver(TeamManager::OnLeaveTeam, &TeamChestLeagueManager::OnLeaveTeam);
  ListenUntilOver(TeamManager::OnMyTeamInfoChanged, &TeamChestLeagueManager::OnMyTeamInfoChanged);
  ListenUntilOver(TeamManager::OnTeamForgotten, &TeamChestLeagueManager::OnTeamForgotten);
}

void TeamChestLeagueManager::OnLeaveTeam() {
  saveData.isEventNotFound = saveData.isFinishProgress = saveData.isShowPopupResult = false;
  SetDataChanged();
}

// Another player's prizes are none of this one's.
void TeamChestLeagueManager::OnTeamForgotten() {
  gifts.clear();
  Home::UpdateButton(eButtonMainType::TeamChestLeague);
}

void TeamChestLeagueManager::OnMyTeamInfoChanged() {
  CheckEventAvailable();
  Home::UpdateButton(eButtonMainType::TeamChestLeague);
  UpdateConfigOnline();
}

// The rounds fill the whole window, and each league has its prizes.
EventSlip TeamChestLeagueManager::Problem() const {
  constexpr double DAY = 86400;
  double rounds = 0, length = double(EventInfo->toDate + 1 - EventInfo->fromDate);
  for (const std::string& seconds : Text::Split(KeyDict.Get(KEY_ROUND_TIMES), ';')) {
    if (!Text::ToInt(seconds))
      return {KEY_ROUND_TIMES, "RoundTimes has a round of \"" + seconds + "\" seconds; two weeks are \"604800;604800\""};
    rounds += Text::ToFloat(seconds).value_or(0);
  }
  if (rounds == length)
    return FirstSlip(KEY_CONFIG_URL, listConfig, [this](const ConfigTeamChestLeagueLevelRecord& level) -> std::string {
      if (std::ranges::count(listConfigReward, level.chestLevel, &ConfigTeamChestLeagueRewardRecord::chestLevel) > 0) return "";
      return "the table of rewards has no row for " + NameOf(level.chestLevel) + ", so nobody gets anything there";
    });
  return {KEY_ROUND_TIMES,
          Text::Format("RoundTimes make {0} days, and the league lasts {1}; they must be the same, 604800 for a week", rounds / DAY,
                       length / DAY)};
}

bool TeamChestLeagueManager::HandleConfig() {
  bool isRight = Text::ToInt(KeyDict.Get(KEY_UNLOCK_LEVEL)).has_value();
  for (const std::string& seconds : Text::Split(KeyDict.Get(KEY_ROUND_TIMES), ';')) isRight &= Text::ToInt(seconds).has_value();
  listConfig = GetConfig<ConfigTeamChestLeagueLevelRecord>(KEY_CONFIG_URL);
  listConfigReward = GetConfig<ConfigTeamChestLeagueRewardRecord>(KEY_CONFIG_REWARD_URL);
  Problem().Tell();
  return isRight && !listConfig.empty() && !listConfigReward.empty();
}
