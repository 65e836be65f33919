#include "events/teamchest/EventTeamChestManager.h"

#include "config/ChestConfig.h"
#include "liveops/EventSlip.h"
#include "liveops/eDynamicEventType.h"
#include "menus/popups/BaseChestRewardPopup.h"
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

int EventTeamChestManager::Score() const { return TeamManager::IsInTeam() ? standing.chestInfo.score : 0; }

int EventTeamChestManager::OwnRank() const {
  auto own = std::ranges::find_if(standing.topRankings,
                                  [](const ConfigEventTeamUserInfo& each) { return OnlineManager::I->IsPlayer(each.userid); });
  return own == standing.topRankings.end() ? 0 : own->rank;
}

float EventTeamChestManager::GetFilled(int score) const {
  int from = 0;
  for (size_t i = 0; i < levels.size(); i++) {
    int to = levels[i].finishScore;
    if (score < to) return float(i) + float(score - from) / float(to - from);
    from = to;
  }
  return float(levels.size());
}

eChestType EventTeamChestManager::GetChest(int index) { return ChestConfig::GetTeamChestType(index + 1); }

std::vector<PrimitiveRewardInfo> EventTeamChestManager::GetPrize(int index) const {
  if (index < 0 || size_t(index) >= levels.size()) return {};
  return TeamPrize(rewards, levels[size_t(index)].chestLevel, OwnRank() > 0 ? OwnRank() : int(standing.topRankings.size()) + 1);
}

bool EventTeamChestManager::HasGift() const { return TeamManager::IsInTeam() && !GetGifts().empty(); }

std::vector<std::string> EventTeamChestManager::GetGifts() const {
  std::vector<std::string> waiting;
  for (const OnlineGiftInfo& gift : OnlineManager::I->GiftInbox())
    if (std::ranges::count(giftIds, gift.giftId)) waiting.push_back(gift.giftId);
  return waiting;
}

// ---- Orders

// The server names each full chest until its gift is taken, so it may be asked again and again.
Task<> EventTeamChestManager::UpdateListConfigItem() {
  if (!IsAvailable() || !TeamManager::IsInTeam()) co_return;
  std::string asked = TeamManager::TeamID() + CurrentEventId();
  auto isOver = [&asked, this] { return asked != TeamManager::TeamID() + CurrentEventId(); };
  std::optional<ConfigEventTeamChestRecord> reply = co_await OnlineManager::I->GetTeamChestInfoOnline();
  if (!reply || isOver()) co_return;
  standing = reply->data;
  OnBoardChanged();
  int score = Score();
  if (GetFilled(score) < 1 || score == scoreAsked) co_return;
  std::optional<ConfigEventTeamChestGiftCode> gifts = co_await OnlineManager::I->GetTeamChestGift();
  if (!gifts || isOver()) co_return;
  giftIds = gifts->giftIds;
  scoreAsked = score;
  OnBoardChanged();
}

Routine EventTeamChestManager::CRFollow() {
  constexpr double PAUSE = 1.5;
  for (;;) {
    co_await I->UpdateListConfigItem();
    co_await RealSeconds(PAUSE);
  }
}

void EventTeamChestManager::SetShown() {
  saveData.shownScore = Score();
  SetDataChanged();
}

void EventTeamChestManager::ClaimGifts() {
  int full = int(GetFilled(Score()));
  OnlineManager::I->ClaimGifts(GetGifts(), {.textTitle = "TeamChestFull_Name",
                                            .chestType = GetChest(full - 1),
                                            .locationType = eTLocationType::Event,
                                            .onEnd = [] { OnBoardChanged(); }});
}

// ---- The life of the event

void EventTeamChestManager::RegisterCallback() {
  ListenUntilOver(TeamManager::OnMyTeamInfoChanged, &EventTeamChestManager::OnMyTeamInfoChanged);
}

void EventTeamChestManager::OnMyTeamInfoChanged() {
  scoreAsked = 0;
  if (std::exchange(saveData.team, TeamManager::TeamID()) != TeamManager::TeamID()) {
    saveData.shownScore = 0;
    standing = {};
    giftIds.clear();
    SetDataChanged();
    OnBoardChanged();
  }
  CheckEventAvailable();
  UpdateListConfigItem();
}

void EventTeamChestManager::TakeOver(const SaveData&) {
  standing = {};
  giftIds.clear();
  scoreAsked = 0;
}

EventSlip EventTeamChestManager::Problem() const {
  return FirstSlip(KEY_CONFIG_URL, levels, [this](const ConfigEventTeamChestLevelRecord& level) -> std::string {
    if (std::ranges::count(rewards, level.chestLevel, &ConfigEventTeamChestRewardRecord::chestLevel) > 0) return "";
    return "the table of rewards has no row for " + NameOf(level.chestLevel) + ", so who fills it gets nothing";
  });
}

bool EventTeamChestManager::HandleConfig() {
  levels = GetConfig<ConfigEventTeamChestLevelRecord>(KEY_CONFIG_URL);
  rewards = GetConfig<ConfigEventTeamChestRewardRecord>(KEY_CONFIG_REWARD_URL);
  Problem().Tell();
  return !levels.empty() && !rewards.empty();
}
