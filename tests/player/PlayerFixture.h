// PlayerFixture.h: a player on this device: all records, loaded and saved as the game does it, over many runs.
#pragma once
#include <gtest/gtest.h>

#include "config/GameConfig.h"
#include "engine/core/Log.h"
#include "engine/files/Preferences.h"
#include "engine/layouts/Layouts.h"
#include "engine/scene/Scene.h"
#include "framework/core/SaveGameManager.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "player/levels/LevelUnlockData.h"
#include "player/levels/PuzzleData.h"
#include "player/levels/TutorialData.h"
#include "player/times/BoosterTimeData.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/GameManager.h"
#include "support/Bed.h"
#include "support/Errors.h"

struct Player : testing::Test {
  Player() { Bed::Start(); }

  void Run() {
    Instantiate(Layouts::Load("Prefabs/GameConfig"));
    Instantiate(Layouts::Load("Prefabs/EventManagers"));
    Object* records = Object::Create("Records");
    records->Add<GameManager>()->SetEnabled(false);  // start-up would do all this by itself
    records->Add<GameDataProfile>()->RegisterSaveData();
    LevelUnlockData::I->Load();
    records->Add<GameData>()->RegisterSaveData();
    PuzzleData::I->RegisterSaveData();
    TutorialData::I->RegisterSaveData();
    BoosterTimeData::I->RegisterSaveData();
    ExportResourceManager::I->RegisterSaveData();
    SaveGameManager::I->Load();
    Bed::Frames(2);
  }
  void Save() {
    SaveGameManager::I->Save();
    LevelUnlockData::I->Save();
    Preferences::Flush();
  }
  // The program ends after a save, and starts again.
  void RunAgain() {
    Save();
    Scene::CloseAll();
    Preferences::Reload();
    Run();
  }
  // As if this were the record in the save file.
  void RunWith(const std::string& record) {
    Run();
    GameData::I->SetData(record);
  }
};

constexpr eTLocationType HERE = eTLocationType::progression;
constexpr eTEarnLocation REASON = eTEarnLocation::level_chest;
