// EventTeamChestManager.cpp: asks the server for the team's chests and their gifts.
#include "events/teamchest/EventTeamChestManager.h"

#include "config/rewards/ChestConfig.h"
#include "engine/core/Clock.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "online/api/GiftBox.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "services/analytics/TrackingEnums.h"

ENUM_NAMES(eChestLevel)
FIELDS_OF(ConfigEventTeamChestLevelRecord, chestLevel, finishScore)
FIELDS_OF(ConfigEventTeamChestRewardRecord, chestLevel, rank)
FIELDS_OF(EventTeamChestManager::SaveData, shownScore, team)
FIELDS_OF(EventTeamChestManager, saveData)
METHODS_OF(EventTeamChestManager, Score, HasGift)
const eDynamicEventType EventTeamChestManager::TYPE = eDynamicEventType::TeamChest;

// ---- As the server told it last

int EventTeamChestManager::Score() const { return TeamManager::IsInTeam() ? answer.standing.chestInfo.score : 0; }

// Gives 0 before the first answer as well, because the ranking is empty then. GetPrize takes 0 to
// mean "not ranked".
int EventTeamChestManager::OwnRank() const {
  const auto isPlayer = [](const ConfigEventTeamUserInfo& member) { return OnlineManager::I->IsPlayer(member.userid); };
  const auto own = std::ranges::find_if(answer.standing.topRankings, isPlayer);
  return own == answer.standing.topRankings.end() ? 0 : own->rank;
}

// Expects finishScore to rise from row to row. With limits of 100 and 300, 200 points give 1 +
// (200 - 100) / (300 - 100) = 1.5. Exactly 100 points give 1.0, so a chest counts as full on
// reaching its limit. From the last limit on, the result stays at the number of chests; an empty
// table gives 0.
float EventTeamChestManager::GetFilled(int score) const {
  int startOfChest = 0;
  for (size_t i = 0; i < levels.size(); i++) {
    const int endOfChest = levels[i].finishScore;
    if (score < endOfChest) return float(i) + float(score - startOfChest) / float(endOfChest - startOfChest);
    startOfChest = endOfChest;
  }
  return float(levels.size());
}

eChestType EventTeamChestManager::GetChest(int index) { return ChestConfig::GetTeamChestType(index + 1); }

std::vector<PrimitiveRewardInfo> EventTeamChestManager::GetPrize(int index) const {
  if (index < 0 || size_t(index) >= levels.size()) return {};
  // A player who isn't in the ranking is placed behind everyone in it: ninth if eight members are
  // ranked.
  const int placeBehindAll = int(answer.standing.topRankings.size()) + 1;
  const int place = OwnRank() > 0 ? OwnRank() : placeBehindAll;
  return TeamPrize(rewards, levels[size_t(index)].chestLevel, place);
}

bool EventTeamChestManager::HasGift() const { return TeamManager::IsInTeam() && !MailedGiftIds().empty(); }

// A gift must be named by the server's last answer, lie in the inbox and be ready to give.
// NoteTeam empties the answer on a change of team, which keeps gifts of earlier teams out of this
// list.
std::vector<std::string> EventTeamChestManager::MailedGiftIds() const {
  std::vector<std::string> waiting;
  for (const OnlineGiftInfo& gift : OnlineManager::I->GiftInbox())
    if (std::ranges::count(answer.giftIds, gift.giftId) && gift.CanBeGiven()) waiting.push_back(gift.giftId);
  return waiting;
}

// ---- Orders

Task<> EventTeamChestManager::UpdateListConfigItem() {
  if (!IsAvailable() || !TeamManager::IsInTeam()) co_return;
  // Noted before the wait, so that other runs of CRFollow hold back while this question is still
  // under way.
  timeAsked = Clock::RealTime();
  // Answers don't count any more if the player has another team by then, or if another window of the event has begun.
  const std::string askedFor = TeamManager::TeamID() + CurrentEventId();
  // Has to be tested after each co_await, since team and event may change during both.
  auto isOutdated = [&askedFor, this] { return askedFor != TeamManager::TeamID() + CurrentEventId(); };
  std::optional<ConfigEventTeamChestRecord> reply = co_await OnlineManager::I->GetTeamChestInfoOnline();
  if (!reply || isOutdated()) co_return;
  // Must come before the standing is stored: NoteTeam may empty the whole answer, and would wipe
  // the new standing with it.
  NoteTeam();
  answer.standing = reply->data;
  OnBoardChanged();

  // The server names the gift of each full chest until the player has taken it. So this question may be repeated, too.
  const int score = Score();
  const bool hasFullChest = GetFilled(score) >= 1;
  // The same score isn't asked about twice. A new point for the team or a reset of scoreAsked
  // opens the question again.
  if (!hasFullChest || score == answer.scoreAsked) co_return;
  std::optional<ConfigEventTeamChestGiftCode> gifts = co_await OnlineManager::I->GetTeamChestGift();
  if (!gifts || isOutdated()) co_return;
  answer.giftIds = gifts->giftIds;
  // Set after a valid reply, so a failed request leaves the old value and the next round asks
  // again.
  answer.scoreAsked = score;
  OnBoardChanged();
}

Routine EventTeamChestManager::CRFollow() {
  constexpr double PAUSE = 1.5;  // Seconds.
  while (true) {
    // After a question at 10.0 s, a second routine that wakes at 11.0 s finds 11.0 < 11.5 and
    // skips its turn.
    const bool hasAnotherAsked = Clock::RealTime() < I->timeAsked + PAUSE;
    if (!hasAnotherAsked) co_await I->UpdateListConfigItem();
    co_await RealSeconds(PAUSE);
  }
}

void EventTeamChestManager::SetShown() {
  saveData.shownScore = Score();
  SetDataChanged();
}

void EventTeamChestManager::ClaimGifts() {
  // 2.4 chests filled give int(2.4) - 1 = 1, the index of the second chest.
  const int lastFullChest = int(GetFilled(Score())) - 1;
  GiftBox::I->Claim(MailedGiftIds(), {.textTitle = "TeamChestFull_Name",
                                      .chestType = GetChest(lastFullChest),
                                      .locationType = eTLocationType::Event,
                                      .onEnd = [] { OnBoardChanged(); }});
}

// ---- The life of the event

void EventTeamChestManager::RegisterCallback() {
  ListenUntilOver(TeamManager::OnMyTeamInfoChanged, &EventTeamChestManager::OnMyTeamInfoChanged);
}

// The record says which team's score the player has seen. What was told of another team is forgotten.
void EventTeamChestManager::NoteTeam() {
  const bool hasOtherTeam = saveData.team != TeamManager::TeamID();
  if (!hasOtherTeam) return;
  saveData.team = TeamManager::TeamID();
  saveData.shownScore = 0;
  answer = {};
  SetDataChanged();
  OnBoardChanged();
}

void EventTeamChestManager::OnMyTeamInfoChanged() {
  // Makes the next update ask for the gifts even if the team and its score are the same as before.
  answer.scoreAsked = 0;
  NoteTeam();
  CheckEventAvailable();
  UpdateListConfigItem();
}

// Standing and gifts belong to the window that is over, and must not show up in the new one.
void EventTeamChestManager::TakeOver(const SaveData&) { answer = {}; }

bool EventTeamChestManager::HandleConfig() {
  levels = GetConfig<ConfigEventTeamChestLevelRecord>(KEY_CONFIG_URL);
  rewards = GetConfig<ConfigEventTeamChestRewardRecord>(KEY_CONFIG_REWARD_URL);
  // Without limits no chest can fill, and without rewards none has a prize, so both tables are
  // needed.
  return !levels.empty() && !rewards.empty();
}
