// ServerAccount.h: who asks the servers, and with which key. AuthenManager, who knows it, sets these functions; until then nobody
// is logged in.
#pragma once
#include <string>

namespace ServerAccount {
inline std::string (*UserId)() = [] { return std::string(); };
inline std::string (*Key)() = [] { return std::string(); };       // "" while the player is not logged in
inline std::string (*NextGuestKey)() = [] { return std::string(); };  // of the account that takes his place
inline std::string (*DataHash)() = [] { return std::string(); };  // of the data last agreed on with the server
inline bool (*IsBetaTester)() = [] { return false; };
inline void (*RenewKey)() = [] {};                                // the servers have refused it
}  // namespace ServerAccount
