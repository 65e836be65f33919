// UpdateGift.h: the server sends the player a gift after an update that has raised GameData::SAVE_GAME_VERSION, the form of the
// saved record. Other updates bring none. The gift arrives in the mailbox, and when the home greets, a popup leads there.
#pragma once

namespace UpdateGift {
// Asks for the gift, if the player is owed one that hasn't arrived yet.
void Fetch();
// The gift has arrived, and the player hasn't been told. Until the mailbox has opened, it waits there.
bool CanBeTaken();
void SetTold();
}  // namespace UpdateGift
