/*
 * Plays a silent clip built in memory without a sound device and checks that the position follows
 * the engine's frames. Each step goes on from the position the last one left.
 */
#include <gtest/gtest.h>

#include "engine/audio/AudioSource.h"
#include "engine/core/Engine.h"
#include "support/Errors.h"

// A silent WAV file.
static Res<AudioClip> MakeClip(float seconds) {
  auto number = [](uint32_t value, int bytes) {
    std::string text;
    for (int i = 0; i < bytes; i++) text += char(value >> (8 * i));
    return text;
  };
  // 8000 samples a second of two bytes each: one second is 16000 bytes. The RIFF size adds 36, the
  // 44 bytes of header without the first 8.
  uint32_t size = uint32_t(seconds * 8000) * 2;
  return AudioClip::FromBytes("RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
                              number(8000, 4) + number(16000, 4) + number(2, 2) + number(16, 2) + "data" + number(size, 4) +
                              std::string(size, '\0'));
}

TEST(AudioSource, RunsByTheClockWithoutADevice) {
  ExpectError("can't be read: Format not recognised");
  AudioDevice::UseNone();
  auto* source = Object::Create("Speaker")->Add<AudioSource>();
  source->Play();  // no clip: nothing, and no error
  EXPECT_FALSE(source->IsPlaying());
  source->clip = MakeClip(1);
  source->Play(0.5f);
  source->SetMute(true);
  EXPECT_TRUE(source->IsPlaying());  // it waits, but counts as playing
  Engine::Frame(0.7f);
  EXPECT_NEAR(source->Time(), 0.2f, 0.01f);
  source->Pause();
  Engine::Frame(5.0f);
  EXPECT_FALSE(source->IsPlaying());
  source->Resume();
  // The pause kept 0.2 s. At double pitch 0.3 s adds 0.6, which makes 0.8, and the next 0.2 s runs
  // past the end at 1.
  source->SetPitch(2);
  Engine::Frame(0.3f);
  EXPECT_NEAR(source->Time(), 0.8f, 0.01f);
  Engine::Frame(0.2f);
  EXPECT_FALSE(source->IsPlaying());

  source->loop = true;
  source->Play();
  Engine::Frame(10.1f);
  EXPECT_TRUE(source->IsPlaying());
  source->object->SetActive(false);
  EXPECT_FALSE(source->IsPlaying());
  EXPECT_FALSE(AudioClip::FromBytes("RIFF no sound"));
}
