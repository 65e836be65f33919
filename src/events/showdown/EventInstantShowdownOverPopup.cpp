// EventInstantShowdownOverPopup.cpp: the end of a match, from the title to the coins that change hands.
#include "events/showdown/EventInstantShowdownOverPopup.h"

#include "collection/guns/GunPicture.h"
#include "engine/animation/Animator.h"
#include "engine/data/Resources.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/BentLabel.h"
#include "engine/ui/Graphic.h"
#include "events/showdown/EventInstantShowdownManager.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "level/guns/BaseGun.h"
#include "level/session/RollixController.h"
#include "levelscreens/result/ShowPopupController.h"
#include "online/accounts/AvatarItem.h"
#include "player/GameDataProfile.h"
#include "startup/GameManager.h"

// Init settles the outcome first, since everything after it reads that field: the looks, the guns
// and the two routines it starts. One routine only times the sounds. The other waits a frame,
// takes the duel's result out of EventInstantShowdownManager, and then shows the message, the
// stakes and the flying coins. A match that brought no such result ends there, with a lower popup
// and neither message nor coins.
FIELDS_OF(EventInstantShowdownOverPopup, titleText, ribbonImage, world, wonRibbon, lostRibbon, wonBow, animPopup, playerGun,
          opponentGun, textYouWon, textYouLost, avatarItemPlayer, avatarItemOpponent, textAvatarPlayer, textAvatarOpponent,
          textQuestCountPlayer, textQuestCountOpponent, stakes, textStakePlayer, textStakeOpponent, textMessage, coins,
          heightWithStakes, heightWithout)

static int CountMissing(const Map<BallStyle, TargetInfo>& targets) {
  // A surplus of one style must not hide what is missing of another. With 12 of 10 and 3 of 5
  // collected, 2 are missing; without the limit at 0 the sum would be 0.
  int missing = 0;
  for (const auto& [style, target] : targets) missing += std::max(0, target.amount - target.current);
  return missing;
}

// Gives the term of the title and the state of animPopup, which must have a state of that name. A
// defeat leaves the switch and takes the last line, which also gives the function a result for
// every path.
EventInstantShowdownOverPopup::OutcomeLooks EventInstantShowdownOverPopup::Looks(eOutcome outcome) {
  switch (outcome) {
    case eOutcome::Won: return {"PvpWon_Name", "Win"};
    case eOutcome::Draw: return {"PvpDraw_Name", "Draw"};
    case eOutcome::Lost: break;
  }
  return {"PvpLost_Name", "Lose"};
}

void EventInstantShowdownOverPopup::Init(const MenuParams& initParams) {
  const RollixController& session = *RollixController::I;
  // The caller only tells a win from the rest. Whether the rest is a draw or a defeat is known to
  // the session alone, so the popup needs the finished session to be there still.
  if (initParams.Get(0, false)) outcome = eOutcome::Won;
  else outcome = session.IsPvPResultEqual ? eOutcome::Draw : eOutcome::Lost;
  const bool isWon = outcome == eOutcome::Won;
  titleText->SetTerm(Looks(outcome).title);
  titleText->bow = isWon ? wonBow : 0;
  // A draw shares the ribbon and the straight title with a defeat, but shows neither "you won" nor
  // "you lost".
  ribbonImage->SetSprite(isWon ? wonRibbon : lostRibbon);
  textYouWon->SetActive(isWon);
  textYouLost->SetActive(outcome == eOutcome::Lost);
  CountUp(textQuestCountPlayer.Get(), session.targetCollectDict.Collected());
  CountUp(textQuestCountOpponent.Get(), session.opponentTargetCollectDict.Collected());
  avatarItemPlayer->UpdateUI(GameDataProfile::I->Avatar());
  textAvatarPlayer->SetText(GameDataProfile::I->SeenName());
  // Without a picture of the opponent, the item keeps the one it has.
  if (GameManager::I->pvpOpponentAvatar) avatarItemOpponent->ImgAvatar->SetSprite(GameManager::I->pvpOpponentAvatar);
  textAvatarOpponent->SetText(GameManager::I->pvpOpponentName);
  ShowGuns();
  animPopup->Play(Looks(outcome).animation, true);
  // Stakes and message stay hidden until CRStakes knows, a frame later, whether there was a duel.
  // The popup begins at its greater height and shrinks then if there was none.
  stakes->SetActive(false);
  textMessage->SetActive(false);
  object->SetHeight(heightWithStakes);
  StartRoutine(CRSounds());
  StartRoutine(CRStakes());
}

void EventInstantShowdownOverPopup::ShowGuns() {
  const RollixController& session = *RollixController::I;
  if (session.levelConfig) {
    // The picture's name comes from the level's background: a customBg of "Desert" would load
    // "Worlds/Desert_Title". If there is no such picture, or no level, the present one stays.
    const Res<Sprite> view = Resources::Load<Sprite>("Worlds/" + session.levelConfig->customBg + "_Title");
    if (view) world->SetSprite(view);
  }
  playerGun->Show(session.GetGunIndex());
  opponentGun->ShowLike(session.OpponentGun.Get());
  // After a draw neither figure cheers or worries.
  if (outcome == eOutcome::Draw) return;
  const bool isWon = outcome == eOutcome::Won;
  playerGun->Play(isWon ? "GunCannon_Win" : "Worried");
  opponentGun->Play(isWon ? "Worried" : "GunCannon_Win");
}

// Shows 0 at once, holds it for 0.45 seconds and reaches the count 1.05 seconds after the call. A
// tween that still runs on this label is stopped first, or both would write to it in turn.
void EventInstantShowdownOverPopup::CountUp(Label* text, int count) {
  constexpr float DELAY = 0.45f, DURATION = 0.6f;  // Seconds.
  text->SetText("0");
  Tweens::Kill(text);
  Tweens::Value(text, 0, count, DURATION, [text](int shown) { text->SetText(std::to_string(shown)); }).SetDelay(DELAY);
}

Routine EventInstantShowdownOverPopup::CRSounds() {
  // These seconds fit the clips in Clips/Duel. After a win a swish begins shortly before the crown lands on the head, and
  // the cheer follows. After a defeat the figure sinks with the last note.
  constexpr float CROWN_LANDS = 1.34f, SWISH = 0.16f, CHEER_AFTER_SWISH = 0.4f, DEFEAT = 0.54f;
  // After a win the swish comes at 1.18 seconds and the cheer at 1.58. A defeat is heard at 0.54
  // seconds. A draw doesn't wait at all, and shares the sound of a defeat.
  if (outcome == eOutcome::Won) {
    co_await Seconds(CROWN_LANDS - SWISH);
    CoreGameSoundExt::PlaySound("StarIn");
    co_await Seconds(CHEER_AFTER_SWISH);
  } else if (outcome == eOutcome::Lost) {
    co_await Seconds(DEFEAT);
  }
  CoreGameSoundExt::PlaySound(outcome == eOutcome::Won ? "YouWin" : "Lose2");
}

// ---- What was at stake

void EventInstantShowdownOverPopup::ShowMessage(int points, int lostStreak) {
  // This limit is included: with 6 things missing the player reads that it was close, with 7 the
  // plain message of a defeat. The hole is asked about before that, so a defeat by the hole never
  // counts as close. Points matter only for a win, and the lost streak only for a draw.
  constexpr int NEARLY_WON = 6;  // At most so many things were missing.
  const RollixController& session = *RollixController::I;
  const std::string& opponentName = GameManager::I->pvpOpponentName;
  const int missing = CountMissing(session.targetCollectDict);
  // A chain has reached the hole. The message says so, since the numbers of collected things don't explain the result then.
  const bool endedInHole = session.LoseReason == eLoseReason::UpToTheHole;
  textMessage->SetActive(true);
  if (outcome == eOutcome::Won)
    textMessage->SetTerm(endedInHole ? "DuelWonHole_Name" : "DuelWon_Name",
                         {{"Points", std::to_string(points)}, {"Name", opponentName}});
  else if (outcome == eOutcome::Draw)
    textMessage->SetTerm(lostStreak > 0 ? "DuelDrawStreak_Name" : "DuelDraw_Name", {{"Count", std::to_string(lostStreak)}});
  else if (endedInHole) textMessage->SetTerm("DuelLostHole_Name");
  else if (missing <= NEARLY_WON) textMessage->SetTerm("DuelClose_Name", {{"Count", std::to_string(missing)}});
  else textMessage->SetTerm("DuelLost_Name", {{"Name", opponentName}});
}

static constexpr float COIN_FLIGHT = 0.5f;  // Seconds.

// The winner gets both stakes. After a draw both stakes are gone. A player who has lost a free duel had no coins at stake.
Routine EventInstantShowdownOverPopup::CRStakes() {
  constexpr float AFTER_WIN = 2.5f, OTHERWISE = 1.7f;  // Seconds until the coins move: the winner's fanfare comes first.
  co_await NextFrame();  // EventInstantShowdownManager notes the result in this frame.
  // The result is copied and then emptied at once. A stake of 0 means that there is no result, so
  // the next match can't show this duel again. From here on only the copy may be used.
  const EventInstantShowdownManager::Result duel = EventInstantShowdownManager::I->lastResult;
  EventInstantShowdownManager::I->lastResult = {};
  // The opponent's stake decides, not the player's: a free duel has paid 0 and is a duel all the
  // same.
  const bool isDuelOfEvent = duel.stake > 0;
  if (!isDuelOfEvent) {
    object->SetHeight(heightWithout);
    co_return;
  }
  ShowMessage(duel.points, duel.lostStreak);
  const bool isWon = outcome == eOutcome::Won, isLost = outcome == eOutcome::Lost;

  stakes->SetActive(true);
  // Counting from an earlier showing could still run and would overwrite the numbers set below.
  for (const Ref<Label>& text : {textStakePlayer, textStakeOpponent}) Tweens::Kill(text.Get());
  textStakePlayer->SetText(std::to_string(duel.paid));
  textStakeOpponent->SetText(std::to_string(duel.stake));
  for (const Ref<Object>& coin : coins) coin->SetActive(false);
  co_await Seconds(isWon ? AFTER_WIN : OTHERWISE);

  // The numbers change from 0.25 to 0.75 seconds after this point, while the coins are in the air.
  // The inner function holds the label by value, because it still runs when this routine is over.
  auto count = [](Label* text, int from, int to) {
    Tweens::Value(text, from, to, COIN_FLIGHT, [text](int shown) {
      text->SetText(std::to_string(shown));
    }).SetDelay(COIN_FLIGHT / 2);
  };
  // With 50 coins paid on each side, a defeat counts the player from 50 to 0 and the opponent from
  // 50 to 100. A draw takes both to 0. After a lost free duel the player stays at 0 and the
  // opponent at 50.
  count(textStakePlayer.Get(), duel.paid, isWon ? 2 * duel.stake : 0);
  count(textStakeOpponent.Get(), duel.stake, isLost ? duel.stake + duel.paid : 0);
  // Coins fly only from a loser who had staked some. After a draw nobody receives them, so the
  // numbers just run down.
  const bool hasCoinsToMove = isWon || (isLost && duel.paid > 0);
  if (hasCoinsToMove) LetCoinsFly();
}

void EventInstantShowdownOverPopup::LetCoinsFly() {
  constexpr float SECONDS_BETWEEN_COINS = 0.07f, DISTANCE_FROM_MIDDLE = 200;
  CoreGameSoundExt::PlaySound("OverTake2");
  const float start = outcome == eOutcome::Won ? DISTANCE_FROM_MIDDLE : -DISTANCE_FROM_MIDDLE;  // The opponent stands on the right.
  float delay = 0;
  for (const Ref<Object>& coin : coins) {
    delay += SECONDS_BETWEEN_COINS;
    coin->SetActive(true);
    coin->SetAnchoredPosition({start, 0});
    Tweens::MoveAnchoredX(coin.Get(), -start, COIN_FLIGHT).SetDelay(delay).OnComplete(Do(coin.Get(), [coin] {
      coin->SetActive(false);
    }));
  }
}

void EventInstantShowdownOverPopup::HandleSafeChoice() {
  // While the popup closes, further taps do nothing, so the way home is taken once, and only after
  // the popup has gone.
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::BackToMain(); }});
}
