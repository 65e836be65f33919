// GiftCodeHandler.h: redeems a gift code that the player has typed. The server sends the gift by mail, which is opened at
// once.
#pragma once
#include "engine/routines/Routine.h"

class ServerWait;

namespace GiftCodeHandler {
enum class eResult { Accepted, Refused, NoAnswer };
// `wait`: if the player leaves it before the server answers, the gift stays in the mailbox.
Task<eResult> PostApplyGiftCode(std::string code, const ServerWait* wait = nullptr);
}  // namespace GiftCodeHandler
