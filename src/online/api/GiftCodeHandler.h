// GiftCodeHandler.h: redeems a code that the player has typed. What it gives comes by mail.
#pragma once
#include "engine/core/Routine.h"

namespace GiftCodeHandler {
enum class eResult { Accepted, Refused, NoAnswer };
Task<eResult> PostApplyGiftCode(std::string code);
}  // namespace GiftCodeHandler
