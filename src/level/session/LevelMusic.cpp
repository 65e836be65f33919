/*
 * Picks one background piece by precedence: the miner's gun, then bosses, then the world's theme,
 * and the jungle piece if the theme has no music.
 */
#include "level/session/LevelMusic.h"

#include "framework/sound/SoundController.h"
#include "level/config/LevelLooks.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/RollixController.h"

// The next piece of the world's theme comes after some levels.
static SoundInfo PieceOfTheme(const RollixController& session) {
  constexpr int LEVELS_PER_PIECE = 5;
  const auto& pieces = session.theme->music;
  const int levelsBefore = std::max(session.LevelIndex - 1, 0);
  SoundInfo piece;
  // Levels 1 to 5 get piece 0, and level 6 gets 5 / 5 = 1. With three pieces, level 16 is back at
  // 0. The list must not be empty, which PlayLevelMusic checks before.
  piece.usualClip = pieces[size_t(levelsBefore / LEVELS_PER_PIECE) % pieces.size()];
  return piece;
}

void PlayLevelMusic(const RollixController& session) {
  constexpr int LAST_EARLY_LEVEL = 100;  // Behind this level, boss fights have more serious music.
  SoundController& sounds = *SoundController::I;
  // Reset before the early returns, which would otherwise keep the pitch of an earlier theme.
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
  SoundInfo piece = PieceOfTheme(session);
  sounds.PlayBackgroundMusic(piece);
}
