// GameDataSave.h: the player's main record, as it stands in the save file. It consists of the parts that the classes of GameData
// look after, and of what only loading needs. The game reads and changes it through GameData.h.
#pragma once
#include "player/OldProfile.h"
#include "player/PlayerAds.h"
#include "player/PlayerBoosters.h"
#include "player/PlayerChests.h"
#include "player/PlayerCoins.h"
#include "player/PlayerGuns.h"
#include "player/PlayerLuckySpin.h"
#include "player/PlayerPrompts.h"
#include "player/PlayerPurchases.h"
#include "player/Saturated.h"
#include "player/TeamNews.h"
#include "player/levels/LevelScores.h"
#include "player/times/DailyBonusCalendar.h"

struct GameDataSave : CoinRecord,
                      BoosterRecord,
                      LevelRecord,
                      ChestRecord,
                      DayRecord,
                      DailyBonusRecord,
                      LuckySpinRecord,
                      PurchaseRecord,
                      AdsRecord,
                      PromptRecord,
                      GunRecord,
                      OldProfileRecord,
                      TeamNewsRecord {
  FIELDS(GameDataSave)
  int SAVE_VERSION = 4;        // the form of the record
  int currentSaveVersion = 0;  // the last form that was loaded here. 0: this is a new player

  // Records of versions up to 3 use these. OldGameData.cpp empties them.
  std::vector<LevelSaveInfo> LevelProgress;
  int Jewelry = 0;
  int FireBooster = 0, BoomBooster = 0, RainbowBooster = 0, LightningBooster = 0;
};
