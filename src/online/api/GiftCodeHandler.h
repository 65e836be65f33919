// GiftCodeHandler.h: redeems a gift code that the player has typed. The server sends the gift by mail, which is opened at once.
#pragma once
#include "engine/routines/Routine.h"

class InputField;
class ServerWait;

namespace GiftCodeHandler {
// HadBefore: The player has used the code before, and has had its gift.
enum class eResult { Accepted, HadBefore, Refused, NoAnswer };
// `wait`: if the player leaves it before the server answers, the gift stays in the mailbox. It must live until this task ends.
Task<eResult> PostApplyGiftCode(std::string code, const ServerWait* wait = nullptr);

// ---- The text field in which the player enters a code
void Paste(InputField* field);
// Asks the server for the gift. A message says what has come of it, unless the gift itself is shown.
Task<> Redeem(Ref<InputField> field);
}  // namespace GiftCodeHandler
