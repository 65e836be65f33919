// GiftCommands.h: with these commands testers open the popups that give players something: the daily bonus, and bonuses for a video, for
// a purchase and for players who come back.
#pragma once
#include "tools/cheats/CheatCommands.h"

class GiftCommands : public CheatCommands {
  FIELDS(GiftCommands)
  void OnWelcomeBack();
  void OnPurchaseBonus();
  void OnDailyBonusChange();  // Shows the cards to pick from, even if the player has picked one today.
  void OnAddDailyBonus();  // Shows the next day of the daily bonus.
  void OnActiveEventDailyBonus();  // The bonus by video goes on by some days,
  void OnEventDailyBonusAddIndex();  // or opens one more reward.
};
