/*
 * Finds the first row that fits both the booster and the way it is added, and multiplies its
 * price.
 */
#include "config/ConfigConvertBoosterToCoin.h"

#include "engine/core/Routine.h"
#include "player/GameDataSave.h"

FIELDS_OF(ConfigConvertBoosterToCoinRecord, boosterType, addType, converCoin)
FIELDS_OF(ConfigConvertBoosterToCoin, records)

int ConfigConvertBoosterToCoin::ConvertBoosterToCoin(BoosterType boosterType, ePrimitiveRewardAddType addType, int amount,
                                                     const std::vector<ConfigConvertBoosterToCoinRecord>& listConfig) {
  for (const ConfigConvertBoosterToCoinRecord& record : listConfig) {
    if (record.boosterType != boosterType || record.addType != addType) continue;
    // Whole minutes, halves to the even one.
    if (addType != ePrimitiveRewardAddType::Item) amount = int(std::nearbyint(float(amount) / 60));
    // The product is made in 64 bits, so it can't overflow before Saturated. At 10 coins a minute,
    // 90 seconds count as 2 minutes and give 20.
    return Saturated(int64_t(record.converCoin) * amount);
  }
  return 0;
}
