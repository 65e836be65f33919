/*
 * Tells how the level was lost, offers powers for another try and leads away. Init fills the popup
 * after a loss; InitAgain runs ShowPowers alone, so the reason and the lost stakes are not worked
 * out a second time. Both ways out hide the popup first and go on when it has closed: a retry
 * through GameAds and PlayAgain, quitting through LeaveGameover. A watched ad for a power ends in
 * the same retry.
 */
#include "gameplay/interface/GameoverPopup.h"

#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/interface/BoosterPrePlayItem.h"
#include "gameplay/interface/EventCollectInfoUI.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/interface/PrePlayPopup.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/RollixController.h"
#include "liveops/LevelEventCollect.h"
#include "shop/sales/GameAds.h"
#include "startup/records/PuzzleState.h"
#include "startup/remote/GameRemoteConfig.h"

FIELDS_OF(GameoverPopup, titleText, levelContentText, collectInfo, powers, height)
METHODS_OF(GameoverPopup, OnButtonRetryClick, OnButtonWatchAdsClick, OnButtonQuitClick)

// An empty list follows a loss; with anything in it the popup is back from what it was left for.
void GameoverPopup::Init(const MenuParams&) {
  const RollixController* session = RollixController::I;
  titleText->SetTerm("LevelNumber", {{"LevelView", std::to_string(session->LevelIndex)}});
  levelContentText->SetText(WhatWasMissing());
  UpdateFollowDifficult(Difficulty(), false);
  if (ShowPopupController::I->isLossTold) collectInfo->SetActive(false);
  else collectInfo->UpdateUI(eCollectView::Lost);
  LevelEventCollect::ClearCollectInfo();
  // The chain in the hole has had its melody just now.
  if (!CoreGameSound::I->IsPlaying("Lose")) SoundController::I->PlaySound(eSoundInfoType::play_fail);
  ShowPowers(true);
}

void GameoverPopup::ShowPowers(bool isNewUpdate) {
  const GameRemoteConfig& remote = *GameRemoteConfig::I;
  powers->UpdateUI(isNewUpdate, RollixController::I->LevelIndex,
                   remote.EnableAdsPreplayPowerButton() && remote.RetryPowerAdsCount() < 1);
  if (!remote.EnablePower() || PuzzleState::PlayingMode == PuzzleState::ePlayingMode::RescueMode) powers->SetActive(false);
  constexpr float ROOM_OF_POWERS = 290;
  // Comes last, because the row and the lost stakes must be shown or hidden before their room is
  // added. With the row seen and nothing lost to show, the popup is height + 290 tall.
  SetHeight(height + (powers->object->ActiveSelf() ? ROOM_OF_POWERS : 0) + collectInfo->Room());
}

std::string GameoverPopup::ThingOf(BallStyle style) {
  static const Map<BallStyle, std::string> TERMS = {
      {BallStyle::Crystall, "Thing_Crystal"},      {BallStyle::Diamonds, "Thing_Diamond"},
      {BallStyle::SceneSnow, "Thing_Snowman"},     {BallStyle::CircleBall, "Thing_Ring"},
      {BallStyle::Honeycomb, "Thing_Honey"},       {BallStyle::OctopusBall, "Thing_Octopus"},
      {BallStyle::Coin, "Target_Reward"},          {BallStyle::GainBomb, "Thing_BombBall"},
      {BallStyle::Bommerang, "Thing_Boomerang"},   {BallStyle::Thunder, "Boomerang_Name"},
      {BallStyle::ColoursBall, "ColourBall_Name"}, {BallStyle::GainRocket, "RocketBall_Name"}};
  // Coloured balls get no name, so that the message speaks of plain balls. A style without a term
  // above falls back to "Thing_" and its own name.
  return IsColor(style) ? "" : TERMS.Get(style, "Thing_" + NameOf(style));
}

namespace {
// What is left of a level's goal: how many of how many, and the lesson's name of the thing; none for balls.
struct Missing {
  int left = 0, all = 0;
  std::string thing;
};

Missing MissingBalls(const RollixController& session) {
  Missing missing{int(session.GetAllBalls().size())};
  // One path that still adds balls is enough to give up: the empty result has left 0, which
  // WhatWasMissing does not take as near.
  for (const Ref<PathController>& path : session.curveControllers)
    if (path->needCheckAddMoreBall) return {};  // more would come
  for (const PathInfo& path : session.levelConfig->pathInfos) missing.all += int(path.fixedBalls.size()) + path.patternInfo.maxBall;
  return missing;
}

Missing MissingThings(const RollixController& session) {
  Missing missing;
  bool isFirst = true;
  for (const auto& [style, target] : session.targetCollectDict) {
    missing.all += target.amount;
    if (target.Done()) continue;
    // The first unfinished target sets the thing and later ones must match it. Two colours short
    // by 2 and 3 both have no name and make 5 balls; a colour together with crystals gives the
    // empty result. Finished targets count in all, but are skipped before this test.
    if (!std::exchange(isFirst, false) && missing.thing != GameoverPopup::ThingOf(style)) return {};  // too much to tell
    missing.left += target.amount - target.current;
    missing.thing = GameoverPopup::ThingOf(style);
  }
  return missing;
}
}  // namespace

// Having been so near makes one try again.
std::string GameoverPopup::WhatWasMissing() const {
  const RollixController& session = *RollixController::I;
  std::string reason = Terms::Get("Lost_" + NameOf(session.LoseReason));
  if (session.LoseReason == eLoseReason::None) return reason;
  Missing missing;
  if (session.targetType == TargetType::Collect) missing = MissingThings(session);
  else if (session.targetType == TargetType::ClearAll) missing = MissingBalls(session);
  else if (session.targetType == TargetType::Boss) missing = {BaseBoss::HeartsLeft(), BaseBoss::Hearts()};
  constexpr int NEAR = 20;
  // Near means at most 20 and at most a third of the goal: 6 of 18 is near, 7 of 20 is not, as 21
  // > 20. Asking for more than 0 also drops the empty results.
  bool isNear = missing.left > 0 && missing.left <= NEAR && missing.left * 3 <= missing.all;
  if (!isNear) return reason;
  std::string count = std::to_string(missing.left);
  if (!missing.thing.empty())
    return reason + "\n" + Terms::Get("ThingsShort", {{"Thing", Terms::Get(missing.thing)}, {"Count", count}});
  bool isOne = missing.left == 1;
  // Reached without a thing's name: hits for a boss, balls left where all must go, balls short
  // where colours are collected.
  const char* term = session.targetType == TargetType::Boss       ? (isOne ? "OneHitLeft" : "HitsLeft")
                     : session.targetType == TargetType::ClearAll ? (isOne ? "OneBallLeft" : "BallsLeft")
                                                                  : (isOne ? "OneBallShort" : "BallsShort");
  return reason + "\n" + Terms::Get(term, {{"Count", count}});
}

void GameoverPopup::OnButtonRetryClick() {
  if (IsClosing()) return;
  // Powers are paid for only when the level begins: the player may not come back from an ad.
  Action<bool> start = Do(this, [this](bool) {
    powers->Use();
    ShowPopupController::PlayAgain();
  });
  IngameMenu::CloseCurtain();
  // The ad waits until the popup is gone. start ignores the bool it is given, so the level begins
  // again whatever the answer was.
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [start] { GameAds::ShowInterAds(start, "lose_replay"); })});
}

void GameoverPopup::OnButtonWatchAdsClick() {
  auto answer = [this](bool watched) {
    // The answer may come late; if the popup is closing or hidden by then, neither the count nor
    // the power is touched.
    if (!watched || IsClosing() || !ActiveInTree()) return;
    PrePlayPopup::IsWatchAds = true;
    // ShowPowers offers a power for an ad while this count is below 1, so one watched ad ends the
    // offer.
    GameRemoteConfig::I->SetRetryPowerAdsCount(GameRemoteConfig::I->RetryPowerAdsCount() + 1);
    powers->UseAdsPower();
    OnButtonRetryClick();
  };
  GameAds::ShowReward(Action<bool>(Do(this, answer)), identifier, "buy_power");
}

void GameoverPopup::OnButtonQuitClick() {
  if (IsClosing()) return;
  // Quitting gives up the coins of this level.
  RollixController::I->coinRewardAmount = 0;
  IngameMenu::CloseCurtain();
  BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::LeaveGameover(); }});
}
