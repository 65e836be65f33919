// PlayerLuckySpin.cpp: frees a lucky spin each day, and notes when it was used.
#include "player/PlayerLuckySpin.h"

#include "config/remote/RemoteGates.h"
#include "services/server/TimeOnline.h"

// The remote value counts levels from 1, MaxLevelPlayed from 0: a value of 5 is met at
// MaxLevelPlayed 4.
bool PlayerLuckySpin::IsUnlockCasino() const { return levels.MaxLevelPlayed >= RemoteGates::Now().Unlock_Level_LuckySpin - 1; }

bool PlayerLuckySpin::CanUseCasino() const { return nextCasinoTime <= TimeOnline::DateUtcNow(); }

void PlayerLuckySpin::UseFreeCasino(int cooldownTime) {
  // Used at 15:00 UTC with a cooldown of 3600, the next time is 01:00 UTC of the following day.
  FreeCasinoFrom(TimeOnline::DateUtcNow().Date().AddDays(1).AddSeconds(cooldownTime));
  record.RotateLuckySpinCount++;
  MarkForSave();
  OnUseCasino();
}

bool PlayerLuckySpin::TakeTripleSpin() {
  // Read before it is cleared, so the first call gets true and later ones false until
  // BeginCasinoDay.
  const bool isAvailable = record.CanClaimX3LuckySpin;
  Change(record.CanClaimX3LuckySpin, false);
  return isAvailable;
}

void PlayerLuckySpin::ReadNextCasinoTime() {
  const std::optional<DateTime> saved = DateTime::Parse(record.NextCasinoTime);
  // If the saved text can't be parsed, a spin is free at once.
  if (saved) nextCasinoTime = *saved;
  else FreeCasinoFrom({});
}

void PlayerLuckySpin::BeginCasinoDay() {
  FreeCasinoFrom({});  // This time has always passed.
  record.CanClaimX3LuckySpin = true;
  record.RotateLuckySpinCount = 0;
}

void PlayerLuckySpin::FreeCasinoFrom(DateTime utc) {
  nextCasinoTime = utc;
  record.NextCasinoTime = utc.Format();
}
