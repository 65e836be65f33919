#include "engine/net/HttpNetwork.h"

#include <mutex>
#include <thread>

#include "engine/net/HttpTransfer.h"

namespace {
using SteadyClock = std::chrono::steady_clock;

// The one thread on which all transfers run.
class NetworkThread {
 public:
  NetworkThread() : thread([this] { Run(); }) {}

  void Add(std::shared_ptr<HttpWork> work) {
    std::lock_guard guard(lock);
    newWorks.push_back(std::move(work));
    Wake();
  }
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
      RemoveStopped();
      curl_multi_perform(multi, &runningCount);
      TakeFinished();
      const int longestWait = isEnding ? 50 : 10000;  // milliseconds
      curl_multi_poll(multi, nullptr, 0, longestWait, nullptr);
    }
    // What still runs ends with the program. Answer hands the requests back, since their callbacks hold what belongs to the
    // main thread and must be destroyed there.
    for (const auto& transfer : transfers) HttpWork::Answer(transfer->work, {});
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

  void RemoveStopped() {
    for (size_t i = transfers.size(); i-- > 0;)
      if (transfers[i]->work->isStopped) Remove(transfers[i].get());
  }

  // Answers the requests whose transfers have finished, or sends them on their next way.
  void TakeFinished() {
    int messagesLeft = 0;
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
      HttpTransfer::Result finished = transfer->Finish();
      HttpWork::Answer(transfer->work, std::move(finished.reply), std::move(finished.download));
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
  int runningCount = 0;  // Curl wants to tell it.
  std::mutex lock;       // guards newWorks
  std::vector<std::shared_ptr<HttpWork>> newWorks;
  std::atomic<bool> isEnding = false;
  SteadyClock::time_point latestEnd;  // set before isEnding
  std::thread thread;
};

// Curl must be prepared before its first use, on any thread.
void PrepareCurl() { [[maybe_unused]] static const CURLcode once = curl_global_init(CURL_GLOBAL_DEFAULT); }

NetworkThread& TheThread() {
  PrepareCurl();
  static NetworkThread network;
  static struct AtEndOfProgram {
    ~AtEndOfProgram() { network.End(); }
  } atEndOfProgram;
  return network;
}
}  // namespace

static bool hasThread = false;  // It is made for the first request.

void HttpNetwork::Send(std::shared_ptr<HttpWork> work) {
  hasThread = true;
  TheThread().Add(std::move(work));
}

void HttpNetwork::NoticeStop() {
  if (hasThread) TheThread().Wake();
}

HttpReply HttpNetwork::SendAndWait(const std::shared_ptr<HttpWork>& work) {
  PrepareCurl();
  HttpTransfer transfer(work);
  bool goesOn = true;
  while (goesOn) goesOn = transfer.PrepareNext(curl_easy_perform(transfer.curl));
  return transfer.Finish().reply;
}
