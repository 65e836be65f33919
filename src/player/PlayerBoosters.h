// PlayerBoosters.h: how many boosters and powers the player has. It is a part of GameData:
//
//   GameData::I->AddBooster(BoosterType::Hammer, 1, eTLocationType::shop, eTEarnLocation::shop);
//
// config/BoosterType.h tells boosters and powers apart.
#pragma once
#include "engine/core/Event.h"
#include "engine/types/Fields.h"
#include "player/RecordPart.h"
#include "services/analytics/TrackSourceInfo.h"

enum class BoosterType : int;
NAMES(BoosterType)
enum class eTEarnLocation : int;
enum class eTLocationType : int;

struct BoosterDataSave {
  FIELDS(BoosterDataSave)
  BoosterType Type{-1};  // none
  int Amount = 0;
  bool isUnlocked = false;  // The player has got the gift of GiveUnlockGift.
};

struct RandomBoosterSave {
  FIELDS(RandomBoosterSave)
  BoosterType boosterType{-1};  // none
  int amount = 0;
  bool isAdded = false;  // The player has got the gift of GiveUnlockGift.
};

// Each configured booster has one entry, in the list of its kind.
struct BoosterRecord {
  std::vector<BoosterDataSave> Boosters;          // boosters
  std::vector<RandomBoosterSave> randomBoosters;  // powers
  bool IsFirstUseBombBooster = false, IsFirstUseLaserBooster = false;
};

class PlayerBoosters : RecordPart {
 public:
  PlayerBoosters(BoosterRecord& record, ISaveData& whole) : RecordPart(whole), record(record) {}

  static inline constinit Event<BoosterType> OnBoosterChanged;  // An amount has changed, of this type.
  static inline constinit Event<> EventOnBoosterChanged;        // The same, for listeners to which the type doesn't matter.
  static inline constinit Event<bool, BoosterType> EventOnUsingBooster;  // true: used in a level. false: given back unused

  int GetBoosterAmount(BoosterType type) const;  // only of boosters; it is 0 for powers, which GetRandomBoosterSave knows
  // The entry of a booster, and that of a power. A missing entry is added; the wrong kind gives none.
  BoosterDataSave* GetBoosterDataSave(BoosterType type);
  RandomBoosterSave* GetRandomBoosterSave(BoosterType type);
  // The unlocked booster that the player has fewest of.
  const BoosterDataSave* GetMinBoosterDataUnlocked() const;

  // These change nothing if the type has no entry.
  void AddBooster(BoosterType type, int amount, eTLocationType locationType, eTEarnLocation reason);
  void AddBooster(BoosterType type, int amount, const TrackSourceInfo& trackSourceInfo);
  void MinusBooster(BoosterType type, int amount, const std::string& reason);
  void SetBoosterAmount(BoosterType type, int amount, const TrackSourceInfo& trackSourceInfo);
  void SetBoosterAmount(BoosterType type, int amount, eTLocationType locationType, eTEarnLocation reason);
  void PlusBooster(BoosterType type, int value);  // without a word to statistics

  // Gives the player the first few of a booster or power that the highest level has unlocked. A second call gives nothing.
  void GiveUnlockGift(BoosterType type);
  // Adapts the two lists to the configuration, which may have other boosters than yesterday.
  void RepairBoosters();

 private:
  int* FindAmount(BoosterType type);                     // of a booster or power; null if it has no entry
  bool ChangeBooster(BoosterType type, int64_t change);  // false if it has no entry
  BoosterRecord& record;
};
