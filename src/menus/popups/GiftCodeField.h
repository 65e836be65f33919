// GiftCodeField.h: the text field in which the player enters a gift code.
#pragma once
#include "engine/routines/Routine.h"

class InputField;

namespace GiftCodeField {
void Paste(InputField* field);
// Asks the server for the gift. A message says what has come of it, unless the gift itself is shown.
Task<> Redeem(Ref<InputField> field);
}  // namespace GiftCodeField
