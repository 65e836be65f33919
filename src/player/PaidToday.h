// PaidToday.h: what he has paid today, as EvaluateUserManager::TotalIAPValue counts it. The end of each day notes it in GameData's
// record, beside how long he has played (PlayTime.h).
#pragma once

namespace PaidToday {
void Add(float value);
float EndDay();
}  // namespace PaidToday
