// The way from the start of the program to the home screen: all work of the game, without the waits of its loading bar. Must
// stay under a second.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>

#include "engine/audio/AudioDevice.h"
#include "engine/core/Engine.h"
#include "engine/data/Files.h"
#include "engine/data/Scenes.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "startup/LoadingMenu.h"
#include "startup/records/GameData.h"

static void ColdStart(benchmark::State& state) {
  std::string folder = std::filesystem::temp_directory_path() / ("start-bench" + std::to_string(getpid()));
  Files::SetDataFolder(folder);
  AudioDevice::UseNone();
  Device::SetFrameSize({1080, 1920});
  for (auto _ : state) {
    Scenes::Load(Scenes::FIRST);
    bool old = false;
    do {
      Engine::Frame(1 / 60.0f);
      if (!old && GameData::IsAllDataLoaded) GameData::I->SetIsFirstPlay(false), old = true;
    } while (!old || LoadingMenu::IsShowing());
    Camera::DrawAll();  // the home screen
  }
  Scene::CloseAll();
  std::filesystem::remove_all(folder);
}
BENCHMARK(ColdStart)->Iterations(1)->Unit(benchmark::kMillisecond);
