// ChallengeDay.h: the five levels of a day of the daily challenge, and how far the player has got with them.
#pragma once
#include "config/GlobalLooks.h"
#include "engine/core/DateTime.h"

ENUM(CHALLENGELEVEL_STATE, LOCK, UNLOCK, CLEAR)

// ComboConfig: the five levels of a day, in their order.
struct ComboConfig {
  FIELDS(ComboConfig)
  std::string packName;
  std::vector<int> levelList;
};

// A part of the challenge's record, which lists these fields.
struct ChallengeDay {
  int64_t saveCurDay = -1;    // The present day, as seconds on the player's clock; -1: none has begun.
  std::vector<int> levelIds;  // Today's levels; empty until they are drawn.
  std::vector<CHALLENGELEVEL_STATE> levelStateList;
  eTitleBannerType titleBannerType = eTitleBannerType::Blue;  // The look of today's map.
  bool isFirstPlay = true;                                    // No levels were drawn yet, on any day.
  bool isClearMapChallenge = false;                           // All five levels are won.
  bool isCanClaimReward = true;                               // The day hasn't brought a bonus yet.
  int counterPlay = 0;                                        // Days on which the player has begun a level.
  bool canCounterPlay = true;                                 // Today isn't among them yet.

  void Begin(DateTime today);
  // Draws one of these sets of levels for today. If they don't have today's set any more, another one takes its place, and
  // the levels that were won stay won. True if a set was drawn.
  [[nodiscard]] bool Draw(const std::vector<ComboConfig>& sets);
  int NextLevel() const;  // The level that has to be won next, from 0; -1 if there is none.
  CHALLENGELEVEL_STATE StateOf(int level) const;
  // Notes the win, and opens the level behind it. True if that was the last one.
  [[nodiscard]] bool Win(int level);
  void CountPlay();
};
