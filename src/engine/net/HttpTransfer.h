// HttpTransfer.h: one request on its way through the network, by the library curl. HttpNetwork.cpp lets curl run.
#pragma once
#include <curl/curl.h>

#include <chrono>

#include "engine/net/HttpWork.h"

// It may take several tries, each with several redirects.
class HttpTransfer {
 public:
  const std::shared_ptr<HttpWork> work;
  CURL* const curl = curl_easy_init();

  explicit HttpTransfer(std::shared_ptr<HttpWork> work);
  ~HttpTransfer();

  // To be called when curl has finished. Gives true if curl must run again, for a redirect or another try.
  bool PrepareNext(CURLcode curlResult);

  struct Result {
    HttpReply reply;
    std::shared_ptr<Download> download;  // the reply's bytes, if the request wants them in a file
  };
  // After PrepareNext has given false.
  Result Finish();

 private:
  // What is sent now. Redirects change it.
  struct Hop {
    std::string address, method, body;
    bool withSecrets = true;
  };

  void StartTry();
  // Tells curl what to send, and forgets what has come so far.
  void Prepare();
  void SetHeadersAndBody();
  void AddHeaders(const Map<std::string, std::string>& added);
  void SetConnection();
  void SetCallbacks();

  // Gives true if the reply was a redirect that is followed. Curl could do so itself, but it would send the player's secret
  // headers to another host, too.
  bool FollowRedirect();
  // Gives false if the transfer must end.
  bool TakeBytes(std::string_view bytes);
  int Status() const;

  // ---- Called by curl. The first two end the transfer if they don't give back the number of bytes that they got.

  static size_t TakeBody(char* data, size_t size, size_t count, void* user);
  static size_t TakeHeader(char* data, size_t size, size_t count, void* user);

  // Ends the transfer if it gives back anything but 0.
  static int TakeProgress(void* user, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t);

  Hop hop;
  curl_slist* headers = nullptr;
  int failedTries = 0, redirects = 0;
  std::chrono::steady_clock::time_point tryStart;

  // ---- What has come so far

  HttpReply reply;
  size_t receivedBytes = 0;
  std::shared_ptr<Download> download;  // none if the request wants no file
  std::string error;                   // a reason of ours, with which another try would fail, too
  CURLcode result = CURLE_OK;
};
