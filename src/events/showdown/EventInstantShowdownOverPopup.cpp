#include "events/showdown/EventInstantShowdownOverPopup.h"

#include "collection/GunPicture.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/RollixController.h"
#include "online/accounts/AvatarItem.h"
#include "startup/GameManager.h"
#include "startup/records/GameDataProfile.h"

FIELDS_OF(EventInstantShowdownOverPopup, titleText, ribbonImage, world, wonRibbon, lostRibbon, animPopup, playerGun, opponentGun, textYouWon, textYouLost, avatarItemPlayer, avatarItemOpponent, textAvatarPlayer,
          textAvatarOpponent, textQuestCountPlayer, textQuestCountOpponent)

void EventInstantShowdownOverPopup::Init(const MenuParams& initParams) {
  isWin = initParams.Get<bool>(0, isWin);
  const RollixController& session = *RollixController::I;
  bool isDraw = !isWin && session.IsPvPResultEqual;
  titleText->SetTerm(isWin ? "PvpWon_Name" : isDraw ? "PvpDraw_Name" : "PvpLost_Name");
  textYouWon->SetActive(isWin);
  textYouLost->SetActive(!isWin && !isDraw);
  ribbonImage->SetSprite(isWin ? wonRibbon : lostRibbon);
  auto count = [](const Map<BallStyle, TargetInfo>& targets) {
    int all = 0;
    for (const auto& [style, target] : targets) all += std::min(target.current, target.amount);
    return all;
  };
  CountUp(textQuestCountPlayer.Get(), count(session.targetCollectDict));
  CountUp(textQuestCountOpponent.Get(), count(session.opponentTargetCollectDict));
  avatarItemPlayer->UpdateUI(GameDataProfile::I->Avatar());
  textAvatarPlayer->SetText(GameDataProfile::I->UserName());
  if (GameManager::I->pvpOpponentAvatar) avatarItemOpponent->ImgAvatar->SetSprite(GameManager::I->pvpOpponentAvatar);
  textAvatarOpponent->SetText(GameManager::I->pvpOpponentName);
  ShowGuns(isDraw);
  animPopup->Play(isWin ? "Win" : isDraw ? "Draw" : "Lose", true);
  StartRoutine(CRSounds());
}

void EventInstantShowdownOverPopup::ShowGuns(bool isDraw) {
  const RollixController& session = *RollixController::I;
  if (session.levelConfig)
    if (Res<Sprite> view = Resources::Load<Sprite>("Worlds/" + session.levelConfig->customBg + "_Title")) world->SetSprite(view);
  playerGun->Show(session.GetGunIndex());
  opponentGun->ShowLike(session.OpponentGun.Get());
  if (isDraw) return;
  playerGun->Play(isWin ? "GunCannon_Win" : "Worried");
  opponentGun->Play(isWin ? "Worried" : "GunCannon_Win");
}

void EventInstantShowdownOverPopup::CountUp(Label* text, int count) {
  constexpr float START = 0.45f, TIME = 0.6f;
  text->SetText("0");
  Tweens::Kill(text);
  Tweens::Value(text, 0, count, TIME, [text](int shown) { text->SetText(std::to_string(shown)); }).SetDelay(START);
}

Routine EventInstantShowdownOverPopup::CRSounds() {
  constexpr float CROWN = 1.34f, SWISH = 0.16f;  // it touches the head in Clips/Duel; the sound swings before it lands
  co_await Seconds(CROWN - SWISH);
  if (isWin) CoreGameSoundExt::PlaySound("StarIn");
  co_await Seconds(isWin ? 0.4 : SWISH);
  CoreGameSoundExt::PlaySound(isWin ? "YouWin" : "Lose2");
}

void EventInstantShowdownOverPopup::HandleSafeChoice() {
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::BackToMain(); }});
}
