// PvpUIController.cpp: shows how far both players of a match are, and how much time they have.
#include "gameplay/interface/PvpUIController.h"

#include "config/EventBotConfigs.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/core/Text.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/TargetViewer.h"
#include "gameplay/session/LevelClock.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "online/accounts/AvatarItem.h"
#include "player/GameDataProfile.h"
#include "startup/GameManager.h"

FIELDS_OF(PvpUIController, playerAvatarItem, opponentAvatarItem, playerNameText, opponentNameText, targetViewerCollect,
          opponentTargetViewerCollect, playerProgress, opponentProgress, playerCrown, opponentCrown, objPvpPlayer)
FIELDS_OF(PvpTimeViewer, textTimeViewer, Optional(clockAnimation), callText)

void PvpUIController::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &PvpUIController::OnLevelLoaded);
  Listen(LevelEvents::OnCollect, &PvpUIController::ShowProgress);
  // Hidden until a level is loaded, since only then the mode is known.
  objPvpPlayer->SetActive(false);
}

void PvpUIController::OnLevelLoaded() {
  objPvpPlayer->SetActive(Session()->levelMode == LevelMode::Pvp);
  // From here on the visibility of objPvpPlayer stands for "this is a match"; ShowProgress relies
  // on it, too.
  if (!objPvpPlayer->ActiveSelf()) return;
  playerAvatarItem->UpdateUI(GameDataProfile::I->Avatar());
  playerNameText->SetText(GameDataProfile::I->UserName());
  const Res<Sprite> opponentAvatar = GameManager::I->pvpOpponentAvatar;
  if (opponentAvatar) opponentAvatarItem->ImgAvatar->SetSprite(opponentAvatar);
  // ModePVPSearchMenu sets the opponent's name. A designer who tries a match comes here without it.
  std::string& opponentName = GameManager::I->pvpOpponentName;
  // opponentName is a reference into GameManager, so a random name is stored there and stays the
  // same for whoever reads it later.
  if (opponentName.empty()) opponentName = EventBotNameConfig::I->GetRandomName();
  opponentNameText->SetText(opponentName);
  // Both sides get the same targets, so that their parts can be compared.
  for (const Ref<TargetViewer_Collect>& targets : {targetViewerCollect, opponentTargetViewerCollect})
    targets->SetData(Session()->levelConfig->levelTargetInfos);
  // Sets bars and crowns for the new level, without waiting for the first collected item.
  ShowProgress();
}

static constexpr float SECONDS_OF_CHANGE = 0.35f;

// Called at each progress, so it does nothing unless the crown's state changes; otherwise the
// swing would start anew each time. A crown that is taken away vanishes without a tween.
static void ShowCrown(Object* crown, bool isShown) {
  constexpr float SWING = 3;
  if (crown->ActiveSelf() == isShown) return;
  crown->SetActive(isShown);
  if (!isShown) return;
  Tweens::Kill(crown);
  crown->SetLocalScale(0);
  Tweens::Scale(crown, 1, SECONDS_OF_CHANGE).SetEase(eEase::OutBack, SWING);
}

void PvpUIController::ShowProgress() {
  // OnCollect is also raised in levels that are no match.
  if (!objPvpPlayer->ActiveSelf()) return;
  const float players = Session()->targetCollectDict.Part();
  const float opponents = Session()->opponentTargetCollectDict.Part();
  Tweens::Field<&Image::fillAmount>(playerProgress.Get(), players, SECONDS_OF_CHANGE);
  Tweens::Field<&Image::fillAmount>(opponentProgress.Get(), opponents, SECONDS_OF_CHANGE);
  // The comparison is strict on both sides, so at equal parts nobody wears a crown. With 0.5
  // against 0.4 the player has it.
  ShowCrown(playerCrown, players > opponents);
  ShowCrown(opponentCrown, opponents > players);
}

// ---- PvpTimeViewer

void PvpTimeViewer::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &PvpTimeViewer::OnLevelLoaded);
  Listen(LevelEvents::OnPvpTimeChanged, &PvpTimeViewer::OnPvpTimeChange);
  // The next change of time counts as the start of a match and shows the call to go.
  isClockRun = false;
  ShowTime();
}

// The words stand outside of this object, so they have to be hidden when the player leaves the match.
void PvpTimeViewer::OnDisable() {
  // callText may already be gone when this object is switched off.
  if (callText) callText->SetActive(false);
}

// Brings the clock back to rest, as this object may stay enabled from one level to the next.
void PvpTimeViewer::OnLevelLoaded() {
  isClockRun = false;
  callText->SetActive(false);
  PlayClockAnimation("ClockIdle");
  ShowTime();
}

static constexpr int LAST_SECONDS = 10;

// Called once a second. The last ten seconds are heard, and the last five are shown over the level.
void PvpTimeViewer::OnPvpTimeChange() {
  constexpr int CALLED_SECONDS = 5;
  ShowTime();
  // Only the first tick after a load gets here: it starts the clock's animation and the opening
  // words.
  if (!isClockRun) {
    isClockRun = true;
    PlayClockAnimation("Timer");
    callText->SetTerm("MatchGo_Name");
    CoreGameSoundExt::PlaySoundOne("Target_woosh");
    Call();
  }
  const int remainingSeconds = LevelClock::I->pvpTimeCountdown();
  // Zero has its own sound and is left out of the last seconds, so no "0" is called over the
  // level.
  if (remainingSeconds == 0) CoreGameSoundExt::PlaySound("ISRankingScrollEnd");
  const bool isLastSecond = remainingSeconds >= 1 && remainingSeconds <= LAST_SECONDS;
  // A match that has already ended is not counted down, though ShowTime above has still refreshed
  // the clock.
  if (!isLastSecond || Session()->IsEnd()) return;
  // At 10 to 6 seconds there is only the tick and the bounce of the clock; from 5 on the number is
  // called as well.
  if (remainingSeconds <= CALLED_SECONDS) {
    callText->SetText(std::to_string(remainingSeconds));
    Call();
  }
  constexpr float START_SCALE = 1.4f;
  SoundExt::PlaySound(SoundController::I->CLOCK_01);
  // A bounce that is still under way is stopped before the scale is set, so the two don't work
  // against each other.
  Tweens::Kill(textTimeViewer->object);
  textTimeViewer->object->SetLocalScale(START_SCALE);
  Tweens::Scale(textTimeViewer->object, 1, SECONDS_OF_CHANGE).SetEase(eEase::OutBack);
}

void PvpTimeViewer::Call() {
  // The object is switched on before its clip is played, since OnDisable and OnLevelLoaded leave
  // it switched off.
  callText->SetActive(true);
  callText->Get<ClipPlayer>()->Play("Call", true);
}

void PvpTimeViewer::ShowTime() {
  constexpr Color RED = Color::Hex(0xff6a5a);
  const int seconds = LevelClock::I->pvpTimeCountdown();
  // 125 seconds become 02:05. The minutes wrap at 60, so a full hour would read 00:00.
  textTimeViewer->SetText(Text::Format("{0:00}:{1:00}", seconds / 60 % 60, seconds % 60));
  // Red from 10 seconds down, zero included, in step with the ticking.
  textTimeViewer->SetColor(seconds <= LAST_SECONDS ? RED : Color());
}

void PvpTimeViewer::PlayClockAnimation(const std::string& name) {
  // The animation is an optional field, so a clock without one just shows the time.
  if (!clockAnimation) return;
  clockAnimation->Stop();
  clockAnimation->Play(name, true);
}
