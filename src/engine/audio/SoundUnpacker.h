// SoundUnpacker.h: unpacks sounds beside the game, so that no frame waits for them, and a frame that takes long is not heard.
#pragma once
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/audio/SoundStream.h"

class MixerBuffer;

class SoundUnpacker {
 public:
  // On a thread of its own, or only in CatchUp, for tools that need the same sound each time.
  enum class eWork : uint8_t { OnThread, WhenAsked };
  explicit SoundUnpacker(eWork work);
  ~SoundUnpacker();

  // Unpacks a short clip.
  void Unpack(std::shared_ptr<MixerBuffer> effect);
  // Plays a long clip on a source of the mixer, and unpacks it meanwhile. It begins so many seconds into the clip.
  void Stream(uint32_t source, std::shared_ptr<AudioClip> clip, bool loop, double fromSeconds);
  // Ends the stream of a source, if it has one.
  void StopStream(uint32_t source);
  // Does all that there is to do by now.
  void CatchUp();

 private:
  void Wake();
  void Run();
  void WaitForWork(std::unique_lock<std::mutex>& guard);
  // All of these give false if there was nothing to do.
  bool DoNextSteps();
  bool UnpackNextEffect();
  bool OpenNextStream();
  bool FeedStreams();

  const eWork work;
  std::mutex lock;  // for all that follows
  std::condition_variable hasChanged;
  std::deque<std::shared_ptr<MixerBuffer>> effects;  // still packed
  std::deque<StreamOrder> streamOrders;
  std::vector<std::unique_ptr<SoundStream>> streams;
  bool isEnding = false;
  std::thread thread;
};
