// HttpFake.h: answers requests in place of the network, for tests. Http::SetFake tells how.
#pragma once
#include "engine/net/HttpWork.h"

namespace HttpFake {
// Requests that the previous fake has not answered yet become failures. An empty function ends the fake.
void Set(std::function<HttpReply(const HttpRequest&)> fake);
bool IsSet();
// What the fake says at once. Its `later` may still be open.
HttpReply Ask(const HttpRequest& request);
void Answer(const std::shared_ptr<HttpWork>& work);
}  // namespace HttpFake
