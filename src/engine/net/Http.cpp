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

// What the main thread and the network thread share of one request.
struct HttpWork {
  HttpRequest request;
  std::atomic<bool> stopped = false;
  std::atomic<float> part = 0;
  // Of the main thread alone.
  Action<const HttpReply&> done;
  Action<float> progress;
  bool sent = false, answered = false;

  static HttpCall Call(std::shared_ptr<HttpWork> work) {
    HttpCall call;
    call.work = std::move(work);
    return call;
  }
};

namespace {
using Time = std::chrono::steady_clock;
constexpr int MOST_REDIRECTS = 5;

std::atomic<bool> offline = false;
int portHere = 0;
std::function<HttpReply(const HttpRequest&)> fake;

// ---- Answers, on the main thread

// `part` is the file that holds the reply's bytes, if there is one.
void Answer(const std::shared_ptr<HttpWork>& work, HttpReply reply, const std::string& part = "") {
  MainThread::Post([work, reply = std::move(reply), part]() mutable {
    if (work->stopped) {
      reply = {};
      reply.end = eHttpEnd::Stopped;
    }
    if (!part.empty() && (work->answered || !reply.Ok())) {
      Files::Delete(part);
    } else if (!part.empty() && !Files::Rename(part, work->request.file)) {
      Files::Delete(part);
      reply = {};
      reply.error = "the file can't be written";
    }
    if (work->answered) return;
    work->answered = true;
    work->progress = {};
    std::exchange(work->done, {})(reply);
  });
}

// Requests whose progress somebody follows.
struct Followed {
  std::shared_ptr<HttpWork> work;
  float told = -1;
};
std::vector<Followed> followed;

void TellProgress() {
  for (size_t i = 0; i < followed.size(); i++) {
    std::shared_ptr<HttpWork> work = followed[i].work;
    float part = work->part;
    if (work->answered || work->stopped || part == followed[i].told) continue;
    followed[i].told = part;
    work->progress(part);
  }
  std::erase_if(followed, [](const Followed& each) { return each.work->answered; });
}
Engine::Step tellProgress(ePhase::Input, &TellProgress);

// Fakes that answer later.
struct Held {
  std::shared_ptr<HttpWork> work;
  std::function<std::optional<HttpReply>()> later;
  double since = 0;
  int tries = 0;
};
std::vector<Held> held;

void AnswerFaked(const std::shared_ptr<HttpWork>& work, HttpReply reply) {
  if (reply.body.size() > work->request.largest) reply = {.error = "too large"};
  if (!reply.Ok() || work->request.file.empty()) return Answer(work, std::move(reply));
  std::string part = Files::Aside(work->request.file), body = std::exchange(reply.body, "");
  Files::WriteLater(part, std::move(body), [=](bool) { Answer(work, reply, part); });
}

void AskHeld() {
  std::vector<Held> asked;
  asked.swap(held);
  for (Held& each : asked) {
    const HttpRequest& request = each.work->request;
    if (each.work->stopped || each.work->answered) continue;
    std::optional<HttpReply> reply = offline ? HttpReply() : each.later();
    if (!reply && request.timeout > 0 && Clock::RealTime() - each.since >= request.timeout) {
      reply = HttpReply();
      reply->error = "no answer in time";
      if (each.tries++ < request.retries && fake) reply = fake(request);
      each.since = Clock::RealTime();
    }
    if (reply && !reply->later) {
      AnswerFaked(each.work, std::move(*reply));
      continue;
    }
    if (reply) each.later = std::move(reply->later);
    held.push_back(std::move(each));
  }
}
Engine::Step askHeld(ePhase::Input, &AskHeld);

// ---- Transfers, on the network thread

// The answer without any network, if this request gets one.
std::optional<HttpReply> AnswerAtOnce(const HttpRequest& request) {
  HttpReply failure;
  if (offline) failure.error = "there is no network";
  else if (!Text::StartsWith(request.address, "https://", true) && !Text::StartsWith(request.address, "http://", true))
    failure.error = "this is not a web address";
  else if (fake) return fake(request);
  else return std::nullopt;
  return failure;
}

// Scheme, host and port.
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

// One request on its way: perhaps several tries, each with several redirects.
class Transfer {
 public:
  std::shared_ptr<HttpWork> work;
  CURL* curl = curl_easy_init();

  explicit Transfer(std::shared_ptr<HttpWork> work) : work(std::move(work)) { StartTry(); }
  ~Transfer() {
    CloseFile();
    if (!part.empty()) ::unlink(part.c_str());
    curl_slist_free_all(headers);
    curl_easy_cleanup(curl);
  }

  // After the library has finished with it: true when it must go on, with a redirect or another try.
  bool GoesOn(CURLcode code) {
    result = code;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    if (code == CURLE_OK) return FollowRedirect();
    if (tries++ >= work->request.retries) return false;
    StartTry();
    return true;
  }

  HttpReply TakeReply() {
    if (!CloseFile() && result == CURLE_OK) result = CURLE_WRITE_ERROR;
    if (result == CURLE_OK && error.empty()) {
      reply.end = eHttpEnd::Reply;
      reply.status = int(status);
    } else {
      reply = {};
      reply.error = error.empty() ? curl_easy_strerror(result) : error;
    }
    return std::move(reply);
  }
  std::string TakePart() { return std::exchange(part, ""); }

 private:
  void StartTry() {
    const HttpRequest& request = work->request;
    address = request.address;
    method = request.method;
    body = request.body;
    withSecrets = true;
    redirects = 0;
    start = Time::now();
    Prepare();
  }

  void Prepare() {
    const HttpRequest& request = work->request;
    curl_easy_reset(curl);
    reply = {};
    error.clear();
    received = 0;
    CloseFile();
    if (!request.file.empty()) {
      if (part.empty()) part = Files::Aside(request.file);
      file = std::fopen(part.c_str(), "wb");
    }

    curl_slist_free_all(headers);
    headers = nullptr;
    AddHeaders(request.headers);
    if (withSecrets) AddHeaders(request.secretHeaders);
    headers = curl_slist_append(headers, "Expect:");
    if (method != "GET") {
      if (body.empty()) headers = curl_slist_append(headers, "Content-Type:");  // an empty body has no kind
      curl_easy_setopt(curl, CURLOPT_POSTFIELDS, body.c_str());
      curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body.size()));
      curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, method.c_str());
    }
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers);

    curl_easy_setopt(curl, CURLOPT_URL, address.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);  // a slow name server must not hold up the others when this one is stopped
    curl_easy_setopt(curl, CURLOPT_TCP_KEEPALIVE, 1L);
    curl_easy_setopt(curl, CURLOPT_FRESH_CONNECT, long(request.isSentOnce));
    curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "");
    if (request.timeout > 0) {
      std::chrono::duration<float> used = Time::now() - start;
      curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, std::max(1L, long((request.timeout - used.count()) * 1000)));
    }
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &TakeBody);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, &TakeHeader);
    curl_easy_setopt(curl, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, &TakeProgress);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_PRIVATE, this);
    if (HostOf(address).starts_with("http 127.0.0.1 ")) {
      curl_easy_setopt(curl, CURLOPT_PROXY, "");  // a school's doesn't know the way
      if (!Tunnel::Path().empty()) curl_easy_setopt(curl, CURLOPT_UNIX_SOCKET_PATH, Tunnel::Path().c_str());
    }
  }

  void AddHeaders(const Map<std::string, std::string>& added) {
    for (const auto& [name, value] : added) {
      std::string line = name + (value.empty() ? ";" : ": " + value);
      std::erase_if(line, [](char c) { return c == '\r' || c == '\n'; });  // a value must not add headers of its own
      headers = curl_slist_append(headers, line.c_str());
    }
  }

  // Followed here rather than by the library, so that another host never gets the player's headers.
  bool FollowRedirect() {
    char* next = nullptr;
    curl_easy_getinfo(curl, CURLINFO_REDIRECT_URL, &next);
    if (!next || status < 300 || status >= 400) return false;
    std::string to = next;
    if (redirects++ >= MOST_REDIRECTS) error = "too many redirects";
    else if (HostOf(to).find("http") != 0) error = "a redirect leads to no web address";
    if (!error.empty()) return false;
    if (HostOf(to) != HostOf(address)) withSecrets = false;
    address = to;
    if (status == 303 || (status < 303 && method == "POST")) {
      method = "GET";
      body.clear();
    }
    Prepare();
    return true;
  }

  // False when not all of it could be written.
  bool CloseFile() {
    if (!file) return part.empty();
    bool written = std::fflush(file) == 0 && ::fsync(::fileno(file)) == 0;
    return std::fclose(std::exchange(file, nullptr)) == 0 && written;
  }

  static size_t TakeBody(char* data, size_t size, size_t count, void* user) {
    auto* self = static_cast<Transfer*>(user);
    size_t bytes = size * count;
    self->received += bytes;
    if (self->received > self->work->request.largest) return 0;
    long status = 0;
    curl_easy_getinfo(self->curl, CURLINFO_RESPONSE_CODE, &status);
    if (self->work->request.file.empty() || status >= 300) self->reply.body.append(data, bytes);
    else return self->file ? std::fwrite(data, 1, bytes, self->file) : 0;
    return bytes;
  }

  static size_t TakeHeader(char* data, size_t size, size_t count, void* user) {
    std::string_view line(data, size * count);
    HttpReply& reply = static_cast<Transfer*>(user)->reply;
    if (Text::StartsWith(line, "HTTP/")) reply.headers.Clear();
    size_t colon = line.find(':');
    if (colon != line.npos) reply.headers[Text::Lower(Text::Trim(line.substr(0, colon)))] = Text::Trim(line.substr(colon + 1));
    return size * count;
  }

  static int TakeProgress(void* user, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
    HttpWork& work = *static_cast<Transfer*>(user)->work;
    if (total > 0) work.part = float(double(now) / double(total));
    return work.stopped;
  }

  std::string address, method, body;
  bool withSecrets = true;
  int tries = 0, redirects = 0;
  Time::time_point start;
  curl_slist* headers = nullptr;

  HttpReply reply;
  std::string error;  // of ours; else the library knows
  CURLcode result = CURLE_OK;
  long status = 0;
  size_t received = 0;
  std::string part;
  std::FILE* file = nullptr;
};

// One thread moves all transfers.
class Network {
 public:
  Network() : thread([this] { Run(); }) {}

  void Add(std::shared_ptr<HttpWork> work) {
    std::lock_guard guard(lock);
    fresh.push_back(std::move(work));
    curl_multi_wakeup(multi);
  }
  void Wake() { curl_multi_wakeup(multi); }
  // What the game has sent as it ended still leaves the device.
  void End() {
    constexpr auto LONGEST = std::chrono::seconds(2);
    last = Time::now() + LONGEST;
    ending = true;
    Wake();
    thread.join();
  }

 private:
  void Run() {
    while (!ending || (IsSending() && Time::now() < last)) {
      std::vector<std::shared_ptr<HttpWork>> added;
      {
        std::lock_guard guard(lock);
        added.swap(fresh);
      }
      for (auto& work : added) {
        transfers.push_back(std::make_unique<Transfer>(std::move(work)));
        curl_multi_add_handle(multi, transfers.back()->curl);
      }
      for (size_t i = transfers.size(); i-- > 0;)
        if (transfers[i]->work->stopped) Remove(transfers[i].get());

      int running = 0, left = 0;
      curl_multi_perform(multi, &running);
      while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        CURLcode result = message->data.result;
        curl_multi_remove_handle(multi, transfer->curl);
        if (!transfer->work->stopped && transfer->GoesOn(result)) {
          curl_multi_add_handle(multi, transfer->curl);
          Wake();
          continue;
        }
        HttpReply reply = transfer->TakeReply();
        Answer(transfer->work, std::move(reply), transfer->TakePart());
        Remove(transfer);
      }
      curl_multi_poll(multi, nullptr, 0, ending ? 50 : 10000, nullptr);
    }
    // What is still running ends with the program. What its callbacks hold belongs to the main thread and stays there.
    for (const auto& transfer : transfers) Answer(transfer->work, {});
    while (!transfers.empty()) Remove(transfers.back().get());
  }

  bool IsSending() {
    auto sends = [](const HttpWork& work) { return !work.stopped && work.request.method != "GET"; };
    std::lock_guard guard(lock);
    return std::ranges::any_of(fresh, [&](const auto& work) { return sends(*work); }) ||
           std::ranges::any_of(transfers, [&](const auto& each) { return sends(*each->work); });
  }

  void Remove(Transfer* transfer) {
    curl_multi_remove_handle(multi, transfer->curl);
    std::erase_if(transfers, [&](const auto& each) { return each.get() == transfer; });
  }

  CURLM* multi = curl_multi_init();
  std::vector<std::unique_ptr<Transfer>> transfers;  // of the thread alone
  std::mutex lock;
  std::vector<std::shared_ptr<HttpWork>> fresh;
  std::atomic<bool> ending = false;
  Time::time_point last;  // known before it ends
  std::thread thread;
};

// Must be ready before any transfer, on whatever thread.
void PrepareLibrary() {
  static CURLcode once = curl_global_init(CURL_GLOBAL_DEFAULT);
  (void)once;
}

Network& TheNetwork() {
  PrepareLibrary();
  static Network network;
  static struct AtEnd {
    ~AtEnd() { network.End(); }
  } atEnd;
  return network;
}
}  // namespace

bool HttpCall::Running() const { return work && !work->answered; }
float HttpCall::Progress() const { return work ? float(work->part) : 0; }
void HttpCall::Stop() {
  if (!Running() || work->stopped) return;
  work->stopped = true;
  Answer(work, {});
  if (work->sent) TheNetwork().Wake();
}

HttpCall Http::Send(const HttpRequest& request, const Action<const HttpReply&>& done, const Action<float>& progress) {
  auto work = std::make_shared<HttpWork>();
  work->request = request;
  work->done = done;
  work->progress = progress;
  if (progress) followed.push_back({work});
  if (std::optional<HttpReply> reply = AnswerAtOnce(request)) {
    if (reply->later) held.push_back({work, std::move(reply->later), Clock::RealTime()});
    else AnswerFaked(work, std::move(*reply));
  } else {
    work->sent = true;
    TheNetwork().Add(work);
  }
  return HttpWork::Call(work);
}

HttpReply Http::Get(const std::string& address, const Map<std::string, std::string>& headers, float timeout) {
  auto work = std::make_shared<HttpWork>();
  work->request.address = address;
  work->request.headers = headers;
  work->request.timeout = timeout;
  if (std::optional<HttpReply> reply = AnswerAtOnce(work->request)) return *reply;
  PrepareLibrary();
  Transfer transfer(work);
  while (transfer.GoesOn(curl_easy_perform(transfer.curl))) {
  }
  return transfer.TakeReply();
}

void Http::SetOffline(bool now) { offline = now; }
bool Http::Offline() { return offline; }
void Http::SetPortHere(int port) { portHere = port; }
int Http::PortHere() { return portHere; }
void Http::SetFake(std::function<HttpReply(const HttpRequest&)> answers) {
  fake = std::move(answers);
  for (const Held& each : std::exchange(held, {})) Answer(each.work, {});
}
bool Http::Faked() { return bool(fake); }
