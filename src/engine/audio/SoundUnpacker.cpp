#include "engine/audio/SoundUnpacker.h"

#include <AL/al.h>

#include "engine/audio/AudioClip.h"
#include "engine/audio/MixerBuffer.h"
#include "engine/audio/SoundReader.h"

// A long clip on its way to a source of the mixer. The source plays a queue of blocks, which reaches a second ahead.
class SoundStream {
 public:
  // `bytes` are those of the clip's file.
  SoundStream(const SoundUnpacker::StreamOrder& order, std::string bytesOfClip)
      : source(order.source), loop(order.loop), bytes(std::move(bytesOfClip)), reader(bytes) {
    block.resize(size_t(reader.Rate() / BLOCKS_A_SECOND) * 2);
    if (order.fromSeconds > 0) reader.Seek(int64_t(order.fromSeconds * reader.Rate()));
    allBuffers.resize(BLOCKS);
    alGenBuffers(BLOCKS, allBuffers.data());
    freeBuffers = allBuffers;
  }

  // Leaves the source without buffers.
  ~SoundStream() {
    alSourceStop(source);
    alSourcei(source, AL_BUFFER, 0);
    alDeleteBuffers(BLOCKS, allBuffers.data());
  }

  ALuint Source() const { return source; }

  // Adds one block to the queue. False if it is full, or if the clip has ended.
  bool AddBlock() {
    TakeBackPlayedBuffers();
    if (hasEnded || freeBuffers.empty()) return false;
    const int64_t frames = ReadBlock();
    hasEnded = frames == 0;
    if (hasEnded) return false;
    const ALuint buffer = freeBuffers.back();
    freeBuffers.pop_back();
    alBufferData(buffer, AL_FORMAT_STEREO16, block.data(), ALsizei(frames * 2 * int64_t(sizeof(int16_t))), reader.Rate());
    alSourceQueueBuffers(source, 1, &buffer);

    // It stands still at the beginning, and when the queue has run empty.
    ALint state = 0;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    if (state != AL_PLAYING) alSourcePlay(source);
    return true;
  }

 private:
  static constexpr int BLOCKS_A_SECOND = 10, BLOCKS = 10;

  void TakeBackPlayedBuffers() {
    ALint played = 0;
    alGetSourcei(source, AL_BUFFERS_PROCESSED, &played);
    for (; played > 0; played--) alSourceUnqueueBuffers(source, 1, &freeBuffers.emplace_back());
  }

  // Gives the number of frames, which are pairs of samples. A loop goes on from its beginning within the block.
  int64_t ReadBlock() {
    const int64_t wanted = int64_t(block.size()) / 2;
    int64_t frames = reader.Read(block.data(), wanted);
    if (frames < wanted && loop) {
      reader.Seek(0);
      frames += reader.Read(block.data() + frames * 2, wanted - frames);
    }
    return frames;
  }

  const ALuint source;
  const bool loop;
  const std::string bytes;
  SoundReader reader;
  std::vector<int16_t> block;
  std::vector<ALuint> allBuffers, freeBuffers;  // the mixer's names
  bool hasEnded = false;
};

SoundUnpacker::SoundUnpacker(eWork work) : work(work) {}

SoundUnpacker::~SoundUnpacker() {
  {
    std::lock_guard guard(lock);
    isEnding = true;
    hasChanged.notify_all();
  }
  if (thread.joinable()) thread.join();
}

void SoundUnpacker::Unpack(std::shared_ptr<MixerBuffer> effect) {
  std::lock_guard guard(lock);
  effects.push_back(std::move(effect));
  Wake();
}

void SoundUnpacker::Stream(uint32_t source, std::shared_ptr<AudioClip> clip, bool loop, double fromSeconds) {
  std::lock_guard guard(lock);
  static uint32_t lastNumber = 0;
  lastNumber++;
  streamOrders.push_back({lastNumber, source, std::move(clip), loop, fromSeconds});
  Wake();
}

void SoundUnpacker::StopStream(uint32_t source) {
  std::lock_guard guard(lock);
  std::erase_if(streamOrders, [source](const StreamOrder& order) { return order.source == source; });
  std::erase_if(streams, [source](const auto& stream) { return stream->Source() == source; });
}

void SoundUnpacker::CatchUp() {
  std::unique_lock guard(lock);
  while (Work(guard)) {
  }
}

void SoundUnpacker::Wake() {
  if (work == eWork::WhenAsked) return;
  if (!thread.joinable()) thread = std::thread([this] { Run(); });
  hasChanged.notify_all();
}

void SoundUnpacker::UnpackNextEffect(std::unique_lock<std::mutex>& guard) {
  std::shared_ptr<MixerBuffer> effect = std::move(effects.front());
  effects.pop_front();
  guard.unlock();
  effect->Unpack();
  effect.reset();
  guard.lock();
}

void SoundUnpacker::OpenNextStream(std::unique_lock<std::mutex>& guard) {
  const StreamOrder order = streamOrders.front();
  guard.unlock();
  std::string bytes = order.clip->FileBytes();
  guard.lock();
  const auto removed = std::erase_if(streamOrders, [&](const StreamOrder& each) { return each.number == order.number; });
  const bool isStillWanted = removed > 0;  // The game may have stopped it meanwhile.
  if (isStillWanted) streams.push_back(std::make_unique<SoundStream>(order, std::move(bytes)));
}

bool SoundUnpacker::Work(std::unique_lock<std::mutex>& guard) {
  bool hasWorked = !effects.empty() || !streamOrders.empty();
  if (!effects.empty()) UnpackNextEffect(guard);
  if (!streamOrders.empty()) OpenNextStream(guard);
  for (const auto& stream : streams)
    if (stream->AddBlock()) hasWorked = true;
  return hasWorked;
}

void SoundUnpacker::Run() {
  constexpr std::chrono::milliseconds BETWEEN_BLOCKS(100);
  std::unique_lock guard(lock);
  while (!isEnding) {
    if (Work(guard)) {
      // The game may wait for the lock, to stop a stream.
      guard.unlock();
      std::this_thread::yield();
      guard.lock();
    } else if (streams.empty()) {
      hasChanged.wait(guard, [this] { return isEnding || !effects.empty() || !streamOrders.empty(); });
    } else {
      hasChanged.wait_for(guard, BETWEEN_BLOCKS);
    }
  }
  streams.clear();
}
