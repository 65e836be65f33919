#include "engine/net/HttpFake.h"

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/files/Files.h"

namespace {
std::function<HttpReply(const HttpRequest&)> fake;

// A request whose reply comes later.
struct HeldWork {
  std::shared_ptr<HttpWork> work;
  std::function<std::optional<HttpReply>()> later;
  double triedAt = Clock::RealTime();
  int failedTries = 0;
};
std::vector<HeldWork> heldWorks;

// Does with a reply what the network would do: a long one fails, and the bytes may go into a file.
void AnswerWith(const std::shared_ptr<HttpWork>& work, HttpReply reply) {
  if (reply.body.size() > work->request.largest) reply = FailureWith("too large");
  const bool isDownload = reply.HasContent() && !work->request.file.empty();
  if (!isDownload) return HttpWork::Answer(work, std::move(reply));
  const auto download = std::make_shared<Download>(work->request.file);
  std::string bytes = std::move(reply.body);
  reply.body.clear();
  Files::WriteLater(download->Path(), std::move(bytes), [=](bool) { HttpWork::Answer(work, reply, download); });
}

// The reply if it is there now. After a timeout the fake is asked again, as often as the request wants to be tried.
std::optional<HttpReply> AskAgain(HeldWork& held) {
  const HttpRequest& request = held.work->request;
  if (Http::Offline()) return HttpReply();
  if (std::optional<HttpReply> reply = held.later()) return reply;
  const bool isTimedOut = request.timeout > 0 && Clock::RealTime() - held.triedAt >= request.timeout;
  if (!isTimedOut) return std::nullopt;
  const bool mayTryAgain = held.failedTries < request.retries && fake;
  held.failedTries++;
  held.triedAt = Clock::RealTime();
  return mayTryAgain ? fake(request) : FailureWith("no answer in time");
}

void AskHeldWorks() {
  std::vector<HeldWork> asked;
  asked.swap(heldWorks);  // A fake may send requests itself.
  for (HeldWork& held : asked) {
    if (held.work->isStopped || held.work->isAnswered) continue;
    std::optional<HttpReply> reply = AskAgain(held);
    if (reply && !reply->later) {
      AnswerWith(held.work, std::move(*reply));
      continue;
    }
    if (reply) held.later = std::move(reply->later);
    heldWorks.push_back(std::move(held));
  }
}
Engine::Step askHeldWorks(ePhase::Input, &AskHeldWorks);
}  // namespace

void HttpFake::Set(std::function<HttpReply(const HttpRequest&)> newFake) {
  fake = std::move(newFake);
  const std::vector<HeldWork> unanswered = std::move(heldWorks);
  heldWorks.clear();
  for (const HeldWork& held : unanswered) HttpWork::Answer(held.work, {});
}

bool HttpFake::IsSet() { return bool(fake); }
HttpReply HttpFake::Ask(const HttpRequest& request) { return fake(request); }

void HttpFake::Answer(const std::shared_ptr<HttpWork>& work) {
  HttpReply reply = fake(work->request);
  if (reply.later) heldWorks.push_back({work, std::move(reply.later)});
  else AnswerWith(work, std::move(reply));
}
