// MutedPlayers.h: whose messages the player doesn't want to see. The chat's record keeps them, and follows the player to
// other devices with the account's copy. Until the copy has them, the device also remembers them by itself: the copy may
// take the place of that record.
//
// Other code asks OnlineManager: BlockUser, UnblockUser, IsBlockUser.
#pragma once
#include <string>

struct ProfileFullInfo;

class MutedPlayers {
 public:
  static bool IsMuted(const std::string& userId);
  static void Mute(const std::string& userId);
  static void Unmute(const std::string& userId);

  static void OnCopied(const ProfileFullInfo& copy);  // The account has this copy now.
  static void OnRecordLoaded();  // It may be that of another device: mutes those whom only this device remembers.
  static bool AreIn(const ProfileFullInfo& copy);  // The copy mutes the same players.
  // The next player on this device needn't mute the same players as the account's. Those wait in the account's copy.
  static void OnSignedOut();
  static void OnSignedIn(const ProfileFullInfo& copy);
  static void ForgetDevice();    // Another account goes on with this device. It needn't mute the same players.
};
