// ConfigConvertBoosterToCoin.cpp: works out the coins for a booster.
#include "config/rewards/ConfigConvertBoosterToCoin.h"

#include "engine/routines/Routine.h"
#include "player/GameDataSave.h"

FIELDS_OF(ConfigConvertBoosterToCoinRecord, boosterType, addType, converCoin)
FIELDS_OF(ConfigConvertBoosterToCoin, records)

int ConfigConvertBoosterToCoin::ConvertBoosterToCoin(BoosterType boosterType, ePrimitiveRewardAddType addType, int amount,
                                                     const std::vector<ConfigConvertBoosterToCoinRecord>& listConfig) {
  // Both the booster and the addType must match, so one booster can have a price for a piece and
  // another for a minute. The first match counts.
  for (const ConfigConvertBoosterToCoinRecord& record : listConfig) {
    if (record.boosterType != boosterType || record.addType != addType) continue;
    const bool isTime = addType != ePrimitiveRewardAddType::Item;
    // Seconds become whole minutes: 90 give 2, 150 give 2 as well, and 30 or fewer give 0 and so
    // no coins.
    const int minutes = int(std::nearbyint(float(amount) / 60));  // A half is rounded to the even number.
    // The product is taken in 64 bits, so it can't overflow before Saturated limits it.
    return Saturated(int64_t(record.converCoin) * (isTime ? minutes : amount));
  }
  return 0;
}
