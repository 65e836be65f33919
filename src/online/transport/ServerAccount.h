// ServerAccount.h: who asks the servers, and with which key. AuthenManager, who knows it, has handed in these functions.
#pragma once
#include <string>

namespace ServerAccount {
inline std::string (*UserId)() = nullptr;
inline std::string (*Key)() = nullptr;           // "" while the player is not logged in
inline std::string (*NextGuestKey)() = nullptr;  // of the account that takes his place
// Of the copy of his progress that the server has; while another one takes its place, only who writes that tells it.
inline std::string (*DataHash)(bool writesCopy) = nullptr;
inline bool (*IsBetaTester)() = nullptr;
inline void (*RenewKey)() = nullptr;  // the servers have refused it
}  // namespace ServerAccount
