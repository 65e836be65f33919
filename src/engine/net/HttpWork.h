// HttpWork.h: one request, from Http::Send until its answer. The network (HttpNetwork.h) or a fake (HttpFake.h) works on it.
#pragma once
#include <atomic>

#include "engine/net/Download.h"
#include "engine/net/Http.h"

struct HttpWork {
  HttpRequest request;
  std::atomic<bool> isStopped = false;
  std::atomic<float> progress = 0;  // of the download, from 0 to 1
  // Only for the main thread.
  Action<const HttpReply&> onDone;
  Action<float> onProgress;
  bool isAnswered = false;

  // Gives the request its one answer, in the next frame. Later answers to it are dropped. Any thread may call this. If the
  // reply's bytes went into a file, that takes its place with the answer.
  static void Answer(const std::shared_ptr<HttpWork>& work, HttpReply reply, std::shared_ptr<Download> download = {});
  // What the game gets of it.
  static HttpCall MakeCall(std::shared_ptr<HttpWork> work);
};

HttpReply FailureWith(const std::string& error);
