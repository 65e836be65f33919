// UpdateGift.h: after an update of the game the server sends the player a gift. It arrives in the mailbox, and when the home greets,
// a popup leads there.
#pragma once

namespace UpdateGift {
// Asks for the gift, if the player is owed one that hasn't arrived yet.
void Fetch();
// The gift has arrived, and the player hasn't been told. Until the mailbox has opened, it waits there.
bool CanBeTaken();
void SetTold();
}  // namespace UpdateGift
