// PlayerChests.h: the level chest and the star chest, which stand on the home screen. Won levels fill the one, and stars the
// other. When the player has opened a full chest, ChestButtonMain starts the next one by SetNext….
//
// This is a part of GameData.
#pragma once
#include "engine/core/Event.h"
#include "engine/types/Fields.h"
#include "player/PlayerLevels.h"

// A chest that fills from Start to End, and is now at Current.
struct ChestDataSave {
  FIELDS(ChestDataSave)
  int Current = 0, Start = 0, End = 0;
};

struct ChestRecord {
  ChestDataSave LevelChest, StarChest;
  int StarChestEndAccumulation = 0;   // how many star chests were opened
  int levelChestEndAccumulation = 0;  // the level at which the present one is full
};

class PlayerChests : RecordPart {
 public:
  PlayerChests(ChestRecord& record, const LevelRecord& levels, ISaveData& whole)
      : RecordPart(whole), record(record), levels(levels) {}

  static inline constinit Event<bool> OnChestChanged;        // true: the level chest. false: the star chest
  static inline constinit Event<> OnChestReachEndContidion;  // The last chest of its kind has been opened.
  const ChestDataSave& LevelChest() const { return record.LevelChest; }
  const ChestDataSave& StarChest() const { return record.StarChest; }
  // Does the game offer this chest at the player's level?
  bool IsLevelChestAvailable() const;
  bool IsStarChestAvailable() const;

  void AddLevelChestProgress();
  void AddStarChestProgress(int value);
  // Empties the star chest below the level UnlockStarChest of the server's settings. That is usually 0, and then this does
  // nothing. IsStarChestAvailable asks another setting, RemoteGates::Unlock_Level_StarChest.
  void CheckResetStarChestProgess();
  void SetNextLevelChestProgress();
  void SetNextStarChestProgress(bool isFirstInit);
  // For progress that comes from the account's copy on the server.
  void OverrideLevelChestProgress(int currentValue);
  void OverrideStarChestProgress(int currentValue);
  // Starts the chests that the player has never had.
  void StartMissingChests();

 private:
  static int LevelChestStep();
  static int StarChestStep();
  void StartLevelChest(int current, int start, int end);
  void StartStarChest(int current);
  ChestRecord& record;
  const LevelRecord& levels;
};
