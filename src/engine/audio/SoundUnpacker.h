// SoundUnpacker.h: unpacks sounds beside the game, so that no frame waits for them, and a frame that takes long is not heard.
#pragma once
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

class AudioClip;
class SoundStream;

class SoundUnpacker {
 public:
  // On a thread of its own, or only in CatchUp, for tools that need the same sound each time.
  enum class eWork : uint8_t { OnThread, WhenAsked };
  explicit SoundUnpacker(eWork work);
  ~SoundUnpacker();

  // Unpacks a short clip.
  void Unpack(std::shared_ptr<AudioClip> clip);
  // Plays a long clip on a source of the mixer, and unpacks it meanwhile. It begins so many seconds into the clip.
  void Stream(uint32_t source, std::shared_ptr<AudioClip> clip, bool loop, double fromSeconds);
  // Ends the stream of a source, if it has one.
  void StopStream(uint32_t source);
  // Does all that there is to do by now.
  void CatchUp();

 private:
  void Wake();
  void Run();
  // Unpacks one clip, and a part of each stream. False if there was nothing to do. The lock may be free meanwhile.
  bool Work(std::unique_lock<std::mutex>& guard);

  const eWork work;
  std::mutex lock;  // for all that follows
  std::condition_variable hasChanged;
  std::deque<std::shared_ptr<AudioClip>> clips;  // still packed
  std::vector<std::unique_ptr<SoundStream>> streams;
  bool isEnding = false;
  std::thread thread;
};
