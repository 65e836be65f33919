// Requests run on a thread of their own, by the library curl. The main thread hands them over, and gets the answers by
// MainThread::Post.
#include "engine/net/Http.h"

#include <curl/curl.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <cstdio>
#include <mutex>
#include <thread>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/MainThread.h"
#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/net/Tunnel.h"

// One request, as the main thread and the network thread share it.
struct HttpWork {
  HttpRequest request;
  std::atomic<bool> isStopped = false;
  std::atomic<float> progress = 0;  // of the download, from 0 to 1
  // Only for the main thread.
  Action<const HttpReply&> onDone;
  Action<float> onProgress;
  bool isSent = false;  // the network thread knows of it
  bool isAnswered = false;

  static HttpCall MakeCall(std::shared_ptr<HttpWork> work) {
    HttpCall call;
    call.work = std::move(work);
    return call;
  }
};

namespace {
using SteadyClock = std::chrono::steady_clock;

std::atomic<bool> isOffline = false;
int portHere = 0;
std::function<HttpReply(const HttpRequest&)> fake;

HttpReply FailureWith(const std::string& error) {
  HttpReply failure;
  failure.error = error;
  return failure;
}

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

// ---- Transfers, on the network thread

// The answer, if this request gets one without the network.
std::optional<HttpReply> AnswerWithoutNetwork(const HttpRequest& request) {
  if (isOffline) return FailureWith("there is no network");
  const bool isWebAddress = Text::StartsWith(request.address, "https://", true) ||
                            Text::StartsWith(request.address, "http://", true);
  if (!isWebAddress) return FailureWith("this is not a web address");
  return fake ? std::optional(fake(request)) : std::nullopt;
}

// "https example.com 443 " for an address with or without its port. Empty when it is no address.
std::string HostOf(const std::string& address) {
  std::string host;
  CURLU* url = curl_url();
  if (curl_url_set(url, CURLUPART_URL, address.c_str(), 0) == CURLUE_OK) {
    for (CURLUPart part : {CURLUPART_SCHEME, CURLUPART_HOST, CURLUPART_PORT}) {
      char* text = nullptr;
      if (curl_url_get(url, part, &text, CURLU_DEFAULT_PORT) == CURLUE_OK) host += std::string(text) + " ";
      curl_free(text);
    }
  }
  curl_url_cleanup(url);
  return Text::Lower(host);
}

// One request on its way. It may take several tries, each with several redirects.
class Transfer {
 public:
  const std::shared_ptr<HttpWork> work;
  CURL* const curl = curl_easy_init();

  explicit Transfer(std::shared_ptr<HttpWork> work) : work(std::move(work)) { StartTry(); }
  ~Transfer() {
    CloseFile();
    if (!download.empty()) ::unlink(download.c_str());
    curl_slist_free_all(headers);
    curl_easy_cleanup(curl);
  }

  // To be called when curl has finished. Gives true if curl must run again, for a redirect or another try.
  bool PrepareNext(CURLcode curlResult) {
    result = curlResult;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    if (result == CURLE_OK) return FollowRedirect();
    if (failedTries >= work->request.retries) return false;
    failedTries++;
    StartTry();
    return true;
  }

  HttpReply TakeReply() {
    const bool isFileWritten = CloseFile();
    if (result == CURLE_OK && !isFileWritten) result = CURLE_WRITE_ERROR;
    if (error.empty() && result != CURLE_OK) error = curl_easy_strerror(result);
    if (!error.empty()) return FailureWith(error);
    reply.end = eHttpEnd::Reply;
    reply.status = int(status);
    return std::move(reply);
  }
  // The file with the reply's bytes now belongs to the caller. Empty when there is none.
  std::string TakeDownload() { return std::exchange(download, ""); }

 private:
  void StartTry() {
    const HttpRequest& request = work->request;
    address = request.address;
    method = request.method;
    body = request.body;
    withSecrets = true;
    redirects = 0;
    tryStart = SteadyClock::now();
    Prepare();
  }

  // Tells curl what to send, and forgets what has come so far.
  void Prepare() {
    curl_easy_reset(curl);
    reply = {};
    error.clear();
    receivedBytes = 0;
    OpenFile();
    SetHeadersAndBody();
    SetConnection();
    SetCallbacks();
  }

  void SetHeadersAndBody() {
    const HttpRequest& request = work->request;
    curl_slist_free_all(headers);
    headers = nullptr;
    AddHeaders(request.headers);
    if (withSecrets) AddHeaders(request.secretHeaders);
    headers = curl_slist_append(headers, "Expect:");  // without a value, curl leaves out a header that it would add itself
    if (method != "GET") {
      if (body.empty()) headers = curl_slist_append(headers, "Content-Type:");
      curl_easy_setopt(curl, CURLOPT_POSTFIELDS, body.c_str());
      curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body.size()));
      curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, method.c_str());
    }
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers);
  }

  void AddHeaders(const Map<std::string, std::string>& added) {
    for (const auto& [name, value] : added) {
      std::string line = name + (value.empty() ? ";" : ": " + value);  // the semicolon is curl's word for an empty value
      std::erase_if(line, [](char c) { return c == '\r' || c == '\n'; });  // a value must not add headers of its own
      headers = curl_slist_append(headers, line.c_str());
    }
  }

  void SetConnection() {
    const HttpRequest& request = work->request;
    curl_easy_setopt(curl, CURLOPT_URL, address.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);  // a request that is stopped doesn't wait for a slow name server
    curl_easy_setopt(curl, CURLOPT_TCP_KEEPALIVE, 1L);
    curl_easy_setopt(curl, CURLOPT_FRESH_CONNECT, long(request.isSentOnce));
    curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "");  // all that curl can unpack
    if (request.timeout > 0) {
      const std::chrono::duration<float> used = SteadyClock::now() - tryStart;
      curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, std::max(1L, long((request.timeout - used.count()) * 1000)));
    }
    const bool isToThisMachine = HostOf(address).starts_with("http 127.0.0.1 ");
    if (isToThisMachine) {
      curl_easy_setopt(curl, CURLOPT_PROXY, "");  // the proxy of a school or company could not find this machine
      if (!Tunnel::Path().empty()) curl_easy_setopt(curl, CURLOPT_UNIX_SOCKET_PATH, Tunnel::Path().c_str());
    }
  }

  void SetCallbacks() {
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &TakeBody);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, &TakeHeader);
    curl_easy_setopt(curl, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, &TakeProgress);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_PRIVATE, this);  // by which NetworkThread finds the transfer again
  }

  // Gives true if the reply was a redirect that is followed. Curl could do so itself, but it would send the player's secret
  // headers to another host, too.
  bool FollowRedirect() {
    constexpr int MOST_REDIRECTS = 5;
    char* next = nullptr;
    curl_easy_getinfo(curl, CURLINFO_REDIRECT_URL, &next);
    const bool isRedirect = next && status >= 300 && status < 400;
    if (!isRedirect) return false;
    const std::string target = next;
    const std::string targetHost = HostOf(target);
    if (redirects >= MOST_REDIRECTS) error = "too many redirects";
    else if (!targetHost.starts_with("http")) error = "a redirect leads to no web address";
    if (!error.empty()) return false;

    redirects++;
    if (targetHost != HostOf(address)) withSecrets = false;
    address = target;
    // As browsers do it: 303 always becomes a GET, 301 and 302 only after a POST. 307 and 308 repeat the request as it is.
    const bool becomesGet = status == 303 || (status < 303 && method == "POST");
    if (becomesGet) {
      method = "GET";
      body.clear();
    }
    Prepare();
    return true;
  }

  // ---- The file for the reply's bytes, if the request wants one

  void OpenFile() {
    CloseFile();
    const std::string& wanted = work->request.file;
    if (wanted.empty()) return;
    if (download.empty()) download = Files::Aside(wanted);
    file = std::fopen(download.c_str(), "wb");
  }

  // Gives false when a file is wanted, and not all of it is on the disk.
  bool CloseFile() {
    if (!file) return download.empty();
    const bool isWritten = std::fflush(file) == 0 && ::fsync(::fileno(file)) == 0;
    const bool isClosed = std::fclose(file) == 0;
    file = nullptr;
    return isWritten && isClosed;
  }

  // ---- Called by curl. The first two end the transfer if they don't give back the number of bytes that they got.

  static size_t TakeBody(char* data, size_t size, size_t count, void* user) {
    auto* self = static_cast<Transfer*>(user);
    const size_t bytes = size * count;
    self->receivedBytes += bytes;
    if (self->receivedBytes > self->work->request.largest) return 0;
    long status = 0;
    curl_easy_getinfo(self->curl, CURLINFO_RESPONSE_CODE, &status);
    const bool isForFile = !self->work->request.file.empty() && status < 300;  // error pages never go there
    if (isForFile) return self->file ? std::fwrite(data, 1, bytes, self->file) : 0;
    self->reply.body.append(data, bytes);
    return bytes;
  }

  static size_t TakeHeader(char* data, size_t size, size_t count, void* user) {
    const std::string_view line(data, size * count);
    HttpReply& reply = static_cast<Transfer*>(user)->reply;
    const bool isNewReply = Text::StartsWith(line, "HTTP/");  // a server may send a preliminary reply first
    if (isNewReply) reply.headers.Clear();
    const size_t colon = line.find(':');
    if (colon != line.npos) reply.headers[Text::Lower(Text::Trim(line.substr(0, colon)))] = Text::Trim(line.substr(colon + 1));
    return line.size();
  }

  // Ends the transfer if it gives back anything but 0.
  static int TakeProgress(void* user, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
    HttpWork& work = *static_cast<Transfer*>(user)->work;
    if (total > 0) work.progress = float(double(now) / double(total));
    return work.isStopped ? 1 : 0;
  }

  // What is sent now. Redirects change it.
  std::string address, method, body;
  bool withSecrets = true;
  curl_slist* headers = nullptr;

  int failedTries = 0, redirects = 0;
  SteadyClock::time_point tryStart;

  HttpReply reply;
  std::string error;  // a reason of ours; otherwise curl's `result` tells it
  CURLcode result = CURLE_OK;
  long status = 0;
  size_t receivedBytes = 0;
  std::string download;  // the file's path while its bytes are still coming
  std::FILE* file = nullptr;
};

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
      transfers.push_back(std::make_unique<Transfer>(std::move(work)));
      curl_multi_add_handle(multi, transfers.back()->curl);
    }
  }

  // Sends and receives what is possible now, and answers those that have finished.
  void MoveTransfers() {
    int running = 0, messagesLeft = 0;
    curl_multi_perform(multi, &running);
    while (const CURLMsg* message = curl_multi_info_read(multi, &messagesLeft)) {
      Transfer* transfer = nullptr;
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

  void Remove(Transfer* transfer) {
    curl_multi_remove_handle(multi, transfer->curl);
    std::erase_if(transfers, [&](const auto& each) { return each.get() == transfer; });
  }

  CURLM* const multi = curl_multi_init();
  std::vector<std::unique_ptr<Transfer>> transfers;  // only for this thread
  std::mutex lock;                                   // guards newWorks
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
  Transfer transfer(work);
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
