// The way from the start of the program to the home screen: all work of the game, without the waits of its loading bar. Must
// stay under a second, and the home's own part of it under 300 ms, with the memory that ./play gives the game:
// GLIBC_TUNABLES=glibc.malloc.hugetlb=1. At home the map runs under the player's finger.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <chrono>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "Ratio.h"
#include "engine/audio/AudioDevice.h"
#include "engine/core/Engine.h"
#include "engine/data/Files.h"
#include "engine/data/Scenes.h"
#include "engine/render/Batch.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/AreaMenuMain_ScrollLevelController.h"
#include "menus/main/MainMenu.h"
#include "shop/ShopList.h"
#include "shop/ShopPopup.h"
#include "startup/LoadingMenu.h"
#include "startup/records/GameData.h"

namespace {
constexpr float FRAME = 1 / 60.0f;

struct FreshInstall {
  std::string folder = std::filesystem::temp_directory_path() / ("start-bench" + std::to_string(getpid()));
  FreshInstall() {
    Files::SetDataFolder(folder);
    AudioDevice::UseNone();
    Device::SetFrameSize({1080, 1920});
  }
  ~FreshInstall() {
    Scene::CloseAll();
    std::filesystem::remove_all(folder);
  }
};

// Gives the milliseconds of work since the main menu exists.
double GoHome() {
  using namespace std::chrono;
  Scenes::Load(Scenes::FIRST);
  Device::OpenHidden();  // as for the loading screen, which is seen first
  bool old = false;
  double home = 0;
  do {
    auto start = steady_clock::now();
    Engine::Frame(FRAME);
    if (MainMenu::I) home += duration<double, std::milli>(steady_clock::now() - start).count();
    if (!old && GameData::IsAllDataLoaded) GameData::I->SetIsFirstPlay(false), old = true;
  } while (!old || LoadingMenu::IsShowing());
  return home;
}

// Other benchmarks leave everything warm, so it runs in a program of its own, which tells its seconds in a file.
void ColdStart(benchmark::State& state) {
  constexpr const char* ANSWER = "COLD_START_ANSWER";
  for (auto _ : state) {
    double home = 0, all = 0;
    if (const char* answer = std::getenv(ANSWER)) {
      FreshInstall install;
      all = Ratio::Seconds([&home] {
        home = GoHome();
        Camera::DrawAll();
      });
      std::ofstream(answer) << all << ' ' << home;
    } else {
      std::string file = std::filesystem::temp_directory_path() / ("cold-start" + std::to_string(getpid()));
      std::string program = std::filesystem::read_symlink("/proc/self/exe");
      std::string command = std::string(ANSWER) + "=" + file + " '" + program + "' --benchmark_filter=^ColdStart >/dev/null 2>&1";
      if (std::system(command.c_str()) != 0) state.SkipWithError("it did not start");
      std::ifstream(file) >> all >> home;
      std::filesystem::remove(file);
    }
    state.SetIterationTime(all);
    state.counters["home"] = home;
  }
}
BENCHMARK(ColdStart)->Iterations(1)->Unit(benchmark::kMillisecond)->UseManualTime();

// Our own work in a frame while thousands of levels fly by. "stillFrames": how many times as long as when the map rests.
void ScrollMap(benchmark::State& state) {
  FreshInstall install;
  GoHome();
  Device::SetFrameSize({108, 192});
  Batch::LeaveOutDriver(true);
  ListView* levels = AreaMenuMain::I->scrollLevelController->ScrollLevel;
  float place = 0;
  auto frame = [] {
    Engine::Frame(FRAME);
    Camera::DrawAll();
  };
  Ratio scrolling;
  for (auto _ : state)
    state.SetIterationTime(scrolling.Work([&] {
      levels->SetScrollPosition(place = std::fmod(place + 150, levels->ScrollSize()));
      frame();
    }, frame));
  Batch::LeaveOutDriver(false);
  state.counters["stillFrames"] = scrolling.Value();
}
BENCHMARK(ScrollMap)->Unit(benchmark::kMillisecond)->UseManualTime();

// The shop runs under a finger. "open" is the slowest frame, in milliseconds, from the first tap on its tab on, "popup" the same for the
// first shop over something else: at most 16.
void ScrollShop(benchmark::State& state) {
  FreshInstall install;
  GoHome();
  Device::SetFrameSize({108, 192});
  Batch::LeaveOutDriver(true);
  auto frame = [] {
    Engine::Frame(FRAME);
    Camera::DrawAll();
  };
  for (int i = 0; i < 30; i++) frame();
  auto slowest = [&](const auto& open) {
    double seconds = Ratio::Seconds([&] {
      open();
      frame();
    });
    for (int i = 0; i < 60; i++) seconds = std::max(seconds, Ratio::Seconds(frame));
    return seconds * 1000;
  };
  state.counters["popup"] = slowest([] { BaseMenu::Show(ShopPopup::identifier); });
  BaseMenu::Hide(ShopPopup::identifier);
  for (int i = 0; i < 60; i++) frame();
  state.counters["open"] = slowest([] { MainMenu::ChooseAreaMenu(eAreaMenu::Subscription_Shop); });
  ScrollView* list = MainMenu::I->GetInChildren<ShopList>()->ScrollRect;
  float place = 0;
  Ratio scrolling;
  for (auto _ : state)
    state.SetIterationTime(scrolling.Work([&] {
      list->SetNormalizedPosition(place = std::fmod(place + 0.01f, 1.0f), 1);
      frame();
    }, frame));
  Batch::LeaveOutDriver(false);
  state.counters["stillFrames"] = scrolling.Value();
}
BENCHMARK(ScrollShop)->Unit(benchmark::kMillisecond)->UseManualTime();
}  // namespace
