// LevelTrackingInfo.h: what analytics hear of one played level.
#pragma once
#include "config/BoosterType.h"
#include "config/LevelKinds.h"
#include "player/PuzzleState.h"

struct LevelTrackingInfo {
  FIELDS(LevelTrackingInfo)
  static LevelTrackingInfo Current;  // of the last normal level or challenge; LevelAnalytics keeps it
  PuzzleState::ePlayingMode mode = PuzzleState::ePlayingMode::Normal;
  int stage = 0;  // number of the level
  int star = 0, move_used = 0;
  TargetType level_mode = TargetType::ClearAll;
  std::string target_type, target_left;
  std::string gunName, ballName;
  int move_buy_ingame_num = 0, move_buy_outofmove_num = 0;
  int move_left = 0;  // -1 without a limit
  int play_attempts = 0;
  bool is_retry = false;
  float play_time = 0;  // seconds
  int coin_before = 0, row_left = 0, bubble_left = 0;
  bool isBonus = false;
  eLoseReason reason = eLoseReason::None;
  int fail_shot = 0;  // shots that hit nothing of their colour

  // Boosters that were used, and charged ones that were free: in turn, with what was left then.
  struct Used {
    FIELDS(Used)
    std::vector<std::string> types;
    std::vector<int> rowLeft, moveLeft;
    std::vector<int> counts;  // by BoosterInfo::place
  };
  Used boosterUsed, boosterCharged;
  void UseBooster(BoosterType type) { Add(boosterUsed, type); }
  void OnFreeBooster(BoosterType type) { Add(boosterCharged, type); }

 private:
  void Add(Used& used, BoosterType type);
};
