/*
 * Carries a reply from whichever thread has it to the main thread, where the request's handler
 * gets it at most once.
 */
#include "engine/net/HttpWork.h"

#include "engine/routines/MainThread.h"

// On the main thread.
static void TakeAnswer(HttpWork& work, HttpReply reply, Download* download) {
  if (work.isAnswered) return;
  // A stop wins even over a reply that has already arrived, as long as the handler hasn't been
  // called.
  if (work.isStopped) {
    reply = {};
    reply.end = eHttpEnd::Stopped;
  }
  const bool isFileWanted = download && reply.HasContent();
  if (isFileWanted && !download->Accept()) reply = FailureWith("the file can't be written");
  work.isAnswered = true;
  work.onProgress = {};
  // The handler leaves the work before it runs, so what it captured is freed afterwards even if an
  // HttpCall still holds the work.
  const Action<const HttpReply&> onDone = std::move(work.onDone);
  work.onDone = {};
  onDone(reply);
}

void HttpWork::Answer(const std::shared_ptr<HttpWork>& work, HttpReply reply, std::shared_ptr<Download> download) {
  MainThread::Post([work, reply = std::move(reply), download = std::move(download)]() mutable {
    TakeAnswer(*work, std::move(reply), download.get());
  });
}

HttpCall HttpWork::MakeCall(std::shared_ptr<HttpWork> work) {
  HttpCall call;
  call.work = std::move(work);
  return call;
}

HttpReply FailureWith(const std::string& error) {
  HttpReply failure;
  failure.error = error;
  return failure;
}
