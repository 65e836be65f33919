// GameManager.Levels.cpp: the ways into a level, with its music, and back to the home screen.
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
  const bool fromHome = CanvasManager::IsSpecificUIShown(MainMenu::identifier);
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
  constexpr int LEVELS_PER_PIECE = 5;     // After so many levels, the next piece of the theme is played.
  constexpr int LAST_EARLY_LEVEL = 100;  // Behind this level, boss fights have more serious music.
  const RollixController& session = *RollixController::I;
  SoundController& sounds = *SoundController::I;
  CoreGameSound::I->matchPitch = 1;
  const bool isMinerLevel = session.levelConfig && session.levelConfig->towerMoveType == GunType::GoldMiner;
  if (isMinerLevel) return sounds.PlayBackgroundMusic(sounds.ingameBgMiner);
  const bool isBossLevel = session.levelConfig && !session.levelConfig->bossInfos.empty();
  if (isBossLevel) {
    const bool isEarlyLevel = session.LevelIndex <= LAST_EARLY_LEVEL;
    return sounds.PlayBackgroundMusic(isEarlyLevel ? sounds.ingameBgBoss : sounds.ingameBgBoss2);
  }
  if (!session.theme || session.theme->music.empty()) return sounds.PlayBackgroundMusic(sounds.ingameBgJungle);
  CoreGameSound::I->matchPitch = session.theme->matchPitch;
  const auto& pieces = session.theme->music;
  SoundInfo piece;
  const int levelsBefore = std::max(session.LevelIndex - 1, 0);
  piece.usualClip = pieces[size_t(levelsBefore / LEVELS_PER_PIECE) % pieces.size()];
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
  constexpr int MOST_STARS = 3;
  const std::vector<int>& neededScores = session->StarScore;
  auto firstMissed = std::ranges::find_if(neededScores, [&](int score) { return score > session->FinalScore(); });
  if (firstMissed == neededScores.end()) return MOST_STARS;
  return std::max(int(firstMissed - neededScores.begin()), 1);  // Each won level gives one star at least.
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

// ---- Nothing in the game uses these now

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
  const int level = GetLevelLoop(GameData::I->GetLevelView());
  for (const ScoreRuleInfo& rule : rules->scoreRuleInfo) {
    const bool isForThisLevel = level >= rule.fromLevel && level <= rule.toLevel;
    if (!isForThisLevel) continue;
    int stars = 1;
    if (score >= rule.scorePlusStar) stars++;
    if (score >= rule.nextScorePlusStar) stars++;
    return stars;
  }
  return 0;
}

int GameManager::GetLevelLoop(int level) {
  // Behind the last level, those from FIRST_REPEATED on come again and again.
  constexpr int LAST = GlobalConstants::LEVEL_MAX, FIRST_REPEATED = 50;
  constexpr int REPEATED_LEVELS = LAST - FIRST_REPEATED + 1;
  if (level <= LAST) return level;
  return FIRST_REPEATED + (level - FIRST_REPEATED) % REPEATED_LEVELS;
}
