// LavaQuestCrowd.cpp: moves the computed players of the lava quest.
#include "events/lavaquest/LavaQuestCrowd.h"

#include <cmath>

#include "engine/core/Random.h"
#include "liveops/boards/EventBots.h"

// Keeps the computed players in one list and moves them rock by rock behind or ahead of the
// player. Follow doesn't remove anyone: a fall only writes the missed rock into fellAt, so
// CountStanding can still answer for earlier rocks. Gather has to come first, since it starts the
// list anew.
FIELDS_OF(EventLavaQuestUser, fellAt)

static constexpr EventBots BOT_KIND{eBotEventType::LavaQuest};

static bool HasArrived(const EventLavaQuestUser& bot) { return bot.fellAt == 0 && bot.Score >= LavaQuestCrowd::ROCKS; }

void EventLavaQuestUser::LevelUpChallenge(int steps, int rockOfPlayer) {
  constexpr int MOST_AHEAD = 2;
  const int goal = Score + steps;
  // A jump that goes too far is dropped, not shortened: with the player on 3, a bot on 4 that
  // gains 2 would reach 6, beyond 5, so it stays on 4.
  if (goal <= rockOfPlayer + MOST_AHEAD) Score = goal;
  Score = std::clamp(Score, rockOfPlayer, LavaQuestCrowd::ROCKS);
}

void LavaQuestCrowd::Gather(int count, const std::vector<float>& levelBot, int64_t now) {
  listUser.clear();
  for (const BotPlayerData& bot : BOT_KIND.Make(count, levelBot, now)) listUser.push_back({bot});
}

void LavaQuestCrowd::Follow(int rock, int percent, int64_t now) {
  std::vector<EventLavaQuestUser*> jumpers = Jumpers();
  // The quota counts all who still stand, those on the last rock included. With 50 standing and 60
  // percent it is 30, so 31 of those who haven't arrived stay safe.
  const int quota = int(std::nearbyint(float(percent) / 100 * float(jumpers.size())));
  Random::Game().Shuffle(jumpers);  // So that chance decides who falls.

  std::erase_if(jumpers, [](const EventLavaQuestUser* bot) { return HasArrived(*bot); });
  constexpr bool IS_ONLINE = true;
  for (EventLavaQuestUser* bot : jumpers) bot->LevelUpChallenge(BOT_KIND.Gain(*bot, now, IS_ONLINE), rock);
  std::erase_if(jumpers, [](const EventLavaQuestUser* bot) { return HasArrived(*bot); });
  const size_t safe = size_t(std::max(quota + 1, 0));  // Always one more than the quota.
  for (size_t i = safe; i < jumpers.size(); i++) jumpers[i]->fellAt = rock;
}

std::vector<EventLavaQuestUser*> LavaQuestCrowd::Jumpers() {
  std::vector<EventLavaQuestUser*> standing;
  for (EventLavaQuestUser& bot : listUser)
    if (bot.fellAt == 0) standing.push_back(&bot);
  return standing;
}

int LavaQuestCrowd::CountStanding(int rock) const {
  return int(std::ranges::count_if(listUser, [rock](const EventLavaQuestUser& bot) { return bot.StandsAt(rock); }));
}

std::vector<EventLavaQuestUser> LavaQuestCrowd::Winners() const {
  std::vector<EventLavaQuestUser> winners;
  std::ranges::copy_if(listUser, std::back_inserter(winners), HasArrived);
  return winners;
}
