// GlyphWorker.h: draws letters on a thread of its own, since the build has made only the usual ones. No frame waits for
// them.
#pragma once
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/text/GlyphMaker.h"

class FontFace;

class GlyphWorker {
 public:
  // Called on the main thread for each letter. The picture is empty if the letter couldn't be drawn.
  using OnDrawn = void (*)(FontFace* face, uint32_t glyph, const GlyphPicture& picture);
  explicit GlyphWorker(OnDrawn onDrawn) : onDrawn(onDrawn) {}
  // Letters that still wait are dropped.
  ~GlyphWorker();

  // `glyph` is the letter's number in the font file.
  void Draw(FontFace* face, uint32_t glyph);
  // Waits until all letters are drawn. MainThread::Run then brings the last ones.
  void Finish();

 private:
  struct Job {
    FontFace* face;
    uint32_t glyph;
  };
  void Run(std::stop_token stop);

  const OnDrawn onDrawn;
  std::mutex mutex;  // for all that follows
  std::condition_variable_any hasWork, isDone;
  std::deque<Job> waiting;
  int unfinished = 0;  // jobs that wait, and the one that is being done
  std::jthread thread;
};
