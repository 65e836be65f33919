/*
 * Sends requests, tries them again and gives each caller one answer. Send either joins a running
 * request or starts Run, which makes one Try after another until a reply is good, the request is
 * stopped or the tries are used up. uwrDict holds what is running, by method and address, and both
 * Send and the stop methods work on it. The methods with callbacks are thin covers that pass the
 * task of Send to Tell.
 */
#include "online/transport/UWRManager.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "online/records/ServerRecords.h"
#include "online/transport/OnlineConfig.h"
#include "online/transport/ServerAccount.h"
#include "online/transport/ServerStatusChecker.h"

FIELDS_OF(UWRManager)

std::string UWRManager::TokenAuthorized() { return ServerAccount::Key(); }

namespace {
// Both parts that tell who the player is.
struct Caller {
  std::string token, hash;
  explicit Caller(const UWROptions& options = {})
      : token(options.asNextGuest ? ServerAccount::NextGuestKey() : UWRManager::TokenAuthorized()),
        hash(options.asNextGuest ? "" : ServerAccount::DataHash(options.writesCopy)) {}
  // The line break keeps the parts apart: "a" with "bc" must not equal "ab" with "c".
  std::string Both() const { return token + "\n" + hash; }
};
}  // namespace

// ---- One request

Task<UWRReply> UWRManager::Send(std::string method, std::string url, std::string body, UWROptions options) {
  // Nothing is sent here, so the caller gets a plain failure, and neither a server check nor a new
  // login follows.
  if (!DeviceInfo::Online() || !OnlineConfig::IsSafe(url)) co_return UWRReply();

  // The body is no part of the key: two POSTs to one address collide even if they carry different
  // data.
  std::string key = method + "_" + url;
  Task<UWRReply> answer;
  if (Running* running = uwrDict.Find(key)) {
    UWREntry& same = *running->entry;
    // An answer may be shared only if it was asked for in the same name. Requests that tell the
    // player must also agree in key and hash, or one account could receive another's data.
    bool joins = method == "GET" && same.options.useCustomHeader == options.useCustomHeader &&
                 (!options.useCustomHeader || same.account == Caller(options).Both());
    if (joins) answer = running->answer;
    else Stop(same);
  }
  // An empty task counts as done, so this is the case in which no running request was joined.
  if (answer.Done()) {
    auto entry = std::make_shared<UWREntry>();
    entry->method = method;
    entry->url = url;
    entry->body = body;
    entry->options = options;
    answer = Run(entry);
    // Takes the place of a stopped request under the same key; that one's Run may still be
    // waiting.
    uwrDict.Set(key, {entry, answer});
  }
  UWRReply reply = co_await answer;
  co_return reply;
}

Task<UWRReply> UWRManager::Run(std::shared_ptr<UWREntry> entry) {
  UWREntry* running = entry.get();
  const std::string player = entry->options.useCustomHeader ? ServerAccount::UserId() : "";
  // With retryCount 2, `left` goes 2, 1, 0: three tries in all. A negative count still gives one.
  for (int left = std::max(entry->options.retryCount, 0); left >= 0; left--) {
    Try(entry);
    // The plain pointer stays valid because this coroutine holds its own share of the entry while
    // it waits.
    co_await Until([running] { return running->answered || running->stopped; });
    if (entry->stopped || entry->reply.Ok()) break;
    if (!player.empty() && player != ServerAccount::UserId()) break;  // another try would be in somebody else's name
  }
  // Removed before anything is returned, so that an equal request made in answer to this one
  // starts anew and doesn't join a finished one.
  Remove(entry);
  // Being stopped says nothing about the servers, so it leads to no check of them.
  if (entry->stopped) co_return UWRReply();
  if (!entry->reply.Ok()) {
    CheckServerAfterFailure(*entry);
    co_return UWRReply();
  }
  UWRReply reply{true, std::move(entry->reply.body)};
  co_return reply;
}

void UWRManager::Try(const std::shared_ptr<UWREntry>& entry) {
  HttpRequest request{entry->url, entry->method, entry->body};
  request.timeout = float(entry->options.timeout);
  if (!entry->body.empty()) request.headers["Content-Type"] = "application/json";
  // Key and hash go only to the API's addresses. For others, such as downloads, the option has no
  // effect here.
  if (entry->options.useCustomHeader && OnlineConfig::IsURLForAPI(entry->url)) {
    // Read anew for each try, so a key renewed between two tries is used by the next.
    Caller caller(entry->options);
    entry->account = caller.Both();
    if (!caller.token.empty()) request.secretHeaders[HeaderTokenAuthorized] = caller.token;
    if (!caller.hash.empty()) request.secretHeaders[HeaderDataHash] = caller.hash;
  }
  // Has to come before the sending: the last try left it true, and Run would take the old reply
  // for the new one.
  entry->answered = false;
  // The callback shares the entry, so a late reply still finds it after Run has ended.
  entry->uwr = Http::Send(request, Do(this, [entry](const HttpReply& reply) {
    entry->reply = reply;
    entry->answered = true;
  }));
}

// A server may refuse each key: it is not asked for one after the other.
static void RenewKey() {
  constexpr double PAUSE = 30;  // seconds
  static double next = 0;
  // A refusal at second 100 renews the key; further ones before second 130 are passed over. `next`
  // starts at 0, so the first always gets through.
  if (Clock::SinceStart() < next) return;
  next = Clock::SinceStart() + PAUSE;
  ServerAccount::RenewKey();
}

// The account that was refused may have been replaced meanwhile. The login's own requests carry none.
void UWRManager::CheckServerAfterFailure(const UWREntry& entry) {
  // A failed download from elsewhere tells nothing about the game's servers or the player's key.
  if (!OnlineConfig::IsURLForAPI(entry.url)) return;
  if (entry.reply.status >= int(eResponseCode::ERR_INTERNAL_SERVER)) ServerStatusChecker::OnCheckStatus();
  else if (entry.reply.status == int(eResponseCode::ERR_UNAUTHORIZED) && entry.options.useCustomHeader &&
           entry.account == Caller().Both())
    RenewKey();
}

// ---- Ends

void UWRManager::Remove(const std::shared_ptr<UWREntry>& entry) {
  std::string key = entry->method + "_" + entry->url;
  Running* running = uwrDict.Find(key);
  // A request that was replaced gets here after its successor has taken the key. Comparing the
  // entries keeps it from removing that one.
  if (running && running->entry == entry) uwrDict.Remove(key);
}

void UWRManager::Stop(UWREntry& entry) {
  // The flag ends the wait in Run, which then makes no further try and returns a failure.
  entry.stopped = true;
  entry.uwr.Stop();
}

void UWRManager::TryStopUWR(const std::string& url, const std::string& method) {
  std::string key = method + "_" + url;
  Running* running = uwrDict.Find(key);
  if (!running) return;
  Stop(*running->entry);
  // Only after Stop, as the entry is reached through the map.
  uwrDict.Remove(key);
}

void UWRManager::StopAllUWR() {
  for (auto& [key, running] : uwrDict) Stop(*running.entry);
  uwrDict.Clear();
}

// ---- With callbacks

Task<> UWRManager::Tell(Task<UWRReply> answer, OnText onSuccess, Action<> onFail) {
  // Task and callbacks are taken by value: the caller's references may be gone by the time the
  // answer arrives.
  UWRReply reply = co_await answer;
  if (reply) onSuccess(reply.text);
  else onFail();
}

void UWRManager::GetData(const std::string& url, const OnText& onSuccess, const Action<>& onFail, UWROptions options) {
  Tell(Send("GET", url, "", options), onSuccess, onFail);
}
void UWRManager::GetByteData(const std::string& url, const OnText& onSuccess, const Action<>& onFail, int retryCount, int timeout) {
  // Always without the player's key and hash, as the first option is false.
  Tell(Send("GET", url, "", {false, retryCount, timeout}), onSuccess, onFail);
}
void UWRManager::GetDataSound(const std::string& url, const Action<Res<AudioClip>>& onSuccess, const Action<>& onFail,
                              UWROptions options) {
  OnText onBytes = Do(this, [=](const std::string& bytes) {
    // Bytes that give no clip count as a failure, though the request itself succeeded.
    if (Res<AudioClip> clip = AudioClip::FromBytes(bytes, url)) onSuccess(clip);
    else onFail();
  });
  Tell(Send("GET", url, "", options), onBytes, onFail);
}
void UWRManager::PostData(const std::string& url, const OnText& onSuccess, const Action<>& onFail, UWROptions options) {
  // The empty body also means that no content type is set.
  Tell(Send("POST", url, "", options), onSuccess, onFail);
}

void UWRManager::SendJson(const char* method, const std::string& url, const std::string& jsonBody, const OnText& onSuccess,
                          const Action<>& onFail, UWROptions options) {
  // Fails at once, within the caller's own call, and a running request to that address goes on
  // undisturbed.
  if (jsonBody.empty()) onFail();
  else Tell(Send(method, url, jsonBody, options), onSuccess, onFail);
}
void UWRManager::PostJsonData(const std::string& url, const std::string& jsonBody, const OnText& onSuccess, const Action<>& onFail,
                              UWROptions options) {
  SendJson("POST", url, jsonBody, onSuccess, onFail, options);
}
void UWRManager::PutJsonData(const std::string& url, const std::string& jsonBody, const OnText& onSuccess, const Action<>& onFail,
                             UWROptions options) {
  SendJson("PUT", url, jsonBody, onSuccess, onFail, options);
}
void UWRManager::DeleteJsonData(const std::string& url, const std::string& jsonBody, const OnText& onSuccess,
                                const Action<>& onFail, UWROptions options) {
  SendJson("DELETE", url, jsonBody, onSuccess, onFail, options);
}
