// PaidToday.h: how much the player has paid today, in the unit of EvaluateUserManager::TotalIAPValue. When the day ends,
// GameData notes the sum in its record, beside the time that the player has played (PlayTime.h).
#pragma once

namespace PaidToday {
void Add(float value);
float EndDay();  // Returns the sum, and starts again from 0.
}  // namespace PaidToday
