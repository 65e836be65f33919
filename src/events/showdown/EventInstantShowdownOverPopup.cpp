#include "events/showdown/EventInstantShowdownOverPopup.h"

#include "collection/GunPicture.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/data/Resources.h"
#include "engine/ui/BentLabel.h"
#include "engine/ui/Graphic.h"
#include "events/showdown/EventInstantShowdownManager.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/RollixController.h"
#include "online/accounts/AvatarItem.h"
#include "player/GameDataProfile.h"
#include "startup/GameManager.h"

FIELDS_OF(EventInstantShowdownOverPopup, titleText, ribbonImage, world, wonRibbon, lostRibbon, wonBow, animPopup, playerGun,
          opponentGun, textYouWon, textYouLost, avatarItemPlayer, avatarItemOpponent, textAvatarPlayer, textAvatarOpponent,
          textQuestCountPlayer, textQuestCountOpponent, stakes, textStakePlayer, textStakeOpponent, textMessage, coins,
          heightWithStakes, heightWithout)

static int Collected(const Map<BallStyle, TargetInfo>& targets) {
  int all = 0;
  for (const auto& [style, target] : targets) all += std::min(target.current, target.amount);
  return all;
}

void EventInstantShowdownOverPopup::Init(const MenuParams& initParams) {
  isWin = initParams.Get<bool>(0, isWin);
  const RollixController& session = *RollixController::I;
  isDraw = !isWin && session.IsPvPResultEqual;
  titleText->SetTerm(isWin ? "PvpWon_Name" : isDraw ? "PvpDraw_Name" : "PvpLost_Name");
  textYouWon->SetActive(isWin);
  textYouLost->SetActive(!isWin && !isDraw);
  ribbonImage->SetSprite(isWin ? wonRibbon : lostRibbon);
  titleText->bow = isWin ? wonBow : 0;
  CountUp(textQuestCountPlayer.Get(), Collected(session.targetCollectDict));
  CountUp(textQuestCountOpponent.Get(), Collected(session.opponentTargetCollectDict));
  avatarItemPlayer->UpdateUI(GameDataProfile::I->Avatar());
  textAvatarPlayer->SetText(GameDataProfile::I->UserName());
  if (GameManager::I->pvpOpponentAvatar) avatarItemOpponent->ImgAvatar->SetSprite(GameManager::I->pvpOpponentAvatar);
  textAvatarOpponent->SetText(GameManager::I->pvpOpponentName);
  ShowGuns(isDraw);
  animPopup->Play(isWin ? "Win" : isDraw ? "Draw" : "Lose", true);
  stakes->SetActive(false);
  textMessage->SetActive(false);
  object->SetHeight(heightWithStakes);
  StartRoutine(CRSounds());
  StartRoutine(CRStakes());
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
  // In Clips/Duel the crown touches the head, and the sound swings before it lands. Who has lost sinks with the last note.
  constexpr float CROWN = 1.34f, SWISH = 0.16f, CHEER = 0.4f, SIGH = 0.54f;
  if (!isDraw) co_await Seconds(isWin ? CROWN - SWISH : SIGH);
  if (isWin) {
    CoreGameSoundExt::PlaySound("StarIn");
    co_await Seconds(CHEER);
  }
  CoreGameSoundExt::PlaySound(isWin ? "YouWin" : "Lose2");
}

// ---- What was at stake

void EventInstantShowdownOverPopup::ShowMessage(int points, int lostStreak) {
  constexpr int CLOSE = 6;
  const RollixController& session = *RollixController::I;
  int missing = 0;
  for (const auto& [style, target] : session.targetCollectDict) missing += std::max(0, target.amount - target.current);
  bool inHole = session.LoseReason == eLoseReason::UpToTheHole;  // the numbers alone don't tell why
  textMessage->SetActive(true);
  if (isWin)
    textMessage->SetTerm(inHole ? "DuelWonHole_Name" : "DuelWon_Name",
                         {{"Points", std::to_string(points)}, {"Name", GameManager::I->pvpOpponentName}});
  else if (isDraw)
    textMessage->SetTerm(lostStreak > 0 ? "DuelDrawStreak_Name" : "DuelDraw_Name", {{"Count", std::to_string(lostStreak)}});
  else if (inHole) textMessage->SetTerm("DuelLostHole_Name");
  else if (missing <= CLOSE) textMessage->SetTerm("DuelClose_Name", {{"Count", std::to_string(missing)}});
  else textMessage->SetTerm("DuelLost_Name", {{"Name", GameManager::I->pvpOpponentName}});
}

// The coins move when the winner's fanfare has had its say. After a draw both heaps are gone. Who has duelled for free had no coins to lose.
Routine EventInstantShowdownOverPopup::CRStakes() {
  constexpr float CROWNED = 1.7f, CHEERED = 2.5f, FLIGHT = 0.5f, STEP = 0.07f, SIDE = 200;
  co_await NextFrame();  // until the duel has been booked
  EventInstantShowdownManager::Result duel = std::exchange(EventInstantShowdownManager::I->lastResult, {});
  if (duel.stake < 1) {
    object->SetHeight(heightWithout);
    co_return;
  }
  ShowMessage(duel.points, duel.lostStreak);
  stakes->SetActive(true);
  auto begin = [](const Ref<Label>& text, int coins) {
    Tweens::Kill(text.Get());
    text->SetText(std::to_string(coins));
  };
  begin(textStakePlayer, duel.paid);
  begin(textStakeOpponent, duel.stake);
  for (const Ref<Object>& coin : coins) coin->SetActive(false);
  co_await Seconds(isWin ? CHEERED : CROWNED);
  auto count = [&](const Ref<Label>& text, int from, int to) {
    Tweens::Value(text.Get(), from, to, FLIGHT, [text = text.Get()](int shown) {
      text->SetText(std::to_string(shown));
    }).SetDelay(FLIGHT / 2);
  };
  count(textStakePlayer, duel.paid, isWin ? 2 * duel.stake : 0);
  count(textStakeOpponent, duel.stake, isWin || isDraw ? 0 : duel.stake + duel.paid);
  if (isDraw || (!isWin && duel.paid == 0)) co_return;
  CoreGameSoundExt::PlaySound("OverTake2");
  float from = isWin ? SIDE : -SIDE, delay = 0;
  for (const Ref<Object>& coin : coins) {
    coin->SetActive(true);
    coin->SetAnchoredPosition({from, 0});
    Tweens::MoveAnchoredX(coin.Get(), -from, FLIGHT).SetDelay(delay += STEP).OnComplete(Do(coin.Get(), [coin] {
      coin->SetActive(false);
    }));
  }
}

void EventInstantShowdownOverPopup::HandleSafeChoice() {
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::BackToMain(); }});
}
