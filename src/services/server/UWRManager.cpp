// UWRManager.cpp: runs requests with their tries, and looks into what has failed.
#include "services/server/UWRManager.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "services/messages/ServerRecords.h"
#include "services/server/OnlineConfig.h"
#include "services/server/ServerAccount.h"
#include "services/server/ServerStatusChecker.h"

FIELDS_OF(UWRManager)

std::string UWRManager::TokenAuthorized() { return ServerAccount::Token(); }

// Asks for the token and hash of this moment. Requests of the login get an empty hash, and Try
// then leaves that header out.
static UWRCaller CallerOf(const UWROptions& options) {
  if (options.isLogin) return {.token = ServerAccount::TokenInLogin(), .dataHash = ""};
  return {.token = ServerAccount::Token(), .dataHash = ServerAccount::DataHash(options.writesCopy)};
}

// ---- One request

// For those who look for a fault. The address goes without its query, which may tell who the player is.
static void LogEnd(const std::string& method, const std::string& url, const std::string& end) {
  Log::Info(method + " " + url.substr(0, url.find_first_of("?#")) + ": " + end);
}

// Our servers refuse most things with status 200, and a reason in place of data. Other bodies are left out of the log: a proxy's page
// may repeat the address, with the secrets in its query.
static std::string RefusalIn(const HttpReply& reply) {
  // This serves the log only. A refusal with status 200 still goes to the caller as a success,
  // with its body.
  constexpr size_t LONGEST = 500;  // Longer answers hold data.
  if (!reply.body.starts_with('{') || reply.body.size() > LONGEST) return "";
  const std::optional<ServerResponseData> answer = ReadReply<ServerResponseData>(reply.body);
  const bool isRefusal = answer && !answer->IsSuccess();
  return isRefusal ? Text::Format(", refused: {0} {1}", answer->statusCode, answer->message) : "";
}

// The arguments are taken by value, because the coroutine still needs them after the caller's own
// strings may be gone.
Task<UWRReply> UWRManager::Send(std::string method, std::string url, std::string body, UWROptions options) {
  const bool isSafe = OnlineConfig::IsSafe(url);
  if (!isSafe || !DeviceInfo::Online()) {
    LogEnd(method, url, isSafe ? "not sent, there is no network" : "not sent, the address isn't safe");
    // This ends before Run, so a missing network never makes the game ask for the servers' status.
    co_return UWRReply();
  }

  const std::string key = KeyOf(method, url);
  Running* running = uwrDict.Find(key);
  // A finished task doesn't count as running, or a new request would get an old reply.
  const bool isRunning = running && !running->answer.Done();
  if (isRunning && CanShare(*running->entry, method, options)) {
    // Run takes the entry out of `uwrDict` before the answer is there, so `running` must not be
    // used after the wait. This copy of the task stays.
    Task<UWRReply> sharedAnswer = running->answer;
    UWRReply reply = co_await sharedAnswer;
    co_return reply;
  }
  // The newer request wins. If two POSTs go to the same address, the first one's caller gets an
  // empty reply, which counts as a failure.
  if (isRunning) Stop(*running->entry);

  auto entry = std::make_shared<UWREntry>();
  entry->method = method;
  entry->url = url;
  entry->body = body;
  entry->options = options;
  Task<UWRReply> answer = Run(entry);
  uwrDict.Set(key, {entry, answer});
  UWRReply reply = co_await answer;
  co_return reply;
}

// Would a new request get the same answer as the running one?
bool UWRManager::CanShare(const UWREntry& running, const std::string& method, const UWROptions& options) {
  // The key holds no body, so two requests of another method may differ in what they send.
  if (method != "GET" || running.options.useCustomHeader != options.useCustomHeader) return false;
  // Try notes the caller at each try. If the token or the hash has changed since, the answer could
  // be meant for someone else, and the request is made anew.
  return !options.useCustomHeader || running.caller == CallerOf(options);
}

Task<UWRReply> UWRManager::Run(std::shared_ptr<UWREntry> entry) {
  UWREntry* running = entry.get();
  const std::string player = entry->options.useCustomHeader ? ServerAccount::UserId() : "";
  // With a `retryCount` of 2 there are up to three tries, and a negative one still gives one. The
  // next try follows without a pause.
  for (int triesLeft = 1 + std::max(entry->options.retryCount, 0); triesLeft > 0; triesLeft--) {
    Try(entry);
    co_await Until([running] { return running->answered || running->stopped; });
    // `stopped` ends the loop whatever `reply` holds, which may be left from an earlier try.
    if (entry->stopped || entry->reply.Ok()) break;
    const bool isOtherPlayer = !player.empty() && player != ServerAccount::UserId();
    if (isOtherPlayer) break;  // Another try would be made in that player's name.
  }
  // The key is free before the waiting callers go on, so they can send the same request again at
  // once.
  Remove(entry);
  // RefusalIn must read the body here, before it is moved into the reply below.
  LogEnd(entry->method, entry->url, entry->stopped ? "stopped" : entry->reply.Outcome() + RefusalIn(entry->reply));
  if (entry->stopped) co_return UWRReply();
  if (!entry->reply.Ok()) {
    // Reached only after the last try. A failure that a later try has made good isn't looked into.
    CheckServerAfterFailure(*entry);
    UWRReply failure{.status = entry->reply.status};
    co_return failure;
  }
  UWRReply reply{true, entry->reply.status, std::move(entry->reply.body)};
  co_return reply;
}

// Builds the request anew for each try, so a token that has changed in the meantime is used by the
// next one.
void UWRManager::Try(const std::shared_ptr<UWREntry>& entry) {
  HttpRequest request{entry->url, entry->method, entry->body};
  request.timeout = float(entry->options.timeout);
  if (!entry->body.empty()) request.headers["Content-Type"] = "application/json";
  // The token and the hash go to the game's own servers only, even if the options ask for them at
  // another address.
  if (entry->options.useCustomHeader && OnlineConfig::IsURLForAPI(entry->url)) {
    const UWRCaller caller = CallerOf(entry->options);
    entry->caller = caller;
    if (!caller.token.empty()) request.secretHeaders[HeaderTokenAuthorized] = caller.token;
    if (!caller.dataHash.empty()) request.secretHeaders[HeaderDataHash] = caller.dataHash;
  }
  // Must be reset before sending: the last try has left it true, and Run would take that try's
  // reply for the new one.
  entry->answered = false;
  // The callback holds the entry itself, so the entry outlives a Run that has ended early.
  entry->uwr = Http::Send(request, Do(this, [entry](const HttpReply& reply) {
    entry->reply = reply;
    entry->answered = true;
  }));
}

// Not too often, since a server that refuses one token may refuse all.
static void LogInAnew() {
  constexpr double PAUSE = 30;  // seconds
  static double earliest = 0;
  // Example: a login at second 100 sets `earliest` to 130. A refusal at 110 does nothing, one at
  // 130 logs in again.
  if (Clock::SinceStart() < earliest) return;
  earliest = Clock::SinceStart() + PAUSE;
  ServerAccount::LogInAnew();
}

void UWRManager::CheckServerAfterFailure(const UWREntry& entry) {
  // Failures elsewhere say nothing about the game's servers.
  if (!OnlineConfig::IsURLForAPI(entry.url)) return;
  constexpr int NO_ANSWER = 0;
  // Here the servers count as open until the status is known. After an error of the server itself,
  // below, the status is unknown until then.
  if (entry.reply.status == NO_ANSWER) return ServerStatusChecker::OnNoAnswer();
  if (entry.reply.status >= int(eResponseCode::ERR_INTERNAL_SERVER)) return ServerStatusChecker::OnCheckStatus();
  // Only the token in use counts: the player may have another one by now. The requests of the login itself carry another one, or
  // none.
  const bool isRefused = entry.reply.status == int(eResponseCode::ERR_UNAUTHORIZED);
  // Example: a request went out with an old token, and a login has brought a new one since. The
  // refusal of the old one must not start another login.
  const bool isTokenInUse = entry.options.useCustomHeader && entry.caller.token == TokenAuthorized();
  if (isRefused && isTokenInUse) LogInAnew();
}

// ---- Ends

void UWRManager::Remove(const std::shared_ptr<UWREntry>& entry) {
  const Running* running = uwrDict.Find(entry->Key());
  // Send may have put a newer request under the same key. Without this check the end of the
  // stopped one would take out the newer one, and TryStopUWR could no longer find it.
  const bool isReplaced = running && running->entry != entry;
  if (running && !isReplaced) uwrDict.Remove(entry->Key());
}

void UWRManager::Stop(UWREntry& entry) {
  // This flag wakes Run, which then ends without a further try. The entry stays in `uwrDict`;
  // whoever calls this replaces or removes it.
  entry.stopped = true;
  entry.uwr.Stop();
}

void UWRManager::TryStopUWR(const std::string& url, const std::string& method) {
  const std::string key = KeyOf(method, url);
  const Running* running = uwrDict.Find(key);
  if (!running) return;
  // Stop comes before the removal, since `running` points into `uwrDict`.
  Stop(*running->entry);
  uwrDict.Remove(key);
}

void UWRManager::StopAllUWR() {
  // The entries are cleared after the loop, because removing them within it would disturb the walk
  // through the table.
  for (auto& [key, running] : uwrDict) Stop(*running.entry);
  uwrDict.Clear();
}

// ---- With callbacks

Task<> UWRManager::Tell(Task<UWRReply> answer, OnText onSuccess, Action<> onFail) {
  UWRReply reply = co_await answer;
  // `onFail` is also called for a request that was stopped or never sent. `onSuccess` may get a
  // refusal, so it has to read the status in the text.
  if (reply) onSuccess(reply.text);
  else onFail();
}

void UWRManager::GetData(const std::string& url, const OnText& onSuccess, const Action<>& onFail, UWROptions options) {
  Tell(Send("GET", url, "", options), onSuccess, onFail);
}
// The bytes come in a string, which may hold zeros. The other options keep their defaults.
void UWRManager::GetByteData(const std::string& url, const OnText& onSuccess, const Action<>& onFail, int retryCount, int timeout) {
  Tell(Send("GET", url, "", {.retryCount = retryCount, .timeout = timeout}), onSuccess, onFail);
}
void UWRManager::GetDataSound(const std::string& url, const Action<Res<AudioClip>>& onSuccess, const Action<>& onFail,
                              UWROptions options) {
  // A request that went well still ends in `onFail` if no clip can be made from its bytes.
  OnText onBytes = Do(this, [=](const std::string& bytes) {
    if (Res<AudioClip> clip = AudioClip::FromBytes(bytes, url)) onSuccess(clip);
    else onFail();
  });
  Tell(Send("GET", url, "", options), onBytes, onFail);
}
void UWRManager::PostData(const std::string& url, const OnText& onSuccess, const Action<>& onFail, UWROptions options) {
  Tell(Send("POST", url, "", options), onSuccess, onFail);
}

void UWRManager::SendJson(const char* method, const std::string& url, const std::string& jsonBody, const OnText& onSuccess,
                          const Action<>& onFail, UWROptions options) {
  // Without a body nothing is sent, and `onFail` runs before this call returns. That holds for
  // DELETE too.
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
