// TargetViewer.cpp: what the head of a running level shows, for each kind of target.
#include "levelscreens/hud/TargetViewer.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "level/bosses/BaseBoss.h"
#include "level/bosses/BossFight.h"
#include "level/ending/LevelClock.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/HoldOutBar.h"
#include "levelscreens/hud/LevelTargets.h"
#include "levelscreens/hud/TargetViewer_Boss.h"
#include "levelscreens/hud/TargetViewer_Collect.h"
#include "levelscreens/hud/TimeBoardIngame.h"

// Sets up the head of a level once it is loaded, then keeps it current. OnLevelLoaded lets
// ShowTargets choose the visible parts by the type of the first target. From then on that
// visibility is the state the other methods go by: Update refreshes the bar or the time board only
// while it is shown. Events bring in collected coins, fallen bosses and the coming win.
FIELDS_OF(TargetViewer, canvasGroupTargetInfor, targetCollectController, timeBoard, bossHearts, Living)

void TargetViewer::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &TargetViewer::OnLevelLoaded);
  Listen(LevelEvents::OnCollect, &TargetViewer::OnCollect);
  Listen(LevelEvents::OnPreWin, &TargetViewer::OnPreWin);
  Listen(BaseBoss::OnBossHealthChanged, &TargetViewer::OnBossHealthChanged);
  // If the level was loaded before this object was enabled, the event has already gone by, so its
  // handler is called directly.
  if (RollixController::IsInstanceValid() && Session()->isLevelLoaded()) OnLevelLoaded();
}

TargetCollectItem* TargetViewer::FirstItem() const { return targetCollectController->items.front(); }

void TargetViewer::OnLevelLoaded() {
  const auto level = Session()->levelConfig;
  const bool isDuel = Session()->levelMode == LevelMode::Pvp;  // A duel has a bar of its own, which shows both sides.
  if (!level || level->levelTargetInfos.empty() || isDuel) return;
  ShowTargets(*level);
  FadeTargetInformation(1, 0);
  // Has to follow ShowTargets, which gives the plates their targets: the plates look up their
  // numbers by them. Called here so that the numbers are right before anything is collected.
  targetCollectController->OnCollect();
  OnCollect();
}

void TargetViewer::ShowTargets(const LevelConfig& level) {
  const std::vector<LevelTargetInfo> targets = level.ShownTargets();
  const TargetType type = targets[0].type;
  targetCollectController->SetData(targets);
  // These kinds show a word on the plate instead of a number. The key of the text is built from
  // the name of the type, so each of the three needs a term that begins with "Target_".
  const bool hasTextOnPlate = type == TargetType::ClearAll || type == TargetType::SaveBird || type == TargetType::Living;
  if (hasTextOnPlate) FirstItem()->SetAmountText(Terms::Get("Target_" + NameOf(type)));

  const bool isBossLevel = type == TargetType::Boss;
  const bool hasTwoBosses = isBossLevel && level.bossInfos.size() == 2;  // TargetViewer_Boss shows their faces.
  bossHearts->SetActive(isBossLevel);
  // With two bosses the picture on the first plate stays hidden until one has fallen;
  // OnBossHealthChanged then brings it back with the face of the other.
  FirstItem()->imgIcon->SetActive(!hasTwoBosses);

  // Hidden for every type first, so that a bar from the level before doesn't stay, and Update
  // doesn't go on feeding it.
  Living->Hide();
  if (type == TargetType::Living) {
    Living->ResetUITargetLiving(Session()->targetAmount);
    Living->ShowTime(LevelClock::I->RemainLivingTime());
  }
  const bool isMinerLevel = level.towerMoveType == GunType::GoldMiner;
  timeBoard->SetActive(isMinerLevel || isBossLevel);
}

void TargetViewer::FadeTargetInformation(float fadeValue, float fadeDuration) {
  // A fade that still runs would overwrite the new alpha, even one that is set at once because the
  // duration is 0.
  Tweens::Kill(canvasGroupTargetInfor.Get());
  if (fadeDuration > 0) Tweens::Fade(canvasGroupTargetInfor, fadeValue, fadeDuration);
  else canvasGroupTargetInfor->alpha = fadeValue;
}

Object* TargetViewer::GetTargetGroupTranform() const { return Living->IsShown() ? Living->object : FirstItem()->imgIcon->object; }

void TargetViewer::OnPreWin() { Living->Celebrate(); }

void TargetViewer::OnCollect() {
  const RollixController& session = *Session();
  // A bonus level shows its coins even after the end, while a level with a reward as its target
  // stops updating them once the session has ended.
  const bool isCollectingCoins = session.targetType == TargetType::Reward && !session.IsEnd();
  if (session.IsLevelBonus || isCollectingCoins) FirstItem()->SetAmountText(std::to_string(session.coinRewardAmount));
}

// ---- Time

void TargetViewer::Update() {
  // In the closing show of a boss level the remaining time is counted into the score: leave the display alone then.
  if (!RollixController::IsInstanceValid() || Session()->IsClosing()) return;
  if (Living->IsShown()) Living->ShowTime(LevelClock::I->RemainLivingTime());
  if (timeBoard->object->ActiveSelf()) ShowTimeBoard();
}

void TargetViewer::ShowTimeBoard() {
  // The clock only ticks between the start of the time and its end. Before and after that it plays
  // the idle clip, though the time is still written each frame.
  const bool isRunning = LevelClock::I->HasBegun() && !LevelClock::I->IsUp();
  timeBoard->SetTimeLocal(LevelClock::I->RemainLivingTime());
  timeBoard->PlayClockAnimation(isRunning ? "Timer" : "ClockIdle");
}

// When one of two bosses has fallen, the first plate shows the face of the other one.
void TargetViewer::OnBossHealthChanged() {
  const BaseBoss* lastBoss = BossFight::LeftAlone();
  if (!lastBoss) return;
  FirstItem()->imgIcon->SetSprite(TargetViewer_Boss::FaceOf(*lastBoss));
  FirstItem()->imgIcon->SetActive(true);
}
