/*
 * Keeps an OpenAL source supplied with decoded blocks. Each AddBlock call takes back the buffers
 * that have been played, fills a free one from the reader and queues it, so a buffer moves between
 * `freeBuffers` and the source's queue.
 */
#include "engine/audio/SoundStream.h"

#include <AL/al.h>

static constexpr int BLOCKS = 10;

// `reader` only views the member `bytes`, which must therefore stay declared before it.
SoundStream::SoundStream(const StreamOrder& order, std::string bytesOfClip)
    : source(order.source), loop(order.loop), bytes(std::move(bytesOfClip)), reader(bytes), allBuffers(BLOCKS) {
  const std::chrono::duration<double> seconds = TIME_OF_BLOCK;
  // At 44100 Hz a block has 4410 pairs, so 8820 samples.
  block.resize(size_t(reader.Rate() * seconds.count()) * 2);
  if (order.fromSeconds > 0) reader.Seek(int64_t(order.fromSeconds * reader.Rate()));
  alGenBuffers(BLOCKS, allBuffers.data());
  freeBuffers = allBuffers;
}

SoundStream::~SoundStream() {
  // OpenAL doesn't delete buffers that a source still holds, so they are detached first.
  alSourceStop(source);
  alSourcei(source, AL_BUFFER, 0);
  alDeleteBuffers(BLOCKS, allBuffers.data());
}

bool SoundStream::AddBlock() {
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

void SoundStream::TakeBackPlayedBuffers() {
  ALint played = 0;
  alGetSourcei(source, AL_BUFFERS_PROCESSED, &played);
  for (; played > 0; played--) alSourceUnqueueBuffers(source, 1, &freeBuffers.emplace_back());
}

// Gives the number of frames, which are pairs of samples. A loop goes on from its beginning within the block.
int64_t SoundStream::ReadBlock() {
  const int64_t wanted = int64_t(block.size()) / 2;
  int64_t frames = reader.Read(block.data(), wanted);
  // If only 1000 of 4410 pairs are left, the other 3410 come from the beginning and are written
  // from sample 2000 on.
  if (frames < wanted && loop) {
    reader.Seek(0);
    frames += reader.Read(block.data() + frames * 2, wanted - frames);
  }
  return frames;
}
