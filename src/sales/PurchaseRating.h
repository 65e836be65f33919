// PurchaseRating.h: would ask a player who has bought something to rate the game. Today nobody is asked, since
// PlayerPrompts::CanShowRatingAfterIAP always returns false.
#pragma once
#include "engine/routines/Routine.h"

class PurchaseRating {
 public:
  // The seller sets this if it asks for a rating itself, with CheckShowRatePopup.
  static inline bool isDontShowRate = false;
  // Asks for a rating if `isDontShowRate` is set and the player may be asked. `callback` comes in any case, with `isDelay`
  // half a second later.
  static void CheckShowRatePopup(bool isDontShowRate, bool isDelay, Action<> callback);

 protected:
  // Asks when the player has seen all that the purchase brought, unless the seller asks by itself.
  static Routine CRCheckShowRating(bool isSubscription);
};
