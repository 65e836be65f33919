// HttpTransfer.h: one request on its way through the network, by the library curl. Http.cpp lets curl run.
#pragma once
#include <curl/curl.h>

#include <chrono>
#include <cstdio>

#include "engine/net/HttpWork.h"

// It may take several tries, each with several redirects.
class HttpTransfer {
 public:
  const std::shared_ptr<HttpWork> work;
  CURL* const curl = curl_easy_init();

  explicit HttpTransfer(std::shared_ptr<HttpWork> work) : work(std::move(work)) { StartTry(); }
  ~HttpTransfer();

  // To be called when curl has finished. Gives true if curl must run again, for a redirect or another try.
  bool PrepareNext(CURLcode curlResult);

  // The answer, after PrepareNext has given false.
  HttpReply TakeReply();
  // The file with the reply's bytes now belongs to the caller. Empty when there is none.
  std::string TakeDownload() { return std::exchange(download, ""); }

 private:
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

  // ---- The file for the reply's bytes, if the request wants one

  void OpenFile();
  // Gives false when a file is wanted, and not all of it is on the disk.
  bool CloseFile();

  // ---- Called by curl. The first two end the transfer if they don't give back the number of bytes that they got.

  static size_t TakeBody(char* data, size_t size, size_t count, void* user);
  static size_t TakeHeader(char* data, size_t size, size_t count, void* user);

  // Ends the transfer if it gives back anything but 0.
  static int TakeProgress(void* user, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t);

  // What is sent now. Redirects change it.
  std::string address, method, body;
  bool withSecrets = true;
  curl_slist* headers = nullptr;

  int failedTries = 0, redirects = 0;
  std::chrono::steady_clock::time_point tryStart;

  HttpReply reply;
  std::string error;  // a reason of ours; otherwise curl's `result` tells it
  CURLcode result = CURLE_OK;
  long status = 0;
  size_t receivedBytes = 0;
  std::string download;  // the file's path while its bytes are still coming
  std::FILE* file = nullptr;
};
