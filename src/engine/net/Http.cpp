// What the game calls, on the main thread. The network (HttpNetwork.h) or a fake of tests (HttpFake.h) answers.
#include "engine/net/Http.h"

#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/net/HttpFake.h"
#include "engine/net/HttpNetwork.h"

namespace {
std::atomic<bool> isOffline = false;

// Why this request can't be sent; empty if it can.
std::string Hindrance(const HttpRequest& request) {
  if (isOffline) return "there is no network";
  const bool isWebAddress = Text::StartsWith(request.address, "https://", true) ||
                            Text::StartsWith(request.address, "http://", true);
  return isWebAddress ? "" : "this is not a web address";
}

// ---- Requests that want to hear of their progress, and what they were told last

struct FollowedWork {
  std::shared_ptr<HttpWork> work;
  float toldProgress = -1;
};
std::vector<FollowedWork> followedWorks;

void TellProgress() {
  for (size_t i = 0; i < followedWorks.size(); i++) {
    const std::shared_ptr<HttpWork> work = followedWorks[i].work;  // a callback may send new requests, which moves the list
    const float progress = work->progress;
    if (work->isAnswered || work->isStopped || progress == followedWorks[i].toldProgress) continue;
    followedWorks[i].toldProgress = progress;
    work->onProgress(progress);
  }
  std::erase_if(followedWorks, [](const FollowedWork& each) { return each.work->isAnswered; });
}
Engine::Step tellProgress(ePhase::Input, &TellProgress);
}  // namespace

// ---- Requests

HttpCall Http::Send(const HttpRequest& request, const Action<const HttpReply&>& done, const Action<float>& progress) {
  auto work = std::make_shared<HttpWork>();
  work->request = request;
  work->onDone = done;
  work->onProgress = progress;
  if (progress) followedWorks.push_back({work});
  const std::string hindrance = Hindrance(request);
  if (!hindrance.empty()) HttpWork::Answer(work, FailureWith(hindrance));
  else if (HttpFake::IsSet()) HttpFake::Answer(work);
  else HttpNetwork::Send(work);
  return HttpWork::MakeCall(work);
}

HttpReply Http::Get(const std::string& address, const Map<std::string, std::string>& headers, float timeout) {
  auto work = std::make_shared<HttpWork>();
  work->request.address = address;
  work->request.headers = headers;
  work->request.timeout = timeout;
  const std::string hindrance = Hindrance(work->request);
  if (!hindrance.empty()) return FailureWith(hindrance);
  return HttpFake::IsSet() ? HttpFake::Ask(work->request) : HttpNetwork::SendAndWait(work);
}

bool HttpCall::Running() const { return work && !work->isAnswered; }
float HttpCall::Progress() const { return work ? float(work->progress) : 0; }
void HttpCall::Stop() {
  if (!Running() || work->isStopped) return;
  work->isStopped = true;
  HttpWork::Answer(work, {});
  HttpNetwork::NoticeStop();
}

// ---- In place of the network

void Http::SetOffline(bool offline) { isOffline = offline; }
bool Http::Offline() { return isOffline; }
void Http::SetFake(std::function<HttpReply(const HttpRequest&)> fake) { HttpFake::Set(std::move(fake)); }
bool Http::Faked() { return HttpFake::IsSet(); }
