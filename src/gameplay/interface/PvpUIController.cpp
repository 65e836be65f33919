#include "gameplay/interface/PvpUIController.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/core/Text.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "gameplay/interface/TargetViewer.h"
#include "gameplay/session/RollixController.h"
#include "online/accounts/AvatarItem.h"
#include "startup/GameManager.h"
#include "startup/records/GameDataProfile.h"

FIELDS_OF(PvpUIController, playerAvatarItem, opponentAvatarItem, playerNameText, opponentNameText, targetViewerCollect,
          opponentTargetViewerCollect, objPvpPlayer)
FIELDS_OF(PvpTimeViewer, textTimeViewer, Optional(clockAnimation))

static RollixController* Session() { return RollixController::I; }

void PvpUIController::OnEnable() {
  RollixController::OnLevelLoaded.Add(this, &PvpUIController::OnLevelLoaded);
  objPvpPlayer->SetActive(false);
}
void PvpUIController::OnDisable() { RollixController::OnLevelLoaded.Remove(this, &PvpUIController::OnLevelLoaded); }

void PvpUIController::OnLevelLoaded() {
  objPvpPlayer->SetActive(Session()->levelMode == LevelMode::Pvp);
  if (!objPvpPlayer->ActiveSelf()) return;
  playerAvatarItem->UpdateUI(GameDataProfile::I->Avatar());
  playerNameText->SetText(GameDataProfile::I->UserName());
  if (Res<Sprite> avatar = GameManager::I->pvpOpponentAvatar) opponentAvatarItem->ImgAvatar->SetSprite(avatar);
  opponentNameText->SetText(GameManager::I->pvpOpponentName);
  for (const Ref<TargetViewer_Collect>& targets : {targetViewerCollect, opponentTargetViewerCollect})
    targets->SetData(Session()->levelConfig->levelTargetInfos);
}

// ---- PvpTimeViewer

void PvpTimeViewer::OnEnable() {
  RollixController::OnLevelLoaded.Add(this, &PvpTimeViewer::OnLevelLoaded);
  RollixController::OnPvpTimeChanged.Add(this, &PvpTimeViewer::OnPvpTimeChange);
  isClockRun = false;
  ShowTime();
}
void PvpTimeViewer::OnDisable() {
  RollixController::OnLevelLoaded.Remove(this, &PvpTimeViewer::OnLevelLoaded);
  RollixController::OnPvpTimeChanged.Remove(this, &PvpTimeViewer::OnPvpTimeChange);
}

void PvpTimeViewer::OnLevelLoaded() {
  isClockRun = false;
  PlayClockAnimation("ClockIdle");
  ShowTime();
}

// The last seconds are heard and seen.
void PvpTimeViewer::OnPvpTimeChange() {
  constexpr int LAST = 10;
  ShowTime();
  if (!std::exchange(isClockRun, true)) PlayClockAnimation("Timer");
  int left = Session()->pvpTimeCountdown;
  if (left > LAST || left < 1) return;
  SoundExt::PlaySound(SoundController::I->CLOCK_01);
  Tweens::Kill(textTimeViewer->object);
  textTimeViewer->object->SetLocalScale(1.4f);
  Tweens::Scale(textTimeViewer->object, 1, 0.35f).SetEase(eEase::OutBack);
}

void PvpTimeViewer::ShowTime() {
  int left = std::max(Session()->pvpTimeCountdown, 0);
  textTimeViewer->SetText(Text::Format("{0:00}:{1:00}", left / 60 % 60, left % 60));
  textTimeViewer->SetColor(left <= 10 ? Color::Hex(0xff6a5a) : Color());
}

void PvpTimeViewer::PlayClockAnimation(const std::string& name) {
  if (!clockAnimation) return;
  clockAnimation->Stop();
  clockAnimation->Play(name, true);
}
