// HttpWork.h: one request, as Http.cpp and HttpTransfer.cpp share it.
#pragma once
#include <atomic>

#include "engine/net/Http.h"

// The main thread makes it, and the network thread works on it.
struct HttpWork {
  HttpRequest request;
  std::atomic<bool> isStopped = false;
  std::atomic<float> progress = 0;  // of the download, from 0 to 1
  // Only for the main thread.
  Action<const HttpReply&> onDone;
  Action<float> onProgress;
  bool isSent = false;  // the network thread knows of it
  bool isAnswered = false;

  // What the game gets of it.
  static HttpCall MakeCall(std::shared_ptr<HttpWork> work) {
    HttpCall call;
    call.work = std::move(work);
    return call;
  }
};

inline HttpReply FailureWith(const std::string& error) {
  HttpReply failure;
  failure.error = error;
  return failure;
}
