#include "engine/net/Http.h"

#include <curl/curl.h>

#include <atomic>
#include <condition_variable>
#include <cstdio>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/core/Text.h"
#include "engine/data/Files.h"

// What the main thread and the network thread share of one request.
struct HttpWork {
  HttpRequest request;
  Action<const HttpReply&> done;
  Action<float> progress;
  std::atomic<bool> running = true, stopped = false;
  std::atomic<float> part = 0;

  static HttpCall Call(std::shared_ptr<HttpWork> work) {
    HttpCall call;
    call.work = std::move(work);
    return call;
  }
};

namespace {
constexpr int MOST_REDIRECTS = 5;

std::atomic<bool> offline = false;
std::function<HttpReply(const HttpRequest&)> fake;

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
    if (!work->running || part == followed[i].told) continue;
    followed[i].told = part;
    work->progress(part);
  }
  std::erase_if(followed, [](const Followed& each) { return !each.work->running; });
}
Engine::Step tellProgress(ePhase::Input, &TellProgress);

struct Transfer {
  std::shared_ptr<HttpWork> work;
  HttpReply reply;
  CURL* curl = nullptr;
  curl_slist* headers = nullptr;
  std::string address, body, method;
  std::FILE* file = nullptr;
  size_t received = 0;
  int tries = 0, redirects = 0;
  bool withSecrets = true;

  ~Transfer() {
    if (file) std::fclose(file);
    curl_slist_free_all(headers);
    if (curl) curl_easy_cleanup(curl);
  }
};

std::string PartPath(const HttpRequest& request) { return request.file + ".part"; }

size_t TakeBody(char* data, size_t size, size_t count, void* user) {
  auto* transfer = static_cast<Transfer*>(user);
  size_t bytes = size * count;
  transfer->received += bytes;
  if (transfer->received > transfer->work->request.largest) return 0;
  if (transfer->file) return std::fwrite(data, 1, bytes, transfer->file);
  transfer->reply.body.append(data, bytes);
  return bytes;
}

size_t TakeHeader(char* data, size_t size, size_t count, void* user) {
  std::string_view line(data, size * count);
  auto* transfer = static_cast<Transfer*>(user);
  if (Text::StartsWith(line, "HTTP/")) transfer->reply.headers.Clear();
  size_t colon = line.find(':');
  if (colon != line.npos)
    transfer->reply.headers[Text::Lower(Text::Trim(line.substr(0, colon)))] = Text::Trim(line.substr(colon + 1));
  return size * count;
}

int TakeProgress(void* user, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
  auto* transfer = static_cast<Transfer*>(user);
  if (total > 0) transfer->work->part = float(double(now) / double(total));
  return transfer->work->stopped ? 1 : 0;
}

std::string HostOf(const std::string& address) {
  std::string host;
  if (CURLU* url = curl_url()) {
    char *scheme = nullptr, *name = nullptr, *port = nullptr;
    if (curl_url_set(url, CURLUPART_URL, address.c_str(), 0) == CURLUE_OK &&
        curl_url_get(url, CURLUPART_SCHEME, &scheme, 0) == CURLUE_OK &&
        curl_url_get(url, CURLUPART_HOST, &name, 0) == CURLUE_OK &&
        curl_url_get(url, CURLUPART_PORT, &port, CURLU_DEFAULT_PORT) == CURLUE_OK)
      host = std::string(scheme) + "://" + name + ":" + port;
    curl_free(scheme);
    curl_free(name);
    curl_free(port);
    curl_url_cleanup(url);
  }
  return host;
}

void Prepare(Transfer& transfer) {
  const HttpRequest& request = transfer.work->request;
  if (!transfer.curl) transfer.curl = curl_easy_init();
  CURL* curl = transfer.curl;
  curl_easy_reset(curl);
  curl_slist_free_all(transfer.headers);
  transfer.headers = nullptr;
  transfer.reply = {};
  transfer.received = 0;
  if (transfer.file) std::fclose(transfer.file);
  transfer.file = request.file.empty() ? nullptr : std::fopen(PartPath(request).c_str(), "wb");

  auto add = [&](const Map<std::string, std::string>& headers) {
    for (const auto& [name, value] : headers)
      transfer.headers = curl_slist_append(transfer.headers, (name + (value.empty() ? ";" : ": " + value)).c_str());
  };
  add(request.headers);
  if (transfer.withSecrets) add(request.secretHeaders);
  transfer.headers = curl_slist_append(transfer.headers, "Expect:");

  curl_easy_setopt(curl, CURLOPT_URL, transfer.address.c_str());
  curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "");
  if (transfer.method != "GET") {
    // An empty body has no kind.
    if (transfer.body.empty()) transfer.headers = curl_slist_append(transfer.headers, "Content-Type:");
    curl_easy_setopt(curl, CURLOPT_POSTFIELDS, transfer.body.c_str());
    curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(transfer.body.size()));
    curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, transfer.method.c_str());
  }
  curl_easy_setopt(curl, CURLOPT_HTTPHEADER, transfer.headers);
  if (request.timeout > 0) curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, long(request.timeout * 1000));
  curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &TakeBody);
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, &transfer);
  curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, &TakeHeader);
  curl_easy_setopt(curl, CURLOPT_HEADERDATA, &transfer);
  curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, &TakeProgress);
  curl_easy_setopt(curl, CURLOPT_XFERINFODATA, &transfer);
  curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
  curl_easy_setopt(curl, CURLOPT_PRIVATE, &transfer);
}

// Gives the answer on the main thread.
void Answer(const std::shared_ptr<HttpWork>& work, HttpReply reply) {
  MainThread::Post([work, reply = std::move(reply)]() mutable {
    if (work->stopped) {
      reply = {};
      reply.end = eHttpEnd::Stopped;
    }
    if (!work->request.file.empty()) {
      std::string part = PartPath(work->request);
      if (!reply.Ok() || !Files::Rename(part, work->request.file)) Files::Delete(part);
    }
    work->running = false;
    auto done = std::move(work->done);
    work->progress = {};
    done(reply);
  });
}

// One thread moves all transfers.
class Network {
 public:
  Network() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
    std::thread([this] { Run(); }).detach();
  }

  void Add(std::unique_ptr<Transfer> transfer) {
    std::lock_guard guard(lock);
    fresh.push_back(std::move(transfer));
    curl_multi_wakeup(multi);
  }
  void Wake() { curl_multi_wakeup(multi); }

 private:
  void Run() {
    while (true) {
      std::deque<std::unique_ptr<Transfer>> added;
      {
        std::lock_guard guard(lock);
        added.swap(fresh);
      }
      for (auto& transfer : added) Start(std::move(transfer));
      int running = 0, left = 0;
      curl_multi_perform(multi, &running);
      while (CURLMsg* message = curl_multi_info_read(multi, &left))
        if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
      curl_multi_poll(multi, nullptr, 0, running ? 100 : 10000, nullptr);
    }
  }

  void Start(std::unique_ptr<Transfer> transfer) {
    Prepare(*transfer);
    curl_multi_add_handle(multi, transfer.release()->curl);
  }

  void Finish(CURL* curl, CURLcode result) {
    Transfer* found = nullptr;
    curl_easy_getinfo(curl, CURLINFO_PRIVATE, &found);
    std::unique_ptr<Transfer> transfer(found);
    curl_multi_remove_handle(multi, curl);
    HttpReply& reply = transfer->reply;
    long status = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    bool stopped = transfer->work->stopped;

    if (result == CURLE_OK && !stopped && FollowRedirect(*transfer, status)) {
      Start(std::move(transfer));
      return;
    }
    if (result != CURLE_OK && !stopped && transfer->tries++ < transfer->work->request.retries) {
      Start(std::move(transfer));
      return;
    }
    if (transfer->file) {
      if (std::fclose(transfer->file) != 0 && result == CURLE_OK) result = CURLE_WRITE_ERROR;
      transfer->file = nullptr;
    }
    if (result == CURLE_OK) {
      reply.end = eHttpEnd::Reply;
      reply.status = int(status);
    } else {
      reply = {};
      reply.error = curl_easy_strerror(result);
    }
    Answer(transfer->work, std::move(reply));
  }

  // Followed here rather than by the library, so that another host never gets the player's headers.
  static bool FollowRedirect(Transfer& transfer, long status) {
    char* next = nullptr;
    curl_easy_getinfo(transfer.curl, CURLINFO_REDIRECT_URL, &next);
    if (!next || status < 300 || status >= 400 || transfer.redirects++ >= MOST_REDIRECTS) return false;
    std::string address = next;
    if (!Text::StartsWith(address, "https://", true) && !Text::StartsWith(address, "http://", true)) return false;
    if (HostOf(address) != HostOf(transfer.address)) transfer.withSecrets = false;
    transfer.address = address;
    if (status == 303 || (status < 303 && transfer.method == "POST")) {
      transfer.method = "GET";
      transfer.body.clear();
    }
    return true;
  }

  CURLM* multi;
  std::mutex lock;
  std::deque<std::unique_ptr<Transfer>> fresh;
};

Network& TheNetwork() {
  static auto* network = new Network();  // its thread runs until the program ends
  return *network;
}
}  // namespace

bool HttpCall::Running() const { return work && work->running; }
float HttpCall::Progress() const { return work ? float(work->part) : 0; }
void HttpCall::Stop() {
  if (!Running() || work->stopped) return;
  work->stopped = true;
  TheNetwork().Wake();
}

HttpCall Http::Send(const HttpRequest& request, const Action<const HttpReply&>& done, const Action<float>& progress) {
  auto work = std::make_shared<HttpWork>();
  work->request = request;
  work->done = done;
  work->progress = progress;
  if (progress) followed.push_back({work});
  bool web = Text::StartsWith(request.address, "https://", true) || Text::StartsWith(request.address, "http://", true);
  if (offline || !web) {
    HttpReply reply;
    reply.error = offline ? "there is no network" : "this is not a web address";
    Answer(work, std::move(reply));
  } else if (fake) {
    HttpReply reply = fake(request);
    if (reply.Ok() && !request.file.empty()) Files::Write(PartPath(request), reply.body);
    Answer(work, std::move(reply));
  } else {
    auto transfer = std::make_unique<Transfer>();
    transfer->work = work;
    transfer->address = request.address;
    transfer->method = request.method;
    transfer->body = request.body;
    TheNetwork().Add(std::move(transfer));
  }
  return HttpWork::Call(work);
}

HttpReply Http::Get(const std::string& address, const Map<std::string, std::string>& headers, float timeout) {
  HttpRequest request;
  request.address = address;
  request.headers = headers;
  request.timeout = timeout;
  if (fake) return fake(request);
  if (offline) return {};
  Transfer transfer;
  transfer.work = std::make_shared<HttpWork>();
  transfer.work->request = request;
  transfer.address = address;
  transfer.method = "GET";
  Prepare(transfer);
  curl_easy_setopt(transfer.curl, CURLOPT_FOLLOWLOCATION, 1L);
  CURLcode result = curl_easy_perform(transfer.curl);
  long status = 0;
  curl_easy_getinfo(transfer.curl, CURLINFO_RESPONSE_CODE, &status);
  transfer.reply.end = result == CURLE_OK ? eHttpEnd::Reply : eHttpEnd::Failure;
  transfer.reply.status = int(status);
  if (result != CURLE_OK) transfer.reply.error = curl_easy_strerror(result);
  return transfer.reply;
}

void Http::SetOffline(bool now) { offline = now; }
bool Http::Offline() { return offline; }
void Http::SetFake(std::function<HttpReply(const HttpRequest&)> answers) { fake = std::move(answers); }
