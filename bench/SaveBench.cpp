// What the regular save costs the game: the file is written beside it.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>

#include "engine/core/Engine.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"
#include "framework/core/SaveGameManager.h"

// Measures how long the calling thread is held up when a save of 70 records starts. Each owner
// turns its record into JSON when the manager asks, and the rest of the save is waited for with
// the clock stopped.
struct BenchSave {
  FIELDS(BenchSave)
  int64_t endTime = 1741773600;
  // 400 numbers of five digits with commas take about 2,400 letters and the 40 names about 1,000,
  // so 70 records come to some 240 KB.
  std::vector<int> counts = std::vector<int>(400, 12345);
  // The quotes inside make the writer escape them.
  std::vector<std::string> names = std::vector<std::string>(40, "a \"name\" of somebody");
};
FIELDS_OF(BenchSave, endTime, counts, names)

struct BenchOwner : ISaveData {
  BenchSave save;
  std::string GetData() override { return Json::Write(save); }
  void SetData(const std::string&) override {}
  void RegisterSaveData() override {}
};

// 70 records, 240 KB.
static void AutosaveOnTheMainThread(benchmark::State& state) {
  std::string folder = std::filesystem::temp_directory_path() / ("save-bench" + std::to_string(getpid()));
  Files::SetDataFolder(folder);
  // The manager is given pointers to the owners, so the list gets its full size at once and never
  // grows.
  static std::vector<BenchOwner> owners(70);
  SaveGameManager manager;
  for (size_t i = 0; i < owners.size(); i++) manager.RegisterMandatoryData("record" + std::to_string(i), &owners[i]);
  manager.Load();
  for (auto _ : state) {
    // Only one record is marked as changed before each save.
    owners[0].SetDataChanged();
    Task<bool> saving = manager.SaveAsync();
    state.PauseTiming();
    while (!saving.Done()) Engine::Frame(0.001f);
    state.ResumeTiming();
  }
  std::filesystem::remove_all(folder);
}
BENCHMARK(AutosaveOnTheMainThread)->Unit(benchmark::kMillisecond);
