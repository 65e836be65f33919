// LevelTrackingInfo.h: what statistics hear about one play of a level.
#pragma once
#include "config/BoosterType.h"
#include "config/LevelKinds.h"
#include "player/levels/PuzzleState.h"

struct LevelTrackingInfo {
  FIELDS(LevelTrackingInfo)
  static LevelTrackingInfo Current;  // the present or last play of a normal level or challenge. LevelAnalytics fills it.
  PuzzleState::ePlayingMode mode = PuzzleState::ePlayingMode::Normal;
  int stage = 0;  // the number of the level
  int star = 0, move_used = 0;
  TargetType level_mode = TargetType::ClearAll;
  std::string target_type, target_left;
  std::string gunName, ballName;
  int move_buy_ingame_num = 0, move_buy_outofmove_num = 0;
  int move_left = 0;  // shots that are left; -1: their number isn't limited
  int play_attempts = 0;
  bool is_retry = false;
  float play_time = 0;  // seconds
  int coin_before = 0, row_left = 0, bubble_left = 0;
  bool isBonus = false;
  eLoseReason reason = eLoseReason::None;
  int fail_shot = 0;  // shots that hit no ball of their color

  // Boosters in the order of their use, and the shots that were left at each use.
  struct Used {
    FIELDS(Used)
    std::vector<std::string> types;
    std::vector<int> rowLeft, moveLeft;
    std::vector<int> counts;  // how often each booster was used. BoosterInfo::place is the index.
  };
  Used boosterUsed, boosterCharged;  // Charged boosters came free of charge while the player shot.
  void UseBooster(BoosterType type) { Add(boosterUsed, type); }
  void OnFreeBooster(BoosterType type) { Add(boosterCharged, type); }

 private:
  void Add(Used& used, BoosterType type);
};
