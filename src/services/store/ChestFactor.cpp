// ChestFactor.cpp: the waits, and the factors of the server's settings that follow from them.
#include "services/store/ChestFactor.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/core/DateTime.h"
#include "player/times/Lasting.h"

// Leads the player through three stages: the usual factor, then one factor after each of two
// waits. AdvanceWaits goes at most one stage further per call, Factor only reads the stage, and
// OnWatched returns to the first stage or, after enough videos, to a lasting factor that no code
// here ends.
static constexpr int USUAL_FACTOR = 2;

// The lengths of the waits in hours.
static float FirstWait() { return GameRemoteConfig::I->GetTimeCheckNotWatchAds(true); }
static float SecondWait() { return GameRemoteConfig::I->GetTimeCheckNotWatchAds(false); }

static constexpr double SECONDS_OF_HOUR = 3600;
static std::string TimeAfter(double hours) { return DateTime::UtcNow().AddSeconds(hours * SECONDS_OF_HOUR).Format(); }

// Has a wait of so many hours, which ends at this time, ended by now?
static bool IsOver(DateTime end, double hours) {
  const int64_t now = DateTime::UnixNow();
  return now >= Lasting::End(end.Seconds(), int64_t(hours * SECONDS_OF_HOUR), now);
}

void ChestFactor::AdvanceWaits() {
  if (IsApplyMultiplyForever || IsSecondMultiplyReward) return;
  const float length = IsFirstMultiplyReward ? SecondWait() : FirstWait();
  std::string& notedEnd = IsFirstMultiplyReward ? NextSecondMultiplyTime : NextFirstMultiplyTime;
  const std::optional<DateTime> end = DateTime::Parse(notedEnd);
  // Without a noted end the wait starts only now, so this call never ends it.
  if (!end) {
    notedEnd = TimeAfter(length);
    return;
  }
  if (!IsOver(*end, length)) return;
  if (IsFirstMultiplyReward) {
    IsSecondMultiplyReward = true;
  } else {
    IsFirstMultiplyReward = true;
    // The second wait counts from this call, not from the end of the first: if that was 10:00 and
    // this runs at 15:00, a wait of 4 hours ends at 19:00.
    NextSecondMultiplyTime = TimeAfter(SecondWait());
  }
}

int ChestFactor::Factor() const {
  const GameRemoteConfig& config = *GameRemoteConfig::I;
  // Has to be asked first: OnWatched has cleared both flags by then, so the next line would return
  // 2.
  if (IsApplyMultiplyForever) return config.MultiplyRewardWinForever;
  if (!IsFirstMultiplyReward) return USUAL_FACTOR;
  return config.GetMultipleRewardWin(!IsSecondMultiplyReward);
}

void ChestFactor::OnWatched(int factor) {
  if (IsApplyMultiplyForever) return;
  if (factor > USUAL_FACTOR) {
    constexpr int VIDEOS_UNTIL_FOREVER = 3;
    NumWatchAdsMultiply++;
    IsApplyMultiplyForever = NumWatchAdsMultiply >= VIDEOS_UNTIL_FOREVER;
  }
  NextFirstMultiplyTime = IsApplyMultiplyForever ? "" : TimeAfter(FirstWait());
  NextSecondMultiplyTime.clear();
  IsFirstMultiplyReward = false;
  IsSecondMultiplyReward = false;
}
