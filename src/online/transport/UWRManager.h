// UWRManager.h: the way to the game's own servers and to what they offer for download.
//
//   UWRManager::I->GetData(url, Do(this, [this](const std::string& text) { … }), {this, &Shop::OnFail});
//   UWRReply reply = co_await UWRManager::I->Send("GET", url);             // the same for routines and tasks
//   UWRManager::I->PostJsonData(url, Json::Write(body), onSuccess, onFail, UWROptions::Account());
//
// Every request ends in one answer: the reply's bytes, or a failure once all tries are used up. One that fails for good
// may close the way to the servers, or lead to a new login. Only one request of a method and address runs at a time: an
// equal GET shares the answer of the running one; any other takes its place, and the old one fails.
#pragma once
#include "engine/core/Map.h"
#include "engine/net/Http.h"
#include "framework/core/Singleton.h"

class AudioClip;

struct UWROptions {
  bool useCustomHeader = false;  // tells who the player is
  int retryCount = 2;            // further tries
  int timeout = 5;               // seconds for each; 0 waits without end
  bool asNextGuest = false;      // who takes the player's place with this answer: see AuthenManager::NextGuestKey
  bool writesCopy = false;       // of his progress, in place of the one whose hash it tells
  static UWROptions Account(int timeout = 5) { return {true, 2, timeout}; }
};

struct UWRReply {
  bool ok = false;
  std::string text;
  explicit operator bool() const { return ok; }
};

class UWRManager : public SingletonMono<UWRManager> {
  FIELDS(UWRManager)
  static constexpr const char* HeaderTokenAuthorized = "authorization";
  static constexpr const char* HeaderDataHash = "x-data-hash";
  static std::string TokenAuthorized();  // "" while the player is not logged in

  // The method is GET, POST, PUT or DELETE; a body is JSON. Without a network it fails at once.
  Task<UWRReply> Send(std::string method, std::string url, std::string body = "", UWROptions options = {});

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

  // These requests fail now.
  void TryStopUWR(const std::string& url, const std::string& method);
  void StopAllUWR();

 private:
  struct UWREntry {
    std::string method, url, body;
    UWROptions options;
    std::string account;  // that the last try was sent with
    HttpCall uwr;
    HttpReply reply;
    bool answered = false, stopped = false;
  };
  struct Running {
    std::shared_ptr<UWREntry> entry;
    Task<UWRReply> answer;
  };

  Task<UWRReply> Run(std::shared_ptr<UWREntry> entry);
  void Try(const std::shared_ptr<UWREntry>& entry);
  void Remove(const std::shared_ptr<UWREntry>& entry);
  static void Stop(UWREntry& entry);
  static void CheckServerAfterFailure(const UWREntry& entry);
  Task<> Tell(Task<UWRReply> answer, OnText onSuccess, Action<> onFail);
  void SendJson(const char* method, const std::string& url, const std::string& jsonBody, const OnText& onSuccess,
                const Action<>& onFail, UWROptions options);

  Map<std::string, Running> uwrDict;  // by method and address
};
