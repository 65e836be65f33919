#include "startup/GameManager.h"

#include "collection/GunRawImageController.h"
#include "config/GlobalConstants.h"
#include "engine/data/Resources.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/RollixController.h"
#include "liveops/DynamicEventManager.h"
#include "menus/main/BlockUI.h"
#include "menus/main/MainMenu.h"
#include "player/GameData.h"
#include "player/LevelScores.h"

// ---- Into a level

void GameManager::StartGame(bool, float) {
  GamePoolManager::PowerPool()->DespawnAll();
  bool fromHome = CanvasManager::IsSpecificUIShown(MainMenu::identifier);
  BaseMenu::PopAllLayer(eUILayer::Menu);
  GameData::I->SetCurrentLevel(RollixController::I->LevelIndex - 1);
  StartRoutine(CRStartLevel(fromHome));
}

Routine GameManager::CRStartLevel(bool fromHome) {
  CanvasManager::Pop(MainMenu::identifier);
  CanvasManager::Push(IngameMenu::identifier);
  RollixController::I->LoadLevel(GameData::I->GetCurrentLevel(), LevelMode::Normal);
  if (fromHome) CanvasManager::Push(InGameLoading::identifier);
  PlayLevelMusic();
  co_await NextFrame();
}

void GameManager::StartPVPGame(int level) {
  RollixController::I->LevelIndex = level + 1;
  GamePoolManager::PowerPool()->DespawnAll();
  BaseMenu::PopAllLayer(eUILayer::Menu);
  CanvasManager::Push(IngameMenu::identifier);
  RollixController::I->LoadLevel(level, LevelMode::Pvp);
  PlayLevelMusic();
}

void GameManager::PlayLevelMusic() {
  constexpr int LEVELS = 5;          // to one arrangement
  constexpr int EARLY_FIGHTS = 100;  // levels; then they are more serious
  const RollixController& session = *RollixController::I;
  SoundController& sounds = *SoundController::I;
  CoreGameSound::I->matchPitch = 1;
  if (session.levelConfig && session.levelConfig->towerMoveType == GunType::GoldMiner)
    return sounds.PlayBackgroundMusic(sounds.ingameBgMiner);
  if (session.levelConfig && !session.levelConfig->bossInfos.empty())
    return sounds.PlayBackgroundMusic(session.LevelIndex > EARLY_FIGHTS ? sounds.ingameBgBoss2 : sounds.ingameBgBoss);
  if (!session.theme || session.theme->music.empty()) return sounds.PlayBackgroundMusic(sounds.ingameBgJungle);
  CoreGameSound::I->matchPitch = session.theme->matchPitch;
  const auto& pieces = session.theme->music;
  SoundInfo piece;
  piece.usualClip = pieces[size_t(std::max(session.LevelIndex - 1, 0) / LEVELS) % pieces.size()];
  sounds.PlayBackgroundMusic(piece);
}

// ---- Out of it

void GameManager::StopGame(bool hasPlaySound) {
  if (IngameMenu::I) BaseMenu::Hide(IngameMenu::identifier, {.isPlaySound = hasPlaySound});
  RollixController::I->ClearLevel();
}

void GameManager::UnloadIngameScene() {
  DynamicEventManager::I->OnLevelsLeft();
  StartRoutine(IngameMenu::CRUnloadIngameScene());
}

void GameManager::BackMenu(bool isScroll, bool hasStarAnim, Action<> callBack) {
  StartRoutine(CRBackMenu(isScroll, hasStarAnim, std::move(callBack)));
}

Routine GameManager::CRBackMenu(bool isScroll, bool hasStarAnim, Action<> callBack) {
  CanvasManager::Pop(IngameMenu::identifier);
  callBack();
  MainMenu::Return(isScroll, hasStarAnim);
  co_await NextFrame();
}

// ---- Stars

int GameManager::GetStar() const {
  const RollixController* session = RollixController::I;
  if (!session) return 1;
  const std::vector<int>& steps = session->StarScore;
  auto above = std::find_if(steps.begin(), steps.end(), [&](int step) { return step > session->FinalScore(); });
  return above == steps.end() ? 3 : std::max(int(above - steps.begin()), 1);
}

// ---- Guns

void GameManager::UpdateGunRawImage(int gunIndex) {
  gunRawImageController->SetActive(true);
  gunRawImageController->UpdateGun(gunIndex);
}

void GameManager::ClearDataGunRawImage() {
  gunRawImageController->SetActive(false);
  gunRawImageController->ClearData();
}

// ---- What nothing in the game uses now

Routine GameManager::CROnClickPlay(int level) {
  if (IngameMenu::I && IngameMenu::I->ActiveInTree()) co_await IngameMenu::CRLoadMenuScene(false, false);
  CanvasManager::PopAllLayer(eUILayer::Menu);
  CanvasManager::PopAllLayer(eUILayer::Popup);
  SoundController::I->PlaySound(eSoundInfoType::common_button);
  GameData::I->SetCurrentLevel(level - 1);
  RollixController::I->LoadLevel(GameData::I->GetCurrentLevel(), LevelMode::Normal);
  co_await NextFrame();
}

void GameManager::BackMenuFromIngame() { StartRoutine(IngameMenu::CRLoadMenuScene(false, false)); }

void GameManager::BackToChallengeMenu() {
  StopGame(true);
  BaseMenu::Show("ChallengeMenu", {true});
}

int GameManager::CaculateStarFromScore(int score) const {
  Res<ScoreRuleSO> rules = Resources::Load<ScoreRuleSO>("Configs/ScoreRuleSO");
  if (!rules) return 0;
  int level = GetLevelLoop(GameData::I->GetLevelView());
  for (const ScoreRuleInfo& rule : rules->scoreRuleInfo)
    if (level >= rule.fromLevel && level <= rule.toLevel)
      return 1 + (score >= rule.scorePlusStar) + (score >= rule.nextScorePlusStar);
  return 0;
}

int GameManager::GetLevelLoop(int level) {
  constexpr int LAST = GlobalConstants::LEVEL_MAX, FIRST_AGAIN = 50;
  return level <= LAST ? level : FIRST_AGAIN + (level - FIRST_AGAIN) % (LAST - FIRST_AGAIN + 1);
}
