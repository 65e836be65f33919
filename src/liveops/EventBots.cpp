/*
 * Creates an event's bots and lets their scores grow with the time that has passed. Each bot
 * carries its own LastTimeUpdate, and Gain turns the whole steps since then into points and moves
 * it on. PlayOn is the usual way in: it holds the time at the end of the event's window, then runs
 * Gain for all through Grow.
 */
#include "liveops/EventBots.h"

#include "config/GameConfig.h"
#include "config/GlobalTexts.h"
#include "engine/core/Random.h"
#include "framework/util/GameHelper.h"
#include "liveops/BaseDynamicEvent.h"
#include "online/transport/TimeOnline.h"
#include "player/Lasting.h"

FIELDS_OF(ConfigLevelBot, userLevel, Optional(nameGuestBot), levelBot)
FIELDS_OF(ConfigEventCollectItemLevelBot, rank, Optional(rankFrom), Optional(rankTo), chest, listRewardType, listAmount,
          listAddType)

std::vector<BotPlayerData> EventBots::Make(int count, const std::vector<float>& levelBot, int64_t now) const {
  std::vector<BotPlayerData> bots;
  for (int id = 1; id <= count; id++) {
    BotPlayerData& bot = bots.emplace_back();
    bot.Id = id;
    bot.AvatarId = GlobalTexts::GetRandomAvatarIdWithPercent(EventBotRuleConfig::AVATAR_BOT_DEFAULT_PERCENT);
    bot.Name = GameConfig::I->botNameConfig->GetRandomName();
    // The index counts from 0 and bot levels from 1.
    bot.LevelBot = levelBot.empty() ? 1 : GameHelper::GetRandomIndexBasedOnPercent(levelBot) + 1;
    bot.LastTimeUpdate = now;
  }
  return bots;
}

std::optional<int64_t> EventBots::TimeIn(const BaseDynamicEventSaveData& record) {
  if (!TimeOnline::IsServerTimeReady()) return {};
  return std::min(record.Now(), record.EndTime());
}

bool EventBots::IsOver(const BaseDynamicEventSaveData& record) {
  std::optional<int64_t> now = TimeIn(record);
  return now && *now >= record.EndTime();
}

bool EventBots::PlayOn(std::vector<BotPlayerData>& players, const BaseDynamicEvent& event) {
  if (event.IsTakenOff()) return false;
  const BaseDynamicEventSaveData& record = event.Record();
  // While the server's time is unknown, hasCaughtUp stays as it is. So the first call that really
  // counts uses the offline scores for the time before it, and later ones the online scores.
  std::optional<int64_t> now = TimeIn(record);
  // Where he joined while a clock was ahead, they play on from now on.
  return now && Grow(players, Lasting::TimeSince(record.startTimePlay, *now), std::exchange(hasCaughtUp, true));
}

void EventBots::GoOnAfter(int64_t pause, std::vector<BotPlayerData>& players) {
  // Moving the start of the open step by the pause keeps the pause from earning points.
  for (BotPlayerData& player : players) player.LastTimeUpdate += pause;
}

int EventBots::Gain(BotPlayerData& bot, int64_t now, bool isOnline) const {
  const EventBotScoreConfig& scores = *GameConfig::I->botScoreConfig;
  // An entry with a level below 1 never scores, and the check below also keeps a frequency of 0
  // out of the division.
  int64_t frequency = bot.LevelBot < 1 ? 0 : scores.GetFrequencyBot(kind, bot.LevelBot, isOnline);
  if (frequency <= 0) return 0;
  int64_t elapsed = now - bot.LastTimeUpdate, steps = elapsed / frequency;
  if (steps <= 0) return 0;  // also where a clock was set back: no time counts twice
  // With 130 seconds elapsed and a frequency of 60, two steps count and the 10 left over stay for
  // the next call.
  bot.LastTimeUpdate = now - elapsed % frequency;  // the begun step goes on
  Int2 range = scores.GetScoreRangeBot(kind, bot.LevelBot, isOnline);
  constexpr int64_t MOST = 1'000'000'000;
  // One draw covers all steps: two steps of 1 to 3 points give 2 to 6, with 1 added because the
  // upper bound is left out. The cap comes before the cast, so a long absence can't overflow the
  // int.
  return std::max(0, Random::Game().Range(int(std::min(MOST, steps * range.x)), int(std::min(MOST, steps * range.y)) + 1));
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
