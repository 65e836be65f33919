/*
 * Unpacks a short sound into stereo samples, then hands them to OpenAL at the first Id call after
 * that, freeing each form once the next exists.
 */
#include "engine/audio/MixerBuffer.h"

#include <AL/al.h>

#include "engine/audio/AudioOutput.h"
#include "engine/audio/SoundReader.h"

// `= {}` would keep the memory.
template <class T>
static void FreeMemoryOf(T& list) {
  T().swap(list);
}

void MixerBuffer::Unpack() {
  {
    // The reader works on `bytes`, so its block ends before they are freed.
    SoundReader reader(bytes);
    samples.resize(size_t(reader.Frames()) * 2);
    const int64_t frames = reader.Read(samples.data(), reader.Frames());  // fewer if the file is damaged
    samples.resize(size_t(frames) * 2);
  }
  FreeMemoryOf(bytes);
  isUnpacked = true;
}

uint32_t MixerBuffer::Id() {
  if (id != 0 || !isUnpacked) return id;
  alGenBuffers(1, &id);
  alBufferData(id, AL_FORMAT_STEREO16, samples.data(), ALsizei(samples.size() * sizeof(int16_t)), rate);
  // OpenAL has made its own copy by now.
  FreeMemoryOf(samples);
  return id;
}

MixerBuffer::~MixerBuffer() {
  // Once the mixer has closed, there is no context left to delete it from.
  if (id != 0 && AudioOutput::IsOpen()) alDeleteBuffers(1, &id);
}
