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
  objPvpPlayer->SetActive(false);
}

void PvpUIController::OnLevelLoaded() {
  objPvpPlayer->SetActive(Session()->levelMode == LevelMode::Pvp);
  if (!objPvpPlayer->ActiveSelf()) return;
  playerAvatarItem->UpdateUI(GameDataProfile::I->Avatar());
  playerNameText->SetText(GameDataProfile::I->UserName());
  if (Res<Sprite> avatar = GameManager::I->pvpOpponentAvatar) opponentAvatarItem->ImgAvatar->SetSprite(avatar);
  std::string& opponent = GameManager::I->pvpOpponentName;
  if (opponent.empty()) opponent = EventBotNameConfig::I->GetRandomName();  // a designer tries it, without a search
  opponentNameText->SetText(opponent);
  for (const Ref<TargetViewer_Collect>& targets : {targetViewerCollect, opponentTargetViewerCollect})
    targets->SetData(Session()->levelConfig->levelTargetInfos);
  ShowProgress();
}

// 0 to 1.
static float Collected(const Map<BallStyle, TargetInfo>& targets) {
  int has = 0, wants = 0;
  for (const auto& [style, target] : targets) {
    has += std::min(target.current, target.amount);
    wants += target.amount;
  }
  return wants > 0 ? float(has) / float(wants) : 0;
}

static void ShowCrown(Object* crown, bool shown) {
  if (crown->ActiveSelf() == shown) return;
  crown->SetActive(shown);
  if (!shown) return;
  Tweens::Kill(crown);
  crown->SetLocalScale(0);
  Tweens::Scale(crown, 1, 0.35f).SetEase(eEase::OutBack, 3);
}

void PvpUIController::ShowProgress() {
  if (!objPvpPlayer->ActiveSelf()) return;
  float own = Collected(Session()->targetCollectDict), other = Collected(Session()->opponentTargetCollectDict);
  Tweens::Field<&Image::fillAmount>(playerProgress.Get(), own, 0.35f);
  Tweens::Field<&Image::fillAmount>(opponentProgress.Get(), other, 0.35f);
  ShowCrown(playerCrown, own > other);
  ShowCrown(opponentCrown, other > own);
}

// ---- PvpTimeViewer

void PvpTimeViewer::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &PvpTimeViewer::OnLevelLoaded);
  Listen(LevelEvents::OnPvpTimeChanged, &PvpTimeViewer::OnPvpTimeChange);
  isClockRun = false;
  ShowTime();
}

void PvpTimeViewer::OnDisable() {
  if (callText) callText->SetActive(false);
}

void PvpTimeViewer::OnLevelLoaded() {
  isClockRun = false;
  callText->SetActive(false);
  PlayClockAnimation("ClockIdle");
  ShowTime();
}

// The last seconds are heard and seen.
void PvpTimeViewer::OnPvpTimeChange() {
  constexpr int LAST = 10, CALLED = 5;
  ShowTime();
  int left = LevelClock::I->pvpTimeCountdown();
  if (!std::exchange(isClockRun, true)) {
    PlayClockAnimation("Timer");
    callText->SetTerm("MatchGo_Name");
    CoreGameSoundExt::PlaySoundOne("Target_woosh");
    Call();
  }
  if (left == 0) CoreGameSoundExt::PlaySound("ISRankingScrollEnd");
  if (left > LAST || left < 1 || Session()->IsEnd()) return;
  if (left <= CALLED) {
    callText->SetText(std::to_string(left));
    Call();
  }
  SoundExt::PlaySound(SoundController::I->CLOCK_01);
  Tweens::Kill(textTimeViewer->object);
  textTimeViewer->object->SetLocalScale(1.4f);
  Tweens::Scale(textTimeViewer->object, 1, 0.35f).SetEase(eEase::OutBack);
}

void PvpTimeViewer::Call() {
  callText->SetActive(true);
  callText->Get<ClipPlayer>()->Play("Call", true);
}

void PvpTimeViewer::ShowTime() {
  int left = LevelClock::I->pvpTimeCountdown();
  textTimeViewer->SetText(Text::Format("{0:00}:{1:00}", left / 60 % 60, left % 60));
  textTimeViewer->SetColor(left <= 10 ? Color::Hex(0xff6a5a) : Color());
}

void PvpTimeViewer::PlayClockAnimation(const std::string& name) {
  if (!clockAnimation) return;
  clockAnimation->Stop();
  clockAnimation->Play(name, true);
}
