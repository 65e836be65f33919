// TeamChestLeagueManager.cpp: takes over what the server tells of the league, and gives its prizes.
#include "social/teamleague/TeamChestLeagueManager.h"

#include "config/eButtonMainType.h"
#include "config/rewards/AddRewards.h"
#include "engine/core/Text.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/EventSlip.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/Home.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/TimeOnline.h"

FIELDS_OF(ConfigTeamChestLeagueLevelRecord, chestLevel, finishScore, chestNextLevel)
FIELDS_OF(ConfigTeamChestLeagueRewardRecord, chestLevel, rank)
FIELDS_OF(TeamChestLeagueManager::SaveData, myTeamList, rankingList, chestInfo, currentTeamLeague, currentRound, isEventNotFound,
          isFinishProgress, isShowPopupResult, claimGiftIds, shownScore, team)
FIELDS_OF(TeamChestLeagueManager, saveData)
METHODS_OF(TeamChestLeagueManager, Score, HasGift, HasScored, GetCurrentTeamRanking)
const eDynamicEventType TeamChestLeagueManager::TYPE = eDynamicEventType::TeamChestLeague;

// ---- As the server told it last

bool TeamChestLeagueManager::CanShowInMain() const {
  if (!IsShowInMain()) return false;
  // A player without a team sees the league without any standings. A member sees it only once
  // chest, members and ranking are all known and the server hasn't refused.
  return !TeamManager::IsInTeam() || (IsConfigReady() && !saveData.isEventNotFound);
}

bool TeamChestLeagueManager::CanShowInChat() const {
  return TeamManager::IsInTeam() && CanShowInMain() && GetCurrentTeamRanking() > 0;
}

int64_t TeamChestLeagueManager::endRoundTime() const {
  // Until the server has told of a round, the end of the whole event stands in, or 0 if there is
  // no event.
  if (saveData.chestInfo) return saveData.chestInfo->endRoundTime;
  return EventInfo ? EventInfo->ToDate() : 0;
}

int TeamChestLeagueManager::GetCurrentTeamRanking() const {
  // The list holds the teams of one league, so the own team is looked up by its id. It may be
  // absent before the first answer.
  auto own = std::ranges::find(saveData.rankingList, TeamManager::TeamID(), &ConfigTeamChestLeagueRankingInfo::teamid);
  return own == saveData.rankingList.end() ? 0 : own->rank;
}

eChestType TeamChestLeagueManager::ChestOf(eTeamLeagueType league) {
  using enum eChestType;
  constexpr eChestType CHESTS[] = {Chest01, Chest02, Chest05, Chest06, Chest07};
  // A league outside the table gets the nearest chest: one below 0 gets the first, and one above 4
  // the last.
  return CHESTS[Clamp(int(league), 0, int(std::size(CHESTS)) - 1)];
}

eTeamLeagueType TeamChestLeagueManager::GetNextLeague() const {
  auto level = std::ranges::find(listConfig, saveData.currentTeamLeague, &ConfigTeamChestLeagueLevelRecord::chestLevel);
  // A league that the settings don't list leads to itself, so nothing is promised that isn't
  // configured.
  return level == listConfig.end() ? saveData.currentTeamLeague : level->chestNextLevel;
}

std::vector<std::string> TeamChestLeagueManager::RoundTimes() const { return Text::Split(KeyDict.Get(KEY_ROUND_TIMES), ';'); }

// Rounds count from 0: with "604800;604800" there are two, and round 1 is the last. Before the
// first answer `currentRound` is -1.
bool TeamChestLeagueManager::IsLastRound() const { return saveData.currentRound + 1 >= int(RoundTimes().size()); }

bool TeamChestLeagueManager::HasScored() const {
  // Being in the team isn't enough: the player's own entry must have a score above 0.
  auto isPlayerWithScore = [](const ConfigTeamChestLeagueMyTeamInfo& member) {
    return member.score > 0 && OnlineManager::I->IsPlayer(member.userid);
  };
  return IsAvailable() && TeamManager::IsInTeam() && std::ranges::any_of(saveData.myTeamList, isPlayerWithScore);
}

std::vector<PrimitiveRewardInfo> TeamChestLeagueManager::GetPrize(int rank) const {
  return TeamPrize(listConfigReward, saveData.currentTeamLeague, rank);
}

// ---- Asking the server

void TeamChestLeagueManager::TeamState::TakeMembers(const ConfigTeamChestLeagueMyTeamData& reply) {
  myTeamList = reply.topRankings;
  chestInfo = reply.info;
  // Compared before `currentRound` is overwritten. A fresh state has round -1, so its first answer
  // counts as another round.
  const bool isOtherRound = currentRound != reply.info.round;
  currentRound = reply.info.round;
  if (isOtherRound) {
    isFinishProgress = false;
    shownScore = 0;
  }
  // A league name that can't be read leaves the league as it was.
  currentTeamLeague = Parse<eTeamLeagueType>(reply.info.level, true).value_or(currentTeamLeague);
  // True only for the first answer with a full chest. With a `maxScore` of 100, a score of 100
  // sets both flags, and a later 110 leaves `isShowPopupResult` alone, so the result isn't
  // announced twice. It must follow the reset above, or a chest filled last round would hide that
  // this one is full.
  const bool hasJustFilled = reply.info.score >= reply.info.maxScore && !isFinishProgress;
  if (hasJustFilled) {
    isFinishProgress = true;
    isShowPopupResult = false;
  }
}

// Prizes of earlier rounds stay the player's, whatever team the player is in now.
Task<> TeamChestLeagueManager::UpdatePrizes() {
  // Kept from before the wait, to notice if someone else has signed in by the time the answer
  // comes.
  const std::string player = OnlineManager::I->UserId();
  std::optional<std::vector<OnlineGiftInfo>> prizes = co_await OnlineManager::I->GetTeamChestLeagueGiftInfo();
  const bool isOtherPlayer = !OnlineManager::I->IsPlayer(player);  // uses this device by now
  if (!prizes || isOtherPlayer) co_return;
  // The server may still list a prize that was claimed here, and `claimGiftIds` keeps it from
  // being offered again.
  std::erase_if(*prizes, [this](const OnlineGiftInfo& gift) {
    const bool isClaimed = std::ranges::count(saveData.claimGiftIds, gift.giftId) > 0;
    return isClaimed || !gift.CanBeGiven();
  });
  // The whole list is replaced, not added to, so asking repeatedly gives no prize twice.
  gifts = *prizes;
  Home::UpdateButton(eButtonMainType::TeamChestLeague);
  OnBoardChanged();
}

// Asks for prizes, members and teams at the same time. What gets no answer stays as it was.
Task<> TeamChestLeagueManager::UpdateConfigOnline() {
  if (!IsAvailable()) co_return;
  // Stands before the check for a team, because a player who has left one may still have prizes.
  // It isn't awaited, so standings don't wait for it.
  UpdatePrizes();
  if (!TeamManager::IsInTeam()) co_return;
  // Copies from before the wait, to compare with what holds afterwards.
  const std::string team = TeamManager::TeamID(), window = CurrentEventId();
  OnlineManager& server = *OnlineManager::I;
  auto askedMembers = server.GetTeamChestLeagueMyTeamInfo();
  auto askedTeams = server.GetTeamChestLeagueRankingInfo();
  std::optional<ConfigTeamChestLeagueMyTeamRecord> members = co_await askedMembers;
  std::optional<ConfigTeamChestLeagueRankingRecord> teams = co_await askedTeams;
  const bool isStillThere = team == TeamManager::TeamID() && window == CurrentEventId();
  if (!isStillThere) co_return;  // The player has left the team meanwhile, or the event is over.

  // Must come before the answers are stored: it empties the standings if they belong to another
  // team, and would otherwise wipe what was just taken in.
  NoteTeam();
  if (members && members->IsSuccess()) saveData.TakeMembers(members->data);
  if (teams && teams->IsSuccess()) saveData.rankingList = teams->data.topRankings;
  // One refusal is enough. If neither question got an answer, the old flag stays, so a lost
  // network doesn't make the league disappear.
  const bool isRefused = (members && !members->IsSuccess()) || (teams && !teams->IsSuccess());
  if (members || teams) saveData.isEventNotFound = isRefused;
  SetDataChanged();
  Home::UpdateButton(eButtonMainType::TeamChestLeague);
  OnBoardChanged();
}

void TeamChestLeagueManager::ShowTimeOfRound(TimeBoardItem& board) {
  board.SetTimeOnline(endRoundTime(), Do(this, [this] {
    // The countdown may report its end more than once, or on several boards. The check keeps a
    // single routine asking.
    if (!crNextRound.Running()) crNextRound = StartRoutine(CRAskForNextRound());
  }));
}

// The server needs a moment to rank the teams and to begin the next round.
Routine TeamChestLeagueManager::CRAskForNextRound() {
  constexpr double PAUSE = 15;  // seconds
  // Ends when the server names a round that ends later than now, or when the event is no longer
  // available. The 15 seconds count from the end of each answer, so requests never overlap in this
  // loop.
  while (IsAvailable() && endRoundTime() <= TimeOnline::Now()) {
    co_await UpdateConfigOnline();
    co_await RealSeconds(PAUSE);
  }
}

void TeamChestLeagueManager::SetShown() {
  saveData.shownScore = Score();
  // The result counts as seen only if the chest is full. TakeMembers clears the mark when a chest
  // fills.
  if (saveData.isFinishProgress) saveData.isShowPopupResult = true;
  SetDataChanged();
}

void TeamChestLeagueManager::ClaimGifts() {
  if (gifts.empty()) return;
  ChestReward show{.textInfo = "TeamLeaguePlace_Name"};
  // Empties `gifts` before anything is given, so a second call finds none and HasGift is false at
  // once.
  for (const OnlineGiftInfo& gift : std::exchange(gifts, {})) {
    // Noted so that UpdatePrizes leaves the gift out for as long as the server still lists it.
    saveData.claimGiftIds.push_back(gift.giftId);
    OnlineManager::I->AddToDeleteGiftTeamChest(gift.giftId);
    show.rank = gift.GetRank();
    show.chestType = ChestConfig::GetRankingChestType(show.rank);
    // The goods of all gifts are gathered in one list, to be given and shown in a single popup.
    AddRewards(show.infos, gift.GetPrimitiveRewardList());
  }
  BaseChestRewardPopup::ShowGiven(GiveMarked(show.infos, eTLocationType::Event, eTEarnLocation::ranking), show);
  OnlineManager::I->CheckDeleteGiftServer();
  Home::UpdateButton(eButtonMainType::TeamChestLeague);
  OnBoardChanged();
}

// ---- The life of the event

void TeamChestLeagueManager::RegisterCallback() {
  ListenUntilOver(TeamManager::OnMyTeamInfoChanged, &TeamChestLeagueManager::OnMyTeamInfoChanged);
  ListenUntilOver(TeamManager::OnTeamForgotten, &TeamChestLeagueManager::OnTeamForgotten);
}

// Another player may use this device now, and must not get these prizes. UpdatePrizes asks for that player's.
void TeamChestLeagueManager::OnTeamForgotten() {
  // Only the prizes go here. The standings are reset by NoteTeam when the team's id differs.
  gifts.clear();
  Home::UpdateButton(eButtonMainType::TeamChestLeague);
}

// The record says whose standings it has. Those of another team are forgotten.
void TeamChestLeagueManager::NoteTeam() {
  const bool isOtherTeam = saveData.team != TeamManager::TeamID();
  if (!isOtherTeam) return;
  // The reference limits the assignment to the TeamState part of the record. The event's own data
  // and `claimGiftIds` stay; without those ids, claimed prizes could be offered again. All else
  // starts from its defaults, with round -1.
  TeamState& ofTeam = saveData;
  ofTeam = {.team = TeamManager::TeamID()};
  SetDataChanged();
}

void TeamChestLeagueManager::OnMyTeamInfoChanged() {
  // Comes first, so that the checks and the button below don't work with the standings of the
  // former team.
  NoteTeam();
  CheckEventAvailable();
  Home::UpdateButton(eButtonMainType::TeamChestLeague);
  UpdateConfigOnline();
}

// What is wrong with the settings of the event, for its designer: the rounds must fill the whole event.
EventSlip TeamChestLeagueManager::Problem() const {
  // `toDate` is the last second that belongs to the event, hence the 1: from 0 to 1209599 there
  // are 1209600 seconds, two rounds of 604800.
  const double secondsOfEvent = double(EventInfo->toDate + 1 - EventInfo->fromDate);
  double secondsOfRounds = 0;
  for (const std::string& seconds : RoundTimes()) {
    // The first round that isn't a whole number is reported, and the sum isn't checked then.
    if (!Text::ToInt(seconds))
      return {KEY_ROUND_TIMES, "RoundTimes has a round of \"" + seconds + "\" seconds; two weeks are \"604800;604800\""};
    secondsOfRounds += Text::ToFloat(seconds).value_or(0);
  }
  // An exact comparison works here, because whole seconds of this size have no rounding error.
  if (secondsOfRounds != secondsOfEvent)
    return {KEY_ROUND_TIMES,
            Text::Format("RoundTimes make {0} days, and the league lasts {1}; they must be the same, 604800 for a week",
                         secondsOfRounds / DateTime::SECONDS_PER_DAY, secondsOfEvent / DateTime::SECONDS_PER_DAY)};
  return {};
}

bool TeamChestLeagueManager::HandleConfig() {
  const auto isNumber = [](const std::string& text) { return Text::ToInt(text).has_value(); };
  const bool areNumbersRight = isNumber(KeyDict.Get(KEY_UNLOCK_LEVEL)) && std::ranges::all_of(RoundTimes(), isNumber);
  listConfig = GetConfig<ConfigTeamChestLeagueLevelRecord>(KEY_CONFIG_URL);
  listConfigReward = GetConfig<ConfigTeamChestLeagueRewardRecord>(KEY_CONFIG_REWARD_URL);
  // Only reports. Rounds that don't fill the event still let it run, while an unreadable number or
  // an empty table makes this function return false.
  Problem().Tell();
  return areNumbersRight && !listConfig.empty() && !listConfigReward.empty();
}
