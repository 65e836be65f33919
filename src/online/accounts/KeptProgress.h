// KeptProgress.h: when a player signs out, this device keeps the progress in a file for the account. The administrator of the
// server may bring back an older copy of its data. If the player then signs in here again, this progress takes the place of the
// older one.
#pragma once
#include <optional>
#include <string>

struct ProfileFullInfos;

namespace KeptProgress {
void Keep(const std::string& account, const ProfileFullInfos& progress);
// What was kept for the account, if the server's copy is an older version of it; otherwise none.
std::optional<ProfileFullInfos> NewerThan(const ProfileFullInfos& copy, const std::string& account);
void Delete(const std::string& account);
}  // namespace KeptProgress
