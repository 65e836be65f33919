// Autosaves: every record of a player who has come far, taken on the main thread. Must stay under 3 ms.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "Ratio.h"
#include "engine/core/Engine.h"
#include "engine/files/Files.h"
#include "engine/scene/Scene.h"
#include "framework/core/SaveGameManager.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"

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

// "bareLoops": how many times as long as only copying the text, letter by letter.
void WritePlayerRecords(benchmark::State& state) {
  Bed::Start({.scene = "Start"});
  AutoPlayer::WaitForStart();
  GameData::I->Data = MakeOldHand();
  GameData::I->SetDataChanged();
  SaveGameManager::I->Save();
  std::string text(std::filesystem::file_size(Files::DataFolder() + SaveGameManager::MANDATORY_SAVE_NAME), 'x'), copy;
  Ratio writing;
  for (auto _ : state) {
    GameData::I->SetDataChanged();
    Task<bool> saving;
    state.SetIterationTime(writing.Work([&] { saving = SaveGameManager::I->SaveAsync(); }, [&] {
      copy.clear();
      for (char letter : text) copy.push_back(letter);
      benchmark::DoNotOptimize(copy.data());
    }));
    while (!saving.Done()) Engine::Frame(0.001f);
  }
  state.counters["KB"] = double(text.size()) / 1024;
  state.counters["bareLoops"] = writing.Value();
  Scene::CloseAll();
  Engine::Frame(0);
}
BENCHMARK(WritePlayerRecords)->Unit(benchmark::kMicrosecond)->UseManualTime();

// At every win, and when the game is left.
void WriteProgressOfAllLevels(benchmark::State& state) {
  LevelUnlockData* levels = LevelUnlockData::I;
  for (int i = 0; i < 10000; i++) levels->SetLevelInfo(i, {true, 3, 123456, false, true, 2, 1});
  for (auto _ : state) levels->Save();
  DestroyNow(levels->object);
}
BENCHMARK(WriteProgressOfAllLevels)->Unit(benchmark::kMicrosecond);
}  // namespace
