// VideoHandler.cpp: reads a film with films.so, a library that is loaded with the first film, and shows its pictures in time.
#include "services/promo/VideoHandler.h"

#include <dlfcn.h>

#include <filesystem>

#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/pictures/Sprite.h"
#include "engine/pictures/Texture.h"
#include "engine/routines/Worker.h"
#include "engine/screen/ScreenLight.h"
#include "engine/ui/Graphic.h"
#include "films/FilmReader.h"
#include "framework/sound/SoundController.h"

// A film is handled by one thread at a time: CRPlay waits for each picture from the worker before
// it asks for the next.
FIELDS_OF(VideoHandler)

using Film = std::shared_ptr<FilmReader>;

// The library is expected beside the program: /proc/self/exe links to the running file, whose name
// is replaced by films.so. The result is null if the library or its function can't be found.
static decltype(&OpenFilm) LoadLibrary() {
  std::error_code error;
  std::filesystem::path library = std::filesystem::read_symlink("/proc/self/exe", error).replace_filename("films.so");
  void* films = dlopen(library.c_str(), RTLD_NOW);
  return films ? reinterpret_cast<decltype(&OpenFilm)>(dlsym(films, "OpenFilm")) : nullptr;
}

static Film Open(const std::string& file) {
  // It is loaded once, by the first call. A failure is kept too, so there is no second attempt
  // while the program runs.
  static auto open = LoadLibrary();
  return Film(open ? open(file.c_str()) : nullptr);
}

static std::string ProblemOf(const Film& film) { return film ? film->problem : "there is no films.so"; }
std::string VideoHandler::ProblemOf(const std::string& file) { return ::ProblemOf(Open(file)); }

// The next picture at or after this time, or null at the end of the film.
static Res<Texture> Next(const Film& film, double from) {
  return film->Next(from) ? Texture::FromPixels(film->picture.data(), film->width, film->height) : nullptr;
}

// Rewinding first lets the same opened film serve each round.
static Res<Texture> First(const Film& film) {
  film->Rewind();
  return Next(film, 0);
}

Routine VideoHandler::CRPlay(std::string file, bool loop, float volume, Action<> begins) {
  // An earlier film may still hush the music. The flag is overwritten below, so that hush has to
  // be undone first.
  Close();
  Film film = co_await OnWorker(&Open, file);
  const std::string problem = ::ProblemOf(film);
  if (!problem.empty()) {
    Log::Warning("a film can't be played: " + problem);
    Files::Delete(file);  // APromoManager will download it again.
    co_return;
  }
  ScreenLight light = KeepScreenLight();
  // The sound is moved out of the film, so this clip has to serve all rounds. Without an audible
  // sound there is no clip, and the music plays on.
  Res<AudioClip> clip = volume > 0 && !film->sound.empty() ? AudioClip::FromBytes(std::move(film->sound), "film") : nullptr;
  isMusicHushed = bool(clip);
  if (clip) SoundController::I->music->Hush();
  double length = clip ? double(clip->Length()) : 0;
  bool isAnotherRound = true;
  while (isAnotherRound) {
    Res<Texture> picture = co_await OnWorker(&First, film);
    // A film that yields no first picture ends here even with `loop`, or the rounds would never
    // stop.
    isAnotherRound = picture && loop;
    sound = AudioDevice::Play(clip, {.volume = volume});
    time = 0;
    while (picture) {
      co_await Until([this, next = film.get()] { return time >= next->time; });
      Get<Image>()->SetSprite(Sprite::Create(picture));
      begins();
      begins = {};  // It is only called with the first picture.
      // Asking from the present time skips pictures that are already late: at 2.5 seconds, one
      // that was due at 2.4 is left out.
      picture = co_await OnWorker(&Next, film, time);
    }
    // The sound may outlast the pictures. With 10 seconds of sound and a last picture at 9.8, that
    // picture stays until 10. Without a clip the length is 0, and nothing is waited for.
    co_await Until([this, length] { return time >= length; });
  }
  Close();
}

// This may be called repeatedly, since the flag pairs each Hush with one Raise. It doesn't end
// CRPlay: APromoPlayer::Stop stops that routine itself beforehand.
void VideoHandler::Close() {
  sound.Stop();
  if (!isMusicHushed) return;
  isMusicHushed = false;
  SoundController::I->music->Raise();
}

// Real time is counted, so the game's speed doesn't matter. It stands still during a pause, as the
// sound does, and both go on together.
void VideoHandler::Update() {
  if (!Engine::Paused()) time += double(Clock::RealDeltaTime());
}

void VideoHandler::OnApplicationPause(bool paused) {
  if (paused) sound.Pause();
  else sound.Resume();
}
