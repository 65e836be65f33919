// ServerAccount.h: in whose name requests are sent, and with which token. This code lies below the accounts, so AuthenManager
// hands in the functions that answer (see framework/core/HandIn.h).
#pragma once
#include <string>

namespace ServerAccount {
inline std::string (*UserId)() = nullptr;
inline std::string (*Token)() = nullptr;         // that the login has brought; "" while the player is not logged in
inline std::string (*TokenInLogin)() = nullptr;  // the guest's, while the account logs in
// The hash of the account's copy that this device knows. `writesCopy`: for a request that uploads a new copy.
inline std::string (*DataHash)(bool writesCopy) = nullptr;
inline bool (*IsBetaTester)() = nullptr;
inline void (*LogInAnew)() = nullptr;  // The servers have refused the token.
}  // namespace ServerAccount
