// TeamRequests.h: what the player does with requests in the team's chat: helps team mates, and takes back an own request.
#pragma once
#include "engine/core/Event.h"
#include "engine/core/Math.h"

namespace TeamRequests {
// For buttons that need the chat. While it has no connection, this tells the player so, and gives true.
[[nodiscard]] bool TellIfNotConnected();
// Helps with the request of this message. The coins that thank the player fly from this place. `onFail`: the server has
// refused the help, or couldn't be asked.
void Help(int msgId, Vec3 coinsFrom, Action<> onFail);
// Takes the player's own request back, and with it the cards that the player gave for it.
void Cancel(int msgId);
}  // namespace TeamRequests
