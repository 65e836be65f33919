// ProfileFields.h: fills the player's profile, as the servers read it, from the game, and takes a profile over into the
// game. Both directions of a field stand beside each other, so that none is forgotten.
#pragma once

struct ProfileFullInfo;

namespace ProfileFields {
// Fills the profile with the player's progress as it is now.
void Update(ProfileFullInfo& profile);
// Takes over the fields of the account's copy (`cloud`) that differ from those of this device. The copy must have gone through
// Bound.
void Override(const ProfileFullInfo& cloud, const ProfileFullInfo& device);
// Brings the numbers of a profile into the range that the game can work with. They come from outside.
void Bound(ProfileFullInfo& profile);
}  // namespace ProfileFields
