// Requests run on a thread of their own (HttpTransfer.h). The main thread hands them over, and gets the answers by MainThread::Post.
#include "engine/net/Http.h"

#include <mutex>
#include <thread>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/MainThread.h"
#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/net/HttpTransfer.h"

namespace {
using SteadyClock = std::chrono::steady_clock;

std::atomic<bool> isOffline = false;
int portHere = 0;
std::function<HttpReply(const HttpRequest&)> fake;

// ---- Answers, on the main thread

// Gives the request its one answer, in the next frame. Later answers to it are dropped. If the reply's bytes went into a file,
// `download` is where that is until the answer is accepted.
void Answer(const std::shared_ptr<HttpWork>& work, HttpReply reply, const std::string& download = "") {
  MainThread::Post([work, reply = std::move(reply), download]() mutable {
    if (work->isStopped) {
      reply = {};
      reply.end = eHttpEnd::Stopped;
    }
    if (!download.empty()) {
      const bool isWanted = !work->isAnswered && reply.Ok();
      const bool isInPlace = isWanted && Files::Rename(download, work->request.file);
      if (!isInPlace) Files::Delete(download);
      if (isWanted && !isInPlace) reply = FailureWith("the file can't be written");
    }
    if (work->isAnswered) return;
    work->isAnswered = true;
    work->onProgress = {};
    const Action<const HttpReply&> onDone = std::move(work->onDone);
    work->onDone = {};
    onDone(reply);
  });
}

// Requests that want to hear of their progress, and what they were told last.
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

// ---- Fakes, which answer instead of the network in tests

// A request whose fake reply comes later.
struct HeldWork {
  std::shared_ptr<HttpWork> work;
  std::function<std::optional<HttpReply>()> later;
  double triedAt = 0;  // Clock::RealTime
  int failedTries = 0;
};
std::vector<HeldWork> heldWorks;

void AnswerFaked(const std::shared_ptr<HttpWork>& work, HttpReply reply) {
  if (reply.body.size() > work->request.largest) reply = FailureWith("too large");
  const bool isDownload = reply.Ok() && !work->request.file.empty();
  if (!isDownload) return Answer(work, std::move(reply));
  const std::string download = Files::Aside(work->request.file);
  std::string body = std::move(reply.body);
  reply.body.clear();
  Files::WriteLater(download, std::move(body), [=](bool) { Answer(work, reply, download); });
}

// Asks once a frame whether the later replies are there. A request that times out is tried again, as often as it wants.
void AskHeldFakes() {
  std::vector<HeldWork> asked;
  asked.swap(heldWorks);
  for (HeldWork& held : asked) {
    const HttpRequest& request = held.work->request;
    if (held.work->isStopped || held.work->isAnswered) continue;
    std::optional<HttpReply> reply = isOffline ? HttpReply() : held.later();
    const bool isTimedOut = request.timeout > 0 && Clock::RealTime() - held.triedAt >= request.timeout;
    if (!reply && isTimedOut) {
      const bool mayTryAgain = held.failedTries < request.retries && fake;
      reply = mayTryAgain ? fake(request) : FailureWith("no answer in time");
      held.failedTries++;
      held.triedAt = Clock::RealTime();
    }
    if (reply && !reply->later) {
      AnswerFaked(held.work, std::move(*reply));
      continue;
    }
    if (reply) held.later = std::move(reply->later);
    heldWorks.push_back(std::move(held));
  }
}
Engine::Step askHeldFakes(ePhase::Input, &AskHeldFakes);

// ---- The network

// The answer, if this request gets one without the network.
std::optional<HttpReply> AnswerWithoutNetwork(const HttpRequest& request) {
  if (isOffline) return FailureWith("there is no network");
  const bool isWebAddress = Text::StartsWith(request.address, "https://", true) ||
                            Text::StartsWith(request.address, "http://", true);
  if (!isWebAddress) return FailureWith("this is not a web address");
  return fake ? std::optional(fake(request)) : std::nullopt;
}

// The one thread on which all transfers run.
class NetworkThread {
 public:
  NetworkThread() : thread([this] { Run(); }) {}

  void Add(std::shared_ptr<HttpWork> work) {
    std::lock_guard guard(lock);
    newWorks.push_back(std::move(work));
    curl_multi_wakeup(multi);
  }
  // Makes the thread look for requests that were stopped.
  void Wake() { curl_multi_wakeup(multi); }
  // At the end of the program. What the game has sent just before still leaves the device, if it takes no longer than this.
  void End() {
    constexpr auto LONGEST = std::chrono::seconds(2);
    latestEnd = SteadyClock::now() + LONGEST;
    isEnding = true;
    Wake();
    thread.join();
  }

 private:
  void Run() {
    while (!isEnding || (IsSending() && SteadyClock::now() < latestEnd)) {
      StartNewTransfers();
      for (size_t i = transfers.size(); i-- > 0;)
        if (transfers[i]->work->isStopped) Remove(transfers[i].get());
      MoveTransfers();
      const int longestWait = isEnding ? 50 : 10000;  // milliseconds
      curl_multi_poll(multi, nullptr, 0, longestWait, nullptr);
    }
    // What still runs ends with the program. Answer hands the requests back, since their callbacks hold what belongs to the
    // main thread and must be destroyed there.
    for (const auto& transfer : transfers) Answer(transfer->work, {});
    while (!transfers.empty()) Remove(transfers.back().get());
  }

  void StartNewTransfers() {
    std::vector<std::shared_ptr<HttpWork>> added;
    {
      std::lock_guard guard(lock);
      added.swap(newWorks);
    }
    for (std::shared_ptr<HttpWork>& work : added) {
      transfers.push_back(std::make_unique<HttpTransfer>(std::move(work)));
      curl_multi_add_handle(multi, transfers.back()->curl);
    }
  }

  // Sends and receives what is possible now, and answers those that have finished.
  void MoveTransfers() {
    int running = 0, messagesLeft = 0;
    curl_multi_perform(multi, &running);
    while (const CURLMsg* message = curl_multi_info_read(multi, &messagesLeft)) {
      HttpTransfer* transfer = nullptr;
      curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
      const CURLcode result = message->data.result;
      curl_multi_remove_handle(multi, transfer->curl);  // also ends the message
      const bool goesOn = !transfer->work->isStopped && transfer->PrepareNext(result);
      if (goesOn) {
        curl_multi_add_handle(multi, transfer->curl);
        Wake();
        continue;
      }
      HttpReply reply = transfer->TakeReply();
      Answer(transfer->work, std::move(reply), transfer->TakeDownload());
      Remove(transfer);
    }
  }

  bool IsSending() {
    const auto sends = [](const HttpWork& work) { return !work.isStopped && work.request.method != "GET"; };
    std::lock_guard guard(lock);
    return std::ranges::any_of(newWorks, [&](const auto& work) { return sends(*work); }) ||
           std::ranges::any_of(transfers, [&](const auto& transfer) { return sends(*transfer->work); });
  }

  void Remove(HttpTransfer* transfer) {
    curl_multi_remove_handle(multi, transfer->curl);
    std::erase_if(transfers, [&](const auto& each) { return each.get() == transfer; });
  }

  CURLM* const multi = curl_multi_init();
  std::vector<std::unique_ptr<HttpTransfer>> transfers;  // only for this thread
  std::mutex lock;  // guards newWorks
  std::vector<std::shared_ptr<HttpWork>> newWorks;
  std::atomic<bool> isEnding = false;
  SteadyClock::time_point latestEnd;  // set before isEnding
  std::thread thread;
};

// Curl must be prepared before its first use, on any thread.
void PrepareCurl() { [[maybe_unused]] static const CURLcode once = curl_global_init(CURL_GLOBAL_DEFAULT); }

NetworkThread& TheNetwork() {
  PrepareCurl();
  static NetworkThread network;
  static struct AtEndOfProgram {
    ~AtEndOfProgram() { network.End(); }
  } atEndOfProgram;
  return network;
}
}  // namespace

bool HttpCall::Running() const { return work && !work->isAnswered; }
float HttpCall::Progress() const { return work ? float(work->progress) : 0; }
void HttpCall::Stop() {
  if (!Running() || work->isStopped) return;
  work->isStopped = true;
  Answer(work, {});
  if (work->isSent) TheNetwork().Wake();
}

HttpCall Http::Send(const HttpRequest& request, const Action<const HttpReply&>& done, const Action<float>& progress) {
  auto work = std::make_shared<HttpWork>();
  work->request = request;
  work->onDone = done;
  work->onProgress = progress;
  if (progress) followedWorks.push_back({work});
  std::optional<HttpReply> reply = AnswerWithoutNetwork(request);
  if (!reply) {
    work->isSent = true;
    TheNetwork().Add(work);
  } else if (reply->later) {
    heldWorks.push_back({work, std::move(reply->later), Clock::RealTime()});
  } else {
    AnswerFaked(work, std::move(*reply));
  }
  return HttpWork::MakeCall(work);
}

HttpReply Http::Get(const std::string& address, const Map<std::string, std::string>& headers, float timeout) {
  auto work = std::make_shared<HttpWork>();
  work->request.address = address;
  work->request.headers = headers;
  work->request.timeout = timeout;
  if (const std::optional<HttpReply> reply = AnswerWithoutNetwork(work->request)) return *reply;
  PrepareCurl();
  HttpTransfer transfer(work);
  bool goesOn = true;
  while (goesOn) goesOn = transfer.PrepareNext(curl_easy_perform(transfer.curl));
  return transfer.TakeReply();
}

void Http::SetOffline(bool offline) { isOffline = offline; }
bool Http::Offline() { return isOffline; }
void Http::SetPortHere(int port) { portHere = port; }
int Http::PortHere() { return portHere; }
void Http::SetFake(std::function<HttpReply(const HttpRequest&)> newFake) {
  fake = std::move(newFake);
  const std::vector<HeldWork> unanswered = std::move(heldWorks);
  heldWorks.clear();
  for (const HeldWork& held : unanswered) Answer(held.work, {});
}
bool Http::Faked() { return bool(fake); }
