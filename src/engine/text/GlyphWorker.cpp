/*
 * Passes jobs from Draw through a queue to one thread, whose pictures go back by MainThread::Post.
 * `unfinished` counts a job until its picture is posted, and Finish waits for it to reach 0.
 */
#include "engine/text/GlyphWorker.h"

#include <memory>
#include <unordered_map>

#include "engine/core/Log.h"
#include "engine/routines/MainThread.h"
#include "engine/text/FontFace.h"

GlyphWorker::~GlyphWorker() {
  // `thread` is the last member, so it is joined before the queue and the mutex are destroyed.
  thread.request_stop();
  hasWork.notify_all();
}

void GlyphWorker::Draw(FontFace* face, uint32_t glyph) {
  std::lock_guard lock(mutex);
  waiting.push_back({face, glyph});
  unfinished++;
  if (!thread.joinable()) thread = std::jthread([this](std::stop_token stop) { Run(stop); });
  hasWork.notify_one();
}

void GlyphWorker::Finish() {
  std::unique_lock lock(mutex);
  isDone.wait(lock, [this] { return unfinished == 0; });
}

void GlyphWorker::Run(std::stop_token stop) {
  // Only this thread uses them, so they need no lock.
  std::unordered_map<FontFace*, std::unique_ptr<GlyphMaker>> makers;
  auto draw = [&makers](const Job& job) -> GlyphPicture {
    try {
      std::unique_ptr<GlyphMaker>& maker = makers[job.face];
      if (!maker) maker = std::make_unique<GlyphMaker>(job.face->File(), job.face->Weight());
      return maker->Make(job.glyph);
    } catch (const std::exception& error) {
      Log::Error(error.what());
      return {};
    }
  };

  std::unique_lock lock(mutex);
  while (true) {
    const bool isWorkThere = hasWork.wait(lock, stop, [this] { return !waiting.empty(); });
    if (!isWorkThere || stop.stop_requested()) return;
    const Job job = waiting.front();
    waiting.pop_front();
    lock.unlock();
    // `draw` runs here in the capture, without the lock, so that Draw needn't wait for it. Posting
    // comes before the count goes down: after Finish, MainThread::Run finds the picture.
    MainThread::Post([onDrawn = onDrawn, job, picture = draw(job)] { onDrawn(job.face, job.glyph, picture); });
    lock.lock();
    unfinished--;
    if (unfinished == 0) isDone.notify_all();
  }
}
