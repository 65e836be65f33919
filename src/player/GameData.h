// GameData.h: the player's main record: coins, boosters, progress, days, guns.
//
//   GameData::I->CoinEarn(50, eTLocationType::progression, eTEarnLocation::level_coin);
//   GameData::OnCoinChanged.Add(this, &CoinBar::OnCoinChanged);
//
// GameData loads and saves the record, and begins new days. All else comes from the classes below. Each of them looks after its
// own part of the record, and explains its functions in a header of its own.
#pragma once
#include "framework/core/Singleton.h"
#include "player/GameDataSave.h"

// The record is a base, so that it is there before the parts that refer to it.
struct HoldsGameData {
  GameDataSave Data;  // Change it only through the functions of GameData, which mark it for the next save.
};

class GameData : public ManualSingletonMono<GameData>,
                 public ISaveData,
                 public HoldsGameData,
                 public PlayerCoins,         // coins and stars
                 public PlayerBoosters,      // boosters and powers
                 public PlayerLevels,        // the highest level and the current one
                 public PlayerChests,        // the level chest and the star chest
                 public PlayerDays,          // days, sessions and habits
                 public DailyBonusCalendar,  // the daily bonus
                 public PlayerLuckySpin,     // when a lucky spin is free
                 public PlayerPurchases,     // what was bought
                 public PlayerAds,           // watched videos, and the time without interstitials
                 public PlayerPrompts,       // questions and notices that are shown once
                 public PlayerGuns,          // guns, their fragments, and the look of the balls
                 public OldProfile,          // name and picture before GameDataProfile existed
                 public TeamNews {           // gifts and messages in the team that wait to be seen
  FIELDS(GameData)
  static constexpr int SAVE_GAME_VERSION = 4;
  GameData();

  static inline bool IsAllDataLoaded = false;     // All records of the save file have been read.
  static inline constinit Event<> OnSaveUpdated;  // The record is new, or was written by an older game; now it is up to date.
  int currentSaveVersion() const { return Data.currentSaveVersion; }

  // Layouts and test scripts ask for these by their names. So they stand here, and not in the parts.
  int Coin() const { return Data.Coin; }
  int GetStar() const { return Data.Star; }
  int Gem() const { return Data.Gem; }
  int MaxLevelPlayed() const { return Data.MaxLevelPlayed; }
  int DayPlayed() const { return Data.DayPlayed; }  // days on which the player has played, before the present one
  int UserSession() const { return Data.UserSession; }
  int GunIndex() const { return Data.gunIndex; }
  int BallGroupIndex() const { return Data.ballGroupIndex; }
  int FreeGunChestOpenCount() const { return Data.FreeGunChestOpenCount; }
  int VipGunChestOpenCount() const { return Data.VipGunChestOpenCount; }
  int GetBoosterAmount(BoosterType type) const { return PlayerBoosters::GetBoosterAmount(type); }
  bool IsLevelChestAvailable() const { return PlayerChests::IsLevelChestAvailable(); }
  bool IsStarChestAvailable() const { return PlayerChests::IsStarChestAvailable(); }

  void CheckDay();          // Begins a new day if the last one is over.
  void ValidateStarSave();  // Adapts the balance of stars to the levels that LevelUnlockData holds.

  void Start() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override { IsAllDataLoaded = true; }
  void RegisterSaveData() override;

 private:
  void RestoreProgressOfLostRecord();
  void BeginSession();
  void FitToConfiguration();
  void CheckUpdateGift();
};
