// Records, layouts and clones.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/core/Engine.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/layouts/Layouts.h"
#include "engine/pictures/Texture.h"
#include "engine/scene/Scene.h"

// Measures how fast the engine turns stored data into objects: records to and from JSON text,
// compressed pictures into textures, layout files into object trees, and one tree into copies. The
// records are made up in memory, and the layouts are written to a temporary folder that is removed
// at the end. Input is prepared outside the timed loops, so that only the conversion counts.
struct BenchItem {
  FIELDS(BenchItem)
  int id = 0, count = 0;
  int64_t endTime = 0;
  float progress = 0;
  std::string name;
  bool claimed = false;
};
struct BenchRecord {
  FIELDS(BenchRecord)
  int version = 1;
  std::vector<BenchItem> items;
  Map<int, int> levels;
};
// The item's fields are listed before those of the record, which holds a list of items.
FIELDS_OF(BenchItem, id, count, endTime, progress, name, claimed)
FIELDS_OF(BenchRecord, version, items, levels)

namespace {
// About 100 KB of text.
BenchRecord MakeRecord() {
  BenchRecord record;
  for (int i = 0; i < 1000; i++) {
    BenchItem item;
    item.id = i;
    item.endTime = 1741773600 + i;
    item.progress = float(i) * 0.01f;
    item.name = "reward item " + std::to_string(i);
    record.items.push_back(item);
    record.levels.Set(i, i * 3);
  }
  return record;
}

void WriteRecords(benchmark::State& state) {
  BenchRecord record = MakeRecord();
  for (auto _ : state) benchmark::DoNotOptimize(Json::Write(record));
  // Writes the record once more after the loop, only to learn its size.
  state.counters["KB"] = double(Json::Write(record).size()) / 1024;
}
BENCHMARK(WriteRecords)->Unit(benchmark::kMillisecond);

void ReadRecords(benchmark::State& state) {
  std::string text = Json::Write(MakeRecord());
  for (auto _ : state) {
    // A new record each turn, so that reading never meets items left from the turn before. Making
    // and destroying it is part of the time.
    BenchRecord record;
    Json::Read(text, record);
    benchmark::DoNotOptimize(record);
  }
}
BENCHMARK(ReadRecords)->Unit(benchmark::kMillisecond);

// A page of downloaded pictures, which the first frame that shows one of them may have to wait for.
void ReadDownloadedPage(benchmark::State& state) {
  constexpr int SIDE = 1024;
  // The length must be given, because the block holds zero bytes and a plain C string would end at
  // the first of them.
  constexpr std::string_view ORANGE("\xfc\xfd\xff\xff\xff\xff\xff\xff\xff\xff\x80\x80\x00\x00\x80\x80", 16);
  std::string blocks;
  // Each block covers 8 by 8 pixels in 16 bytes. A side of 1024 needs 128 * 128 = 16384 blocks,
  // which makes 256 KB.
  for (int i = 0; i < SIDE / 8 * SIDE / 8; i++) blocks += ORANGE;
  for (auto _ : state) benchmark::DoNotOptimize(Texture::FromAstc(blocks, SIDE, SIDE));
}
BENCHMARK(ReadDownloadedPage)->Unit(benchmark::kMillisecond);

// 250 menus of 30 objects, with shared parts.
void LoadLayouts(benchmark::State& state) {
  // The process number keeps two runs at the same time out of each other's folder.
  std::string folder = std::filesystem::temp_directory_path() / ("bench" + std::to_string(getpid()));
  std::filesystem::create_directories(folder + "/UI/Parts");
  // The stream is a temporary that closes at the end of the statement, so the part is complete on
  // disk before a menu that uses it is loaded.
  std::ofstream(folder + "/UI/Parts/Button.xml")
      << "<Button size='300,120'><Image name='icon' at='left' size='80,80'/><Label name='label' at='fill'/></Button>";
  for (int i = 0; i < 250; i++) {
    std::ofstream file(folder + "/UI/Menu" + std::to_string(i) + ".xml");
    file << "<Image size='900,1200' color='#223344'>\n";
    for (int row = 0; row < 10; row++)
      file << "  <Button name='button" << row << "' use='Parts/Button' at='top' pos='0," << -row * 130
           << "' label.text='Row' label.fontSize='36'/>\n";
    file << "</Image>\n";
  }
  for (auto _ : state) {
    Resources::Open(folder);
    for (int i = 0; i < 250; i++) benchmark::DoNotOptimize(Layouts::Load("UI/Menu" + std::to_string(i)));
  }
  // Leaves the temporary folder before it is deleted.
  Resources::Open();
  std::filesystem::remove_all(folder);
}
// A single iteration, so each of the 250 menus is loaded just once.
BENCHMARK(LoadLayouts)->Iterations(1)->Unit(benchmark::kMillisecond);

void CloneThirtyObjects(benchmark::State& state) {
  std::string xml = "<Image>";
  // 14 buttons with a label each make 28 objects. The outer image and the empty object added below
  // bring them to 30.
  for (int i = 0; i < 14; i++) xml += "<Button><Label text='x'/></Button>";
  Object* layout = Layouts::Parse(xml + "<Object/></Image>", "UI/Bench");
  std::vector<Object*> clones;
  for (auto _ : state) {
    clones.push_back(Instantiate(layout));
    if (clones.size() < 1000) continue;
    state.PauseTiming();
    // Clones pile up to 1000 and are then destroyed while the clock stands. The exchange leaves
    // the list empty for the next thousand, and the loop runs over the old contents.
    for (Object* clone : std::exchange(clones, {})) DestroyNow(clone);
    Engine::Frame(0.01f);
    state.ResumeTiming();
  }
}
BENCHMARK(CloneThirtyObjects)->Unit(benchmark::kMicrosecond);
}  // namespace
