// FreeAgain.OldGames.cpp: takes over the turns that games from before 26 December 2026 kept in preferences. They noted the last
// turn of some kinds, and the next one of others, as times in the time zone of the player's country. They are read as times of
// the device's zone, which is nearly always the same.
#include "player/times/FreeAgain.h"

#include "engine/files/Preferences.h"
#include "framework/core/PlayerPreference.h"
#include "services/server/TimeOnline.h"

static const PlayerPreference COINS("AdsCoinTime"), VIDEOS("LimitAdsCoinTime"), CHEST("AdsGunFragTime"), CLUB_DAY("ClubGiftDay");
static std::optional<DateTime> SavedTime(const PlayerPreference& preference) {
  return DateTime::Parse(Preferences::GetText(preference));
}

// `lastDay` is the day on which the player last got a gift of the daily bonus, as "2026-05-31".
void FreeAgain::ReadOldRecord(const std::string& lastDay) {
  if (HasAnyTurns()) return;
  if (auto day = DateTime::Parse(lastDay, "yyyy-MM-dd")) DAY.Remember(day->DayNumber());
  if (auto next = SavedTime(COINS)) SHOP_COINS.Remember(next->DayNumber() - 1);
  if (auto time = SavedTime(VIDEOS)) {
    const bool areAllVideosWatched = time->DayNumber() > TimeOnline::DateLocalNow().DayNumber();
    if (areAllVideosWatched) Preferences::SetInt("AdsCoinWatchedNUmber", INT16_MAX);
    SHOP_VIDEOS.Remember(areAllVideosWatched ? time->DayNumber() - 1 : time->DayNumber());
  }
  constexpr int64_t SECONDS_BETWEEN_CHESTS = 21600;
  if (auto next = SavedTime(CHEST)) GUN_CHEST.Remember(next->ToUtc().Seconds() - SECONDS_BETWEEN_CHESTS, SECONDS_BETWEEN_CHESTS);
  if (int day = Preferences::GetInt(CLUB_DAY)) CLUB_GIFT.Remember(day);
}
