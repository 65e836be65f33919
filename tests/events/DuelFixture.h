// DuelFixture.h: a player whose server schedules duels.
#pragma once
#include "liveops/EventFixture.h"

struct DuelPlayer : EventPlayer {
  // With the server's real tables, and battles of five minutes for colour bombs.
  DynamicEventInfo& ScheduleDuels(const std::string& id, int days) {
    ServeTables({"showdown", "showdown_bots"});
    return Schedule(id, "InstantShowdown", days,
                    {{{"ConfigURL", "https://files/showdown.csv"},
                      {"ConfigBotURL", "https://files/showdown_bots.csv"},
                      {"TargetBoosterType", "ColorBomb"},
                      {"DurationBattle", "300"},
                      {"DurationResult", "60"},
                      {"BattleFee", "50"}}});
  }
};
