// The way from the start of the program to the home screen: all work of the game, without the waits of its loading bar. The game's
// own share must stay under a quarter of a second. Without a graphics card more than half of "work" is the driver's, which takes
// memory for pictures and translates shaders, and the whole may take 0.3 s; "driver" is what it needs for itself before. At home the
// map runs under the player's finger.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <optional>
#include <thread>

#include "Ratio.h"
#include "engine/audio/AudioDevice.h"
#include "engine/core/DateTime.h"
#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/layouts/Scenes.h"
#include "engine/lists/ScrollView.h"
#include "engine/net/Http.h"
#include "engine/pictures/Pages.h"
#include "engine/render/Batch.h"
#include "engine/render/Camera.h"
#include "engine/screen/Device.h"
#include "framework/menus/BaseMenu.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/main/MainMenu.h"
#include "menus/map/AreaMenuMain_ScrollLevelController.h"
#include "menus/popups/LoadingMenu.h"
#include "player/GameData.h"
#include "shop/ShopList.h"
#include "shop/ShopPopup.h"
#include "support/AutoPlayer.h"
#include "support/Script.h"
#include "support/TestServer.h"

namespace {
constexpr float FRAME = 1 / 60.0f;

// Milliseconds that a player waits, and those in which the game's own thread works: on a busy machine only these stay the same.
struct Spent {
  double waited = 0, worked = 0;
  Spent& operator+=(const Spent& other) {
    waited += other.waited;
    worked += other.worked;
    return *this;
  }
  Spent operator-(const Spent& other) const { return {waited - other.waited, worked - other.worked}; }
};
Spent byServer;  // it answers within our frames, but works beside the game

Spent Time(const std::function<void()>& work) {
  auto now = [] {
    auto read = [](clockid_t clock) {
      timespec time;
      clock_gettime(clock, &time);
      return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
    };
    return Spent{read(CLOCK_MONOTONIC), read(CLOCK_THREAD_CPUTIME_ID)};
  };
  Spent start = now();
  work();
  return now() - start;
}
Spent TimeGame(const std::function<void()>& work) {
  Spent before = byServer, all = Time(work);
  return all - (byServer - before);
}

// The game in a new folder, or in a copy of one that was played in, with its home server.
struct Install {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / ("start-bench" + std::to_string(getpid()));
  std::optional<TestServer> home;
  explicit Install(const std::filesystem::path& played = {}) {
    std::filesystem::create_directories(folder);
    if (!played.empty()) std::filesystem::copy(played, folder, std::filesystem::copy_options::recursive);
    if (auto end = played.empty() ? std::nullopt : Files::Read(folder / "end"))
      DateTime::SetDeviceClock(DateTime::Parse(*end).value());
    home.emplace(HomeServer::Options{.store = folder / "game.server"});
    Http::SetFake([answer = home->Network()](const HttpRequest& request) {
      HttpReply reply;
      byServer += Time([&] { reply = answer(request); });
      return reply;
    });
    Files::SetDataFolder(folder / "game");
    AudioDevice::UseNone();
    Device::SetFrameSize({540, 960});
  }
  ~Install() {
    Scene::CloseAll();
    Http::SetFake({});
    Files::Exists(Files::DataFolder());  // waits for what is still being written
    std::filesystem::remove_all(folder);
  }
};

// The driver's own start: its libraries, and the first program that it translates.
Spent OpenDriver() {
  return Time([] {
    Device::OpenHidden();
    Camera::DrawAll();
    Batch::Begin(Device::Frame(), Affine(), nullptr);
    Batch::End();
  });
}

// Gives what the home itself takes: from the main menu's first frame on.
Spent GoHome() {
  Scenes::Load(Scenes::FIRST);
  bool old = false;
  Spent home;
  do {
    Spent frame = TimeGame([] {
      Engine::Frame(FRAME);
      Camera::DrawAll();
    });
    if (MainMenu::I) home += frame;
    if (Pages::Fetching()) std::this_thread::sleep_for(std::chrono::milliseconds(5));  // pictures are unpacked between two frames
    if (!old && GameData::IsAllDataLoaded) GameData::I->SetIsFirstPlay(false), old = true;
  } while (!old || LoadingMenu::IsShowing());
  return home;
}

// What the player who starts the game has done before, as a script.
using Days = std::vector<std::string>;
const Map<std::string, Days> PLAYERS = {
    {"fresh", {}},
    // Sixteen buttons stand at home, and the win with which the player left the game fills five of them.
    {"busy",
     {"greetings all", "player 100 5000", "clock +3d", "restart", "greeted", "level next", "wait play",
      "set GameData.Data.LevelChest.Current 5", "set GameData.Data.StarChest.Current 20", "call RollixController.CheatWin",
      "wait CompletePopup 30", "wait 4", "kill"}},
    // A win each week.
    {"year",
     {"greetings all", "player 60 5000", "", "clock +7d", "restart", "greeted", "level next", "wait play",
      "call RollixController.CheatWin", "greeted", "repeat 52"}},
};

// Other benchmarks leave everything warm, so each runs in a program of its own, which tells its figures in a file. Who has played is
// kept beside the program: delete the folder "players" to let them play anew.
void ColdStart(benchmark::State& state, const std::string& player) {
  constexpr const char* ANSWER = "COLD_START_ANSWER";
  namespace fs = std::filesystem;
  for (auto _ : state) {
    fs::path program = fs::read_symlink("/proc/self/exe");
    Spent home, all, driver;
    if (const char* answer = std::getenv(ANSWER)) {
      fs::path played = program.parent_path() / "players" / player;
      const Days& days = PLAYERS.At(player);
      if (!days.empty() && !fs::exists(played)) {
        fs::path playing = played.string() + ".playing";
        fs::remove_all(playing);
        fs::create_directories(playing);
        std::string end = Script::Play(days, {.data = playing / "game", .draws = false});
        if (!Files::Write(playing / "end", end)) throw std::runtime_error("the played days can't be kept");
        fs::rename(playing, played);
      }
      Install install(fs::exists(played) ? played : fs::path());
      driver = OpenDriver();
      all = TimeGame([&home] { home = GoHome(); });
      std::ofstream(answer) << all.waited << ' ' << all.worked << ' ' << home.waited << ' ' << home.worked << ' ' << driver.worked;
    } else {
      std::string file = fs::temp_directory_path() / ("cold-start" + std::to_string(getpid()));
      std::string command = Text::Format("{0}={1} '{2}' --benchmark_filter=^ColdStart/{3}/ >/dev/null 2>&1", ANSWER, file,
                                         program.string(), player);
      if (std::system(command.c_str()) != 0) state.SkipWithError("it did not start");
      std::ifstream(file) >> all.waited >> all.worked >> home.waited >> home.worked >> driver.worked;
      fs::remove(file);
    }
    state.SetIterationTime(all.waited / 1000);
    state.counters["work"] = all.worked;
    state.counters["home"] = home.waited;
    state.counters["homeWork"] = home.worked;
    state.counters["driver"] = driver.worked;
  }
}
BENCHMARK_CAPTURE(ColdStart, fresh, "fresh")->Iterations(1)->Unit(benchmark::kMillisecond)->UseManualTime();
BENCHMARK_CAPTURE(ColdStart, busy, "busy")->Iterations(1)->Unit(benchmark::kMillisecond)->UseManualTime();
BENCHMARK_CAPTURE(ColdStart, year, "year")->Iterations(1)->Unit(benchmark::kMillisecond)->UseManualTime();

// Without a graphics card the processor draws each pixel. "allCores": milliseconds of a frame on a whole phone's screen, of all cores
// together; four of them have 66 to spend. "whole": the same when all of it is drawn, changed or not.
void DrawWithoutCard(benchmark::State& state, const char* popup, int level = 0) {
  Install install;
  Device::SetFrameSize({1080, 1920});
  GoHome();
  auto frame = [] {
    Engine::Frame(FRAME);
    Camera::DrawAll();
  };
  if (*popup) BaseMenu::Show(popup);
  if (level) AutoPlayer::StartLevel(level);
  for (int i = 0; i < 90; i++) frame();
  std::vector<double> works, wholes;
  auto now = [] {
    glFinish();
    timespec time;
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
  };
  for (auto _ : state) {
    double start = now();
    frame();
    works.push_back(now() - start);
    start = now();
    Batch::ForgetFrame();
    frame();
    wholes.push_back(now() - start);
  }
  state.counters["allCores"] = Ratio::Median(works);
  state.counters["whole"] = Ratio::Median(wholes);
  state.counters["least"] = *std::ranges::min_element(works);
}
BENCHMARK_CAPTURE(DrawWithoutCard, home, "")->Iterations(60)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawWithoutCard, shop, ShopPopup::identifier)->Iterations(60)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawWithoutCard, settings, "Popup/SettingPopup")->Iterations(60)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawWithoutCard, level, "", 30)->Iterations(60)->Unit(benchmark::kMillisecond);

// Our own work in a frame while thousands of levels fly by. "stillFrames": how many times as long as when the map rests.
void ScrollMap(benchmark::State& state) {
  Install install;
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

// The shop runs under a finger. "open" is the work of the slowest frame, in milliseconds, from the first tap on its tab on, "popup" the
// same for the first shop over something else: at most 8.
void ScrollShop(benchmark::State& state) {
  Install install;
  GoHome();
  Device::SetFrameSize({108, 192});
  Batch::LeaveOutDriver(true);
  auto frame = [] {
    Engine::Frame(FRAME);
    Camera::DrawAll();
  };
  for (int i = 0; i < 30; i++) frame();
  auto slowest = [&](const auto& open) {
    double most = Time([&] {
      open();
      frame();
    }).worked;
    for (int i = 0; i < 60; i++) most = std::max(most, Time(frame).worked);
    return most;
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
      list->SetNormalizedPosition(place = std::fmod(place + 0.01f, 1.0f), eAxis::Vertical);
      frame();
    }, frame));
  Batch::LeaveOutDriver(false);
  state.counters["stillFrames"] = scrolling.Value();
}
BENCHMARK(ScrollShop)->Unit(benchmark::kMillisecond)->UseManualTime();
}  // namespace
