#include "startup/config/GlobalInfo.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "startup/config/GameConfig.h"
#include "startup/records/GameData.h"
#include "startup/records/PuzzleData.h"

FIELDS_OF(GlobalInfo)

std::string GlobalInfo::GetAmountText(ePrimitiveRewardAddType addType, int amount) {
  switch (addType) {
    case ePrimitiveRewardAddType::Item:
    case ePrimitiveRewardAddType::CollectionPack: return Text::Format("{0:N0}", amount);
    case ePrimitiveRewardAddType::Time: break;
    default: Log::Error("TODO: " + NameOf(addType)); return "";
  }
  std::string text;
  auto add = [&](int count, const std::string& word) {
    if (count > 0) text += std::to_string(count) + word;
  };
  add(amount / 86400, GetDayLocalizeWord());
  add(amount % 86400 / 3600, GetHourLocalizeWord());
  add(amount % 3600 / 60, GetMinuteLocalizeWord());
  add(amount % 60, GetSecondLocalizeWord());
  return text;
}

bool GlobalInfo::CheckUnlockBooster(BoosterType boosterType) {
  return GameData::I->MaxLevelPlayed() >= PuzzleData::I->GetBoosterUnlockLevel(boosterType);
}

bool GlobalInfo::CheckCanConvertBoosterToCoin(BoosterType boosterType, ePrimitiveRewardAddType addType, int amount, int& coin) {
  coin = 0;
  if (boosterType == BoosterType::None || CheckUnlockBooster(boosterType)) return false;
  coin = ConfigConvertBoosterToCoin::ConvertBoosterToCoin(boosterType, addType, amount,
                                                          GameConfig::I->configConvertBoosterToCoin->records);
  return true;
}

int GlobalInfo::GetRandomAvatarId(bool includeEpic) {
  return Random::Game().Range(0, includeEpic ? DefaultMaxAvatarIDEpic : DefaultMaxAvatarID);
}
