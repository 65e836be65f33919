/*
 * Checks playback by time and by sound, with clips that MakeClip builds in memory. The first test
 * has no audio device: it moves the engine's clock by hand and reads the position from the source.
 * The second one opens the mix, and Hear takes samples out of it in step with the frames, so that
 * loudness can be compared over time. It goes back to no device at its end.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMix.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Engine.h"
#include "support/Errors.h"

// A WAV file with a tone of 400 Hz.
static Res<AudioClip> MakeClip(float seconds, double loudness = 0) {
  // Writes the lowest byte first, as WAV wants it: 8000 is 1F40 in hex and becomes 40 1F 00 00.
  auto number = [](uint32_t value, int bytes) {
    std::string text;
    for (int i = 0; i < bytes; i++) text += char(value >> (8 * i));
    return text;
  };
  // 8000 samples a second with two bytes each. Doubling after the cast keeps the size even, so no
  // sample is cut in half.
  uint32_t size = uint32_t(seconds * 8000) * 2;
  std::string samples;
  // A wave takes 20 samples, and 8000 / 20 is 400 Hz. Negative values wrap around in the cast, and
  // their two low bytes are the right 16-bit number.
  for (uint32_t i = 0; i < size / 2; i++) samples += number(uint32_t(std::lround(loudness * 32767 * std::sin(i * M_PI / 10))), 2);
  return AudioClip::FromBytes("RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
                              number(8000, 4) + number(16000, 4) + number(2, 2) + number(16, 2) + "data" + number(size, 4) +
                              samples);
}

TEST(AudioSource, RunsByTheClockWithoutADevice) {
  ExpectError("can't be read: Format not recognised");
  AudioDevice::UseNone();
  auto* source = Object::Create("Speaker")->Add<AudioSource>();
  source->Play();  // no clip: nothing, and no error
  EXPECT_FALSE(source->IsPlaying());
  source->clip = MakeClip(1);
  // The start is put off by 0.5 seconds, so a frame of 0.7 leaves the clip at 0.2.
  source->Play(0.5f);
  source->SetMute(true);
  EXPECT_TRUE(source->IsPlaying());  // it waits, but counts as playing
  Engine::Frame(0.7f);
  EXPECT_NEAR(source->Time(), 0.2f, 0.01f);
  source->Pause();
  Engine::Frame(5.0f);
  EXPECT_FALSE(source->IsPlaying());
  source->Resume();
  source->SetPitch(2);
  // At double pitch 0.3 seconds move the clip by 0.6, from 0.2 to 0.8. The next 0.2 would lead to
  // 1.2, past its end at 1.
  Engine::Frame(0.3f);
  EXPECT_NEAR(source->Time(), 0.8f, 0.01f);
  Engine::Frame(0.2f);
  EXPECT_FALSE(source->IsPlaying());

  // Music waits while the game is paused, also if somebody asks for it.
  source->SetPitch(1);
  source->clip = MakeClip(6);
  source->Play();
  Engine::Frame(1.0f);
  Engine::SetPaused(true);
  for (int i = 0; i < 3; i++) {
    Engine::Frame(1.0f);
    EXPECT_TRUE(source->IsPlaying());
  }
  Engine::SetPaused(false);
  EXPECT_NEAR(source->Time(), 1, 0.01f);

  source->loop = true;
  source->Play();
  Engine::Frame(10.1f);
  EXPECT_TRUE(source->IsPlaying());
  source->object->SetActive(false);
  EXPECT_FALSE(source->IsPlaying());
  EXPECT_FALSE(AudioClip::FromBytes("RIFF no sound"));
}

// The loudest sample of each frame, while so many seconds pass.
static std::vector<float> Hear(double seconds) {
  std::vector<float> peaks, samples;
  for (int i = 0; i < int(seconds * 60); i++) {
    Engine::Frame(1 / 60.0f);
    AudioMix::Take(samples, AudioMix::RATE / 60);
    // Compares by distance from zero and then drops the sign, so a sample of -0.8 beats one of 0.5
    // and counts as 0.8.
    peaks.push_back(std::abs(*std::ranges::max_element(samples, {}, [](float sample) { return std::abs(sample); })));
  }
  return peaks;
}

TEST(AudioMix, HasNoGapInMusicAndNoNoiseInABurstOfSounds) {
  AudioMix::Open();
  auto* source = Object::Create("Speaker")->Add<AudioSource>();
  source->clip = MakeClip(6, 0.2);
  source->loop = true;
  source->Play();
  Hear(0.2);
  std::vector<float> music = Hear(13);  // it has begun anew twice
  // A frame holds more than six waves of the tone, so even the quietest frame has a full peak
  // unless the music breaks off.
  EXPECT_GT(*std::ranges::min_element(music), 0.1f);
  EXPECT_LT(*std::ranges::max_element(music), 0.2f);

  // Twelve sounds of 0.8 would add up to 9.6. The mix has to stay loud and yet end near 1, and
  // after 1.5 seconds the music alone is left.
  for (int i = 0; i < 12; i++) source->PlayOneShot(MakeClip(0.5f, 0.8));
  std::vector<float> burst = Hear(1.5);
  EXPECT_GT(*std::ranges::max_element(burst), 0.7f);
  EXPECT_LT(*std::ranges::max_element(burst), 1.01f);
  EXPECT_LT(burst.back(), 0.2f);
  source->Stop();

  // What began behind a store's sheet is over when the sheet is.
  Engine::SetPaused(true);
  Hear(0.1);
  for (int i = 0; i < 3; i++) source->PlayOneShot(MakeClip(0.5f, 0.8));
  // Longer than the half second that the sounds last, so nothing of them may be heard after the
  // pause.
  Hear(1);
  Engine::SetPaused(false);
  std::vector<float> after = Hear(0.5);
  EXPECT_LT(*std::ranges::max_element(after), 0.01f);
  AudioDevice::UseNone();
}
