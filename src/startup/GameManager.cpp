#include "startup/GameManager.h"

#include "engine/core/DeviceInfo.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/session/RollixController.h"
#include "startup/records/GameData.h"

FIELDS_OF(GameManager, hasShowNight, useDragonBallInPvp, tryGunIndex, resetLevelChestWhenGetRewardLevelChest,
          startAndEndLevelChestByServer, startAndEndStarChestByServer)

bool GameManager::CheckNetwork(const Action<>& onSuccess, const Action<>& onFail, const Action<>& onCallback) {
  if (DeviceInfo::Online()) {
    onSuccess();
    return true;
  }
  BaseMenu::Show("Popup/NoNetworkPopup", {onCallback});
  onFail();
  return false;
}

// ---- Levels

void GameManager::StartGame(bool, float) {
  GamePoolManager::PowerPool()->DespawnAll();
  BaseMenu::PopAllLayer(eUILayer::Menu);
  GameData::I->SetCurrentLevel(RollixController::I->LevelIndex);
  StartRoutine(CRStartLevel());
}

Routine GameManager::CRStartLevel() {
  CanvasManager::Pop("MainMenu");
  CanvasManager::Push("IngameMenu");
  RollixController* session = RollixController::I;
  session->LoadLevel(std::max(CurrentLevel - 1, 0), LevelMode::Normal);
  bool miner = session->levelConfig && session->levelConfig->towerMoveType == GunType::GoldMiner;
  SoundController::I->PlayBackgroundMusic(miner ? SoundController::I->ingameBgMiner : SoundController::I->ingameBgJungle);
  co_await NextFrame();
}

void GameManager::StopGame(bool hasPlaySound) {
  if (IngameMenu::I) BaseMenu::Hide("IngameMenu", {.isPlaySound = hasPlaySound});
  RollixController::I->ClearLevel();
}

void GameManager::UnloadIngameScene() {}

int GameManager::GetStar() const {
  const RollixController* session = RollixController::I;
  if (!session) return 1;
  const std::vector<int>& steps = session->StarScore;
  auto above = std::find_if(steps.begin(), steps.end(), [&](int step) { return step > session->Score; });
  return above == steps.end() ? 3 : std::max(int(above - steps.begin()), 1);
}
