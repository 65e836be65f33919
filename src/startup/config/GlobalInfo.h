// GlobalInfo.h: texts, looks and small questions that many screens share.
#pragma once
#include "framework/core/Singleton.h"
#include "startup/config/PrimitiveRewardInfo.h"

class GlobalInfo : public SingletonMono<GlobalInfo> {
  FIELDS(GlobalInfo)
  static constexpr int DefaultMaxAvatarID = 15, DefaultMaxAvatarIDEpic = 25;

  // "1,234", or "1d2h" for seconds.
  static std::string GetAmountText(ePrimitiveRewardAddType addType, int amount);
  static bool CheckUnlockBooster(BoosterType boosterType);
  // Must this booster be paid in coins, since the player can't use it yet? Then also in how many.
  static bool CheckCanConvertBoosterToCoin(BoosterType boosterType, ePrimitiveRewardAddType addType, int amount, int& coin);

  static int GetRandomAvatarId(bool includeEpic);

  static std::string GetDayLocalizeWord() { return "d"; }
  static std::string GetHourLocalizeWord() { return "h"; }
  static std::string GetMinuteLocalizeWord() { return "m"; }
  static std::string GetSecondLocalizeWord() { return "s"; }
};
