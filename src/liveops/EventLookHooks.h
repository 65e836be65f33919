// EventLookHooks.h: what few events have: a look of their own, avatars that can be won only in them, and a part in the
// player's profile on the server. All managers are derived from this class, by way of BaseDynamicEvent.
#pragma once
#include <string>

#include "config/LiveOpsEnums.h"

enum class ePrimitiveRewardType : int;
struct ProfileFullInfo;

class EventLookHooks {
 public:
  // The theme that the event's settings name. None if the event looks like the rest of the game.
  virtual const std::string* OwnTheme() const { return nullptr; }
  // Avatars and frames of the season: does the event have any, can this one be won in it, and has the player won it?
  virtual bool HasSeasonLooks() const { return false; }
  virtual bool OffersLook(ePrimitiveRewardType type, int id) const { return false; }
  virtual bool HasGivenLook(ePrimitiveRewardType type, int id) const { return false; }

  // The part of the event that the server keeps in the player's profile.
  virtual void WriteProfile(ProfileFullInfo& profile) const {}
  virtual void ReadProfile(const ProfileFullInfo& profile) {}

 protected:
  ~EventLookHooks() = default;
};
