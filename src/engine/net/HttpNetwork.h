// HttpNetwork.h: sends requests through the network, on a thread of its own. Http.cpp hands them over.
#pragma once
#include "engine/net/HttpWork.h"

namespace HttpNetwork {
// HttpWork::Answer is called with the reply. At the end of the program, what the game has just sent still leaves the device.
void Send(std::shared_ptr<HttpWork> work);
// Lets the thread notice at once that a request was stopped.
void NoticeStop();
// Sends on this very thread, and waits for the reply.
HttpReply SendAndWait(const std::shared_ptr<HttpWork>& work);
}  // namespace HttpNetwork
