// GiftCodeHandler.h: redeems a code that the player has typed. What it gives comes by mail.
#pragma once
#include "engine/core/Routine.h"

class ServerWait;

namespace GiftCodeHandler {
enum class eResult { Accepted, Refused, NoAnswer };
// Who has left the wait meanwhile finds the gift in his mailbox.
Task<eResult> PostApplyGiftCode(std::string code, const ServerWait* wait = nullptr);
}  // namespace GiftCodeHandler
