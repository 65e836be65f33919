// Autosaves: every record of a player who has come far, taken on the main thread. Must stay under 3 ms.
#include <benchmark/benchmark.h>

#include "engine/data/Layouts.h"
#include "events/powers/BoosterTimeData.h"
#include "startup/records/GameData.h"
#include "startup/records/GameDataProfile.h"
#include "startup/records/LevelUnlockData.h"
#include "startup/records/PuzzleData.h"
#include "startup/records/TutorialData.h"

namespace {
GameDataSave MakeOldHand() {
  GameDataSave data;
  for (int i = 0; i < 100; i++) data.notifyChat.Set(i, true);
  for (int i = 0; i < 50; i++) {
    data.notifyGiftBox.Set("5f3c9a1e77b2d4" + std::to_string(i), true);
    data.IapUnlockInfo.push_back({"Some Large Bundle " + std::to_string(i), true, i});
    data.PurchaseData.Set("Some Large Bundle " + std::to_string(i), i);
    data.StatusAvatars.push_back({i, false, 1741773600});
    data.gunFragAmounts.push_back(i);
  }
  return data;
}

void WritePlayerRecords(benchmark::State& state) {
  Object* object = Object::Create("Records");
  std::vector<ISaveData*> records = {object->Add<GameData>(), object->Add<GameDataProfile>(), object->Add<PuzzleData>(),
                                     object->Add<TutorialData>(), object->Add<BoosterTimeData>()};
  GameData::I->Data = MakeOldHand();
  PuzzleData::I->saveData = std::make_shared<PuzzleDataSave>();
  size_t size = 0;
  for (auto _ : state) {
    size = 0;
    for (ISaveData* record : records) size += record->GetData().size();
  }
  state.counters["KB"] = double(size) / 1024;
  DestroyNow(object);
}
BENCHMARK(WritePlayerRecords)->Unit(benchmark::kMicrosecond);

// At every win, and when the game is left.
void WriteProgressOfAllLevels(benchmark::State& state) {
  LevelUnlockData* levels = LevelUnlockData::I;
  for (int i = 0; i < 10000; i++) levels->SetLevelInfo(i, {true, 3, 123456, false, true, 2, 1});
  for (auto _ : state) levels->Save();
  DestroyNow(levels->object);
}
BENCHMARK(WriteProgressOfAllLevels)->Unit(benchmark::kMicrosecond);
}  // namespace
