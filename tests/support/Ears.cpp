// Ears.cpp: listens to the sounds that the game starts.
#include "support/Ears.h"

#include <sndfile.h>

#include <algorithm>
#include <iostream>
#include <memory>

#include "engine/audio/AudioLog.h"
#include "engine/audio/AudioMix.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "support/Bed.h"

namespace {
// Remembers the audible sounds that AudioLog reports, so that Ears::Expect can search them, and
// prints them if asked. Open must connect OnStart and OnCut first. Recording goes its own way:
// Record opens a file, and a step at the end of each frame adds what the mix has to give since the
// last one.
struct Heard {
  std::string name;
  double start;
};
std::vector<Heard> heard;
bool prints = false;

// Cuts off the folder and the ending: "Sounds/Level/match1.ogg" becomes "Level/match1", the form
// that Expect takes.
std::string NameOf(const AudioClip& clip) {
  constexpr std::string_view FOLDER = "Sounds/";
  size_t folder = clip.name.rfind(FOLDER), end = clip.name.rfind(".ogg");
  return clip.name.substr(folder == std::string::npos ? 0 : folder + FOLDER.size(),
                          end == std::string::npos ? end : end - folder - FOLDER.size());
}

void OnStart(const AudioClip& clip, const AudioLog::Start& start) {
  std::string name = NameOf(clip);
  // A delayed sound gets the time at which it will be heard, which may still lie ahead.
  double at = Clock::RealTime() + double(start.delay);
  if (prints)
    std::cout << Text::Format("{0:F2}  {1}  {2:F2}  {3:F2} s{4}{5}", at, name, start.volume, clip.Length(),
                              start.loop ? " loop" : "", start.pitch == 1 ? "" : Text::Format("  pitch {0:F2}", start.pitch))
              << std::endl;
  // Silent sounds are printed, but Expect doesn't find them.
  if (start.volume > 0) heard.push_back({name, at});
}

void OnCut(const AudioClip& clip, float left) {
  if (prints) std::cout << Text::Format("{0:F2}  {1}  x  {2:F2} s left", Clock::RealTime(), NameOf(clip), left) << std::endl;
}

struct Recording {
  std::unique_ptr<SNDFILE, decltype(&sf_close)> file{nullptr, &sf_close};
  double start = 0;  // On the game's real-time clock.
  int64_t taken = 0;
  std::vector<float> samples;
} recording;

Engine::Step record(ePhase::EndOfFrame, [] {
  if (!recording.file) return;
  // Counted from the start of the recording, so rounding errors don't add up over the frames. If
  // 1000 are due and 980 were taken, 20 follow.
  int64_t until = std::llround((Clock::RealTime() - recording.start) * AudioMix::RATE);
  AudioMix::Take(recording.samples, int(until - std::exchange(recording.taken, until)));
  sf_write_float(recording.file.get(), recording.samples.data(), sf_count_t(recording.samples.size()));
});
}  // namespace

void Ears::Open() {
  AudioLog::OnStart.Add(&OnStart);
  AudioLog::OnCut.Add(&OnCut);
}

void Ears::Print() { prints = true; }

void Ears::Expect(const std::string& name, double seconds) {
  // Fixed before the wait, so that sounds from shortly before the call count, too.
  double since = Clock::RealTime() - seconds;
  Bed::Until([&] {
    return std::ranges::any_of(heard, [&](const Heard& each) { return each.name == name && each.start >= since; });
  }, seconds, "the sound " + name);
}

void Ears::Record(const std::string& file) {
  AudioMix::Open();
  SF_INFO info{.frames = 0,
               .samplerate = AudioMix::RATE,
               .channels = 2,
               .format = SF_FORMAT_WAV | SF_FORMAT_FLOAT,
               .sections = 0,
               .seekable = 0};
  // Putting in a new file closes the one of the former recording.
  recording.file.reset(sf_open(file.c_str(), SFM_WRITE, &info));
  if (!recording.file) throw BedError("the file " + file + " can't be written");
  // `start` and `taken` belong together: the first frame takes what has passed since this moment.
  recording.start = Clock::RealTime();
  recording.taken = 0;
}
