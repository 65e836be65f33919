// UWRManager.h: sends requests to the game's own servers, and downloads what they offer. (UWR is a request, its tries
// included.)
//
//   UWRReply reply = co_await UWRManager::I->Send("GET", url);             // for routines and tasks
//   UWRManager::I->GetData(url, Do(this, [this](const std::string& text) { … }), {this, &Shop::OnFail});
//   UWRManager::I->PostJsonData(url, Json::Write(body), onSuccess, onFail, UWROptions::Account());
//
// Callbacks are kept until the answer comes. `Do(this, …)` makes one that does nothing once `this` is destroyed.
//
// Every request gets one answer: the text of the reply, or a failure when all tries are used up. If the game's servers gave no
// answer, or one with a status of 500 or more, this class also asks whether they are still open. If they refused the player's
// token (status 401), it has the player logged in anew. Other failures have no such consequence. The log tells how each request
// has ended.
//
// Of the same method and address only one request runs at a time. A second GET of the same player waits for the first one's
// answer. Any other request takes the place of the running one, which fails.
#pragma once
#include "engine/core/Map.h"
#include "engine/net/Http.h"
#include "framework/core/Singleton.h"

class AudioClip;

struct UWROptions {
  bool useCustomHeader = false;  // tells who the player is
  int retryCount = 2;            // tries after the first one
  int timeout = 5;               // seconds for each try; 0: waits without end
  bool isLogin = false;          // logs in the account, with the token that its guest has just got
  bool writesCopy = false;       // uploads the account's copy; see Agreement::HashToTell
  static UWROptions Account(int timeout = 5) { return {true, 2, timeout}; }
};

struct UWRReply {
  bool ok = false;
  int status = 0;  // of HTTP, such as 404 for a call that the server doesn't know; 0 without an answer
  std::string text;
  explicit operator bool() const { return ok; }
};

// Tells the servers who sends a request. Both texts are secret.
struct UWRCaller {
  std::string token;     // of the player's login; "" while not logged in
  std::string dataHash;  // the version of the account's copy that this device knows
  bool operator==(const UWRCaller&) const = default;
};

class UWRManager : public SingletonMono<UWRManager> {
  FIELDS(UWRManager)
  static constexpr const char* HeaderTokenAuthorized = "authorization";
  static constexpr const char* HeaderDataHash = "x-data-hash";
  static std::string TokenAuthorized();  // of the player's login; "" while the player is not logged in

  // `method` is GET, POST, PUT or DELETE; `body` is JSON. Without a network the request fails at once.
  Task<UWRReply> Send(std::string method, std::string url, std::string body = "", UWROptions options = {});

  // ---- The same with callbacks
  using OnText = Action<const std::string&>;
  void GetData(const std::string& url, const OnText& onSuccess, const Action<>& onFail = {}, UWROptions options = {});
  void GetByteData(const std::string& url, const OnText& onSuccess, const Action<>& onFail = {}, int retryCount = 2,
                   int timeout = 5);
  void GetDataSound(const std::string& url, const Action<Res<AudioClip>>& onSuccess, const Action<>& onFail = {},
                    UWROptions options = {});
  void PostData(const std::string& url, const OnText& onSuccess, const Action<>& onFail = {}, UWROptions options = {});
  void PostJsonData(const std::string& url, const std::string& jsonBody, const OnText& onSuccess, const Action<>& onFail = {},
                    UWROptions options = {});
  void PutJsonData(const std::string& url, const std::string& jsonBody, const OnText& onSuccess, const Action<>& onFail = {},
                   UWROptions options = {});
  void DeleteJsonData(const std::string& url, const std::string& jsonBody, const OnText& onSuccess, const Action<>& onFail = {},
                      UWROptions options = {});

  // ---- Breaks requests off. They fail.
  void TryStopUWR(const std::string& url, const std::string& method);
  void StopAllUWR();

 private:
  struct UWREntry {
    std::string method, url, body;
    UWROptions options;
    UWRCaller caller;  // in whose name the last try was sent; empty if the request doesn't tell
    HttpCall uwr;
    HttpReply reply;
    bool answered = false;  // The last try has an answer, be it a failure.
    bool stopped = false;

    std::string Key() const { return KeyOf(method, url); }
  };
  struct Running {
    std::shared_ptr<UWREntry> entry;
    Task<UWRReply> answer;
  };

  static std::string KeyOf(const std::string& method, const std::string& url) { return method + "_" + url; }
  static bool CanShare(const UWREntry& running, const std::string& method, const UWROptions& options);
  Task<UWRReply> Run(std::shared_ptr<UWREntry> entry);
  void Try(const std::shared_ptr<UWREntry>& entry);
  void Remove(const std::shared_ptr<UWREntry>& entry);
  static void Stop(UWREntry& entry);
  static void CheckServerAfterFailure(const UWREntry& entry);
  Task<> Tell(Task<UWRReply> answer, OnText onSuccess, Action<> onFail);
  void SendJson(const char* method, const std::string& url, const std::string& jsonBody, const OnText& onSuccess,
                const Action<>& onFail, UWROptions options);

  Map<std::string, Running> uwrDict;  // by KeyOf
};
