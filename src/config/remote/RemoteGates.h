// RemoteGates.h: from which level on each feature and event is open, and at which level it closes again. The server may send
// other levels than those below.
//
//   if (GameData::I->MaxLevelPlayed() >= RemoteGates::Now().Unlock_Level_Teams - 1) …
#pragma once
#include "config/LiveOpsEnums.h"
#include "engine/core/Map.h"

// Levels count from 1 here, as players see them. `Unlock_…` opens a feature, `End_…` closes it again. The server's setting
// for a field has the same name, with a few exceptions that stand in EventRemoteConfigManager.cpp.
struct RemoteGates {
  int Unlock_Level_TeamChest = 71;
  int Unlock_Level_Pinata = 76;
  int Unlock_Level_ThunderBolt = 46, Unlock_Level_ColorBrush = 56, Unlock_Level_Rocket = 61;  // not from the server
  Map<eDynamicEventType, int> EventLevelUnlockDict;  // by event. One that is missing is open from the start.
  int Unlock_Level_FreeCoins = 0, Unlock_Level_SaveProgress = 0, End_Level_SaveProgress = 21;
  int Unlock_Level_StartWeekendPack = 0, Unlock_Level_Welcome_Back = 0, Unlock_Level_RemoveAds_Icon = 0;
  int End_Level_RemoveAds = 36, Unlock_Remove_Ads_Offer = 40, Unlock_Level_Fireball = 11;
  int Unlock_Level_Festival_Pack = 13, Unlock_Level_DailyBonus = 11, Unlock_Level_PiggyBank = 13;
  int Unlock_Level_PickOne = 16, Unlock_Level_On_Sale = 16, Unlock_Level_LuckySpin = 18, Unlock_Level_Team_Gift = 21;
  int Unlock_Level_Teams = 21, Unlock_Level_Turret_Collection = 11, Unlock_Level_Collection = 24;
  int Unlock_Level_Shop = 21, Unlock_Level_Ranking = 1, Unlock_Level_Quest = 29, Unlock_Level_Challenge = 29;
  int Unlock_Level_FirstTry = 31, Unlock_Level_EndlessSale = 33, Unlock_Level_Endless_Sale_2 = 33;
  int Unlock_Level_Promotion = 33, Unlock_Level_MissionPass = 36, Unlock_Level_Daily_Ads_Bonus = 39;
  int Unlock_Level_Super_Sale = 39, Unlock_Level_EventRecharge = 41, Unlock_Level_Event_Weekly_Contest = 41;
  int Unlock_Level_DiscountPack = 45, Unlock_Level_TopRace = 51, Unlock_Level_Event_Collect_Items = 51;
  int Unlock_Level_SpaceQuest = 55, Unlock_Level_UserLeague = 60, Unlock_Level_Streak = 60;
  int Unlock_Level_InstantShowdown = 65, Unlock_Level_Chest_Chase = 80;
  bool Cheat_Coin_PiggyBank = false;
  int Cheat_Welcome_Back = 5;
  bool Cheat_Maxed_Out = false, Cheat_ShowPack = true;
  int Unlock_OfferDontGiveUp = 0, Unlock_HardLevel = 0, Unlock_GameTheme = 0, Unlock_Level_StarChest = 8;
  int Unlock_Level_LevelChest = 0, End_StarChest = 1000, End_LevelChest = 1000, Unlock_Level_Ball_Collection = 18;
  int Unlock_Level_TeamChestLeague = 100, Unlock_Level_ArcheryArena = 51, Unlock_Level_WinStreak = 30;
  int Unlock_Level_ProgressPack = 90, Unlock_Level_OfferTravelDeal = 55, Unlock_Notify_TopRacer = 10;
  int Unlock_Notify_Event_ArcheryArena = 17, Unlock_Notify_SpaceQuest = 24, Unlock_Notify_Event_WinStreak = 24;
  int Unlock_Notify_Event_MissionPass = 28, Unlock_Notify_InstantShowdown = 37;

  static inline const RemoteGates& (*Now)() = nullptr;  // EventRemoteConfigManager sets this.
};
