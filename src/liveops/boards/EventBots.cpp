// EventBots.cpp: makes opponents up, and lets them score.
#include "liveops/boards/EventBots.h"

#include "config/GameConfig.h"
#include "config/players/RandomPlayer.h"
#include "engine/core/Random.h"
#include "framework/util/GameHelper.h"
#include "framework/util/PlayerText.h"
#include "liveops/BaseDynamicEvent.h"
#include "online/api/TeamManager.h"
#include "player/GameDataProfile.h"
#include "player/times/Lasting.h"
#include "services/server/TimeOnline.h"

FIELDS_OF(ConfigLevelBot, userLevel, Optional(nameGuestBot), levelBot)
FIELDS_OF(ConfigEventCollectItemLevelBot, rank, Optional(rankFrom), Optional(rankTo), chest, listRewardType, listAmount,
          listAddType)

// Whether the player or a team mate is called so. Players would take an opponent of that name for this person.
static bool IsNameInTeam(const std::string& name) {
  const auto isSame = [wanted = PlayerText::ToCompare(name)](const std::string& other) {
    return PlayerText::ToCompare(other) == wanted;
  };
  const std::optional<TeamFullInfo>& team = TeamManager::MyTeamFullInfo();
  return isSame(GameDataProfile::I->UserName()) || (team && std::ranges::any_of(team->members, isSame, &TeamMemberInfo::username));
}

static std::string DrawName() {
  std::string name = GameConfig::I->botNameConfig->GetRandomName();
  while (IsNameInTeam(name)) name = GameConfig::I->botNameConfig->GetRandomName();
  return name;
}

std::vector<BotPlayerData> EventBots::Make(int count, const std::vector<float>& levelBot, int64_t now) const {
  std::vector<BotPlayerData> bots;
  for (int id = 1; id <= count; id++) {
    BotPlayerData& bot = bots.emplace_back();
    bot.Id = id;
    bot.AvatarId = RandomPlayer::GetRandomAvatarIdWithPercent(EventBotRuleConfig::AVATAR_BOT_DEFAULT_PERCENT);
    bot.Name = DrawName();
    bot.LevelBot = levelBot.empty() ? 1 : GameHelper::GetRandomIndexBasedOnPercent(levelBot) + 1;
    bot.LastTimeUpdate = now;
  }
  return bots;
}

std::optional<int64_t> EventBots::TimeIn(const BaseDynamicEventSaveData& record) {
  if (!TimeOnline::IsServerTimeReady()) return {};
  return std::min(record.Now(), record.EndOfWindow());
}

bool EventBots::IsOver(const BaseDynamicEventSaveData& record) {
  std::optional<int64_t> now = TimeIn(record);
  return now && *now >= record.EndOfWindow();
}

bool EventBots::PlayOn(std::vector<BotPlayerData>& players, const BaseDynamicEvent& event) {
  if (event.IsTakenOff()) return false;
  const BaseDynamicEventSaveData& record = event.Record();
  const std::optional<int64_t> now = TimeIn(record);
  if (!now) return false;
  // If a clock was ahead when the player joined, `now` may lie before that moment. Then the opponents play on from the
  // present.
  const int64_t time = Lasting::TimeSince(record.startTimePlay, *now);
  const bool isOnline = hasCaughtUp;  // In the first call, they play for the time while the game was closed.
  hasCaughtUp = true;
  return Grow(players, time, isOnline);
}

void EventBots::GoOnAfter(int64_t pause, std::vector<BotPlayerData>& players) {
  for (BotPlayerData& player : players) player.LastTimeUpdate += pause;
}

int EventBots::Gain(BotPlayerData& bot, int64_t now, bool isOnline) const {
  constexpr int64_t HIGHEST_GAIN = 1'000'000'000;
  const EventBotScoreConfig& scores = *GameConfig::I->botScoreConfig;
  const int64_t secondsPerStep = bot.LevelBot < 1 ? 0 : scores.GetFrequencyBot(kind, bot.LevelBot, isOnline);
  if (secondsPerStep <= 0) return 0;
  const int64_t elapsed = now - bot.LastTimeUpdate;
  const int64_t steps = elapsed / secondsPerStep;
  if (steps <= 0) return 0;  // If a clock was set back, the opponent waits until it has caught up, so no time counts twice.
  bot.LastTimeUpdate = now - elapsed % secondsPerStep;
  const Int2 pointsPerStep = scores.GetScoreRangeBot(kind, bot.LevelBot, isOnline);
  const int lowest = int(std::min(HIGHEST_GAIN, steps * pointsPerStep.x));
  const int highest = int(std::min(HIGHEST_GAIN, steps * pointsPerStep.y));
  return std::max(0, Random::Game().Range(lowest, highest + 1));
}

bool EventBots::Grow(std::vector<BotPlayerData>& players, int64_t now, bool isOnline) const {
  bool hasChanged = false;
  for (BotPlayerData& bot : players) {
    int gain = Gain(bot, now, isOnline);
    bot.Score += gain;
    hasChanged |= gain > 0;
  }
  return hasChanged;
}
