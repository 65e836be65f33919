// TargetViewer.cpp: what the head of a running level shows, for each kind of target.
#include "gameplay/interface/TargetViewer.h"

#include "engine/animation/Tween.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/balls/BossFight.h"
#include "gameplay/interface/BossHeartProgressItem.h"
#include "gameplay/interface/LevelTargets.h"
#include "gameplay/session/LevelClock.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "menus/widgets/TimeBoardIngame.h"

FIELDS_OF(TargetViewer_Collect, isBot, items, delayShowCheck)
FIELDS_OF(TargetViewer, canvasGroupTargetInfor, targetCollectController, timeBoard, bossHearts, Named(holdOut.Living, "Living"),
          Named(holdOut.avatar, "avatar"), Named(holdOut.holeOn, "holeOn"),
          Named(holdOut.livingWinEffectObject, "livingWinEffectObject"), Named(holdOut.LivingProgress, "LivingProgress"),
          Named(holdOut.targetLivingNodes, "targetLivingNodes"), Named(holdOut.targetLivingTimes, "targetLivingTimes"),
          Named(holdOut.livingNodeActiveSprite, "livingNodeActiveSprite"),
          Named(holdOut.livingNodeDeactiveSprite, "livingNodeDeactiveSprite"))
FIELDS_OF(TargetViewer_Boss, bossHeartProgressItem, pair, faces, hearts)

static Res<Sprite> FaceOf(const BaseBoss& boss) {
  // The target of a boss level names the boss where others name a ball.
  return RollixGlobalConfig::I->GetTargetIcon({TargetType::Boss, BallStyle(boss.style)}, false);
}

// ---- TargetViewer_Collect

void TargetViewer_Collect::OnEnable() { Listen(LevelEvents::OnCollect, &TargetViewer_Collect::OnCollect); }

void TargetViewer_Collect::SetData(const std::vector<LevelTargetInfo>& targets) {
  // Collected things fly to the picture on their plate.
  auto& flyTargets = isBot ? RollixController::OpponentCollectPosDict : RollixController::CollectPosDict;
  // Goes through the plates, not the targets: with 2 targets and 4 plates the last two are hidden,
  // which also clears what an earlier level left there. Targets beyond the number of plates aren't
  // shown.
  for (size_t i = 0; i < items.size(); i++) {
    const bool isNeeded = i < targets.size();
    items[i]->SetActive(isNeeded);
    if (!isNeeded) continue;
    items[i]->SetData(targets[i]);
    if (targets[i].type == TargetType::Collect) flyTargets[targets[i].subType] = items[i]->imgIcon->object;
  }
}

void TargetViewer_Collect::OnCollect() {
  if (Session()->targetType != TargetType::Collect) return;
  const auto& targets = isBot ? Session()->opponentTargetCollectDict : Session()->targetCollectDict;
  // Each plate shows what is still missing: 17 of 20 collected gives "3". The event comes again
  // after a target is done, so IsChecked keeps the check mark from being shown anew.
  for (const Ref<TargetCollectItem>& item : items) {
    if (!item->object->ActiveSelf()) continue;
    const TargetInfo* target = targets.Find(item->info.subType);
    if (!target) continue;
    if (!target->Done()) item->SetAmountText(std::to_string(target->amount - target->current));
    else if (!item->IsChecked()) item->ShowCheck(true, delayShowCheck);
  }
}

// ---- TargetViewer

void TargetViewer::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &TargetViewer::OnLevelLoaded);
  Listen(LevelEvents::OnCollect, &TargetViewer::OnCollect);
  Listen(LevelEvents::OnPreWin, &TargetViewer::OnPreWin);
  Listen(BaseBoss::OnBossHealthChanged, &TargetViewer::OnBossHealthChanged);
  // If the level was loaded before this was enabled, its event has already passed, so the work is
  // done here.
  if (RollixController::IsInstanceValid() && Session()->isLevelLoaded()) OnLevelLoaded();
}

// Needs at least one plate in the list, even for levels that collect nothing, because texts, coins
// and boss faces use it too.
TargetCollectItem* TargetViewer::FirstItem() const { return targetCollectController->items.front(); }

void TargetViewer::OnLevelLoaded() {
  const auto level = Session()->levelConfig;
  const bool isDuel = Session()->levelMode == LevelMode::Pvp;  // A duel has a bar of its own, which shows both sides.
  // ShowTargets reads the first target without a check, so a level without targets must stop here.
  if (!level || level->levelTargetInfos.empty() || isDuel) return;
  ShowTargets(*level);
  FadeTargetInformation(1, 0);
  // Both calls follow ShowTargets, which fills the plates: the first puts in the current counts,
  // the second may replace the first plate's text with coins.
  targetCollectController->OnCollect();
  OnCollect();
}

void TargetViewer::ShowTargets(const LevelConfig& level) {
  const std::vector<LevelTargetInfo> targets = level.ShownTargets();
  // The first target decides how the whole head looks.
  const TargetType type = targets[0].type;
  targetCollectController->SetData(targets);
  const bool hasTextOnPlate = type == TargetType::ClearAll || type == TargetType::SaveBird || type == TargetType::Living;
  // The term is built from the type, as "Target_ClearAll". It is set after SetData, which fills
  // the same plate.
  if (hasTextOnPlate) FirstItem()->SetAmountText(Terms::Get("Target_" + NameOf(type)));

  const bool isBossLevel = type == TargetType::Boss;
  const bool hasTwoBosses = isBossLevel && level.bossInfos.size() == 2;  // TargetViewer_Boss shows their faces.
  bossHearts->SetActive(isBossLevel);
  // The icon comes back in OnBossHealthChanged, once a single boss is left.
  FirstItem()->imgIcon->SetActive(!hasTwoBosses);

  // Hidden for every level first, or the display of an earlier Living level would stay. Updating
  // it right after Show gives it the correct time before the next frame.
  holdOut.Hide();
  if (type == TargetType::Living) {
    holdOut.Show(Session()->targetAmount);
    holdOut.Update(LevelClock::I->RemainLivingTime());
  }
  const bool isMinerLevel = level.towerMoveType == GunType::GoldMiner;
  timeBoard->SetActive(isMinerLevel || isBossLevel);
}

void TargetViewer::FadeTargetInformation(float fadeValue, float fadeDuration) {
  // A fade still running would overwrite the new value, also when that is set at once with a
  // duration of 0.
  Tweens::Kill(canvasGroupTargetInfor.Get());
  if (fadeDuration > 0) Tweens::Fade(canvasGroupTargetInfor, fadeValue, fadeDuration);
  else canvasGroupTargetInfor->alpha = fadeValue;
}

// Gives the object that stands for the goal: the Living display if it is shown, otherwise the
// picture on the first plate.
Object* TargetViewer::GetTargetGroupTranform() const {
  return holdOut.IsShown() ? holdOut.Living.Get() : FirstItem()->imgIcon->object;
}

void TargetViewer::OnCollect() {
  const RollixController& session = *Session();
  const bool isCollectingCoins = session.targetType == TargetType::Reward && !session.IsEnd();
  // A bonus level shows its coins at any time, a Reward level only until its end. After that the
  // last number stays.
  if (session.IsLevelBonus || isCollectingCoins) FirstItem()->SetAmountText(std::to_string(session.coinRewardAmount));
}

// ---- Time

void TargetViewer::Update() {
  // In the closing show of a boss level the remaining time is counted into the score: leave the display alone then.
  if (!RollixController::IsInstanceValid() || Session()->IsClosing()) return;
  if (holdOut.IsShown()) holdOut.Update(LevelClock::I->RemainLivingTime());
  if (timeBoard->object->ActiveSelf()) ShowTimeBoard();
}

void TargetViewer::ShowTimeBoard() {
  // The clock rests before the time has begun and again when it is up.
  const bool isRunning = LevelClock::I->HasBegun() && !LevelClock::I->IsUp();
  timeBoard->SetTimeLocal(LevelClock::I->RemainLivingTime());
  timeBoard->PlayClockAnimation(isRunning ? "Timer" : "ClockIdle");
}

// When one of two bosses has fallen, the first plate shows the face of the other one.
void TargetViewer::OnBossHealthChanged() {
  const BaseBoss* lastBoss = BossFight::LeftAlone();
  if (!lastBoss) return;
  FirstItem()->imgIcon->SetSprite(FaceOf(*lastBoss));
  FirstItem()->imgIcon->SetActive(true);
}

// ---- TargetViewer_Boss

void TargetViewer_Boss::OnEnable() {
  Listen(BaseBoss::OnBossHealthChanged, &TargetViewer_Boss::OnBossHealthChanged);
  Listen(LevelEvents::OnLevelLoaded, &TargetViewer_Boss::OnLevelLoaded);
  // The level may be loaded already. If its event still comes, the wait simply starts over.
  OnLevelLoaded();
}

void TargetViewer_Boss::OnLevelLoaded() {
  // Ends a wait left from an earlier call, so that two of them never run side by side.
  StopAllRoutines();
  StartRoutine(CRShowWhenBossIsThere());
}

Routine TargetViewer_Boss::CRShowWhenBossIsThere() {
  // A boss may appear later than the level's own event, and there are no hearts to show before.
  co_await Until([] { return bool(BaseBoss::current); });
  ShowFightingBosses();
}

void TargetViewer_Boss::ShowFightingBosses() {
  pairOfBosses.clear();
  for (BaseBoss* boss : FindAll<BaseBoss>())
    if (boss->hp > 0) pairOfBosses.push_back(boss);
  // The pair is shown only if there are as many living bosses as heart bars. Otherwise the list is
  // emptied, which marks the mode with a single bar for OnBossHealthChanged.
  if (pairOfBosses.size() != hearts.size()) pairOfBosses.clear();

  const bool isPair = !pairOfBosses.empty();
  pair->SetActive(isPair);
  bossHeartProgressItem->SetActive(!isPair);
  if (!isPair) bossHeartProgressItem->InitBossHeart(BossFight::HeartsLeft());
  // Face, hearts and boss share one index. The list keeps its order, so later changes of health
  // reach the same bar.
  for (size_t i = 0; i < pairOfBosses.size(); i++) {
    faces[i]->SetSprite(FaceOf(*pairOfBosses[i]));
    hearts[i]->InitBossHeart(pairOfBosses[i]->hp);
  }
}

void TargetViewer_Boss::OnBossHealthChanged() {
  if (pairOfBosses.empty()) return bossHeartProgressItem->SetBossHeart(BossFight::HeartsLeft());
  // One of the pair has fallen. Counting again finds fewer bosses than bars, so the display
  // changes to the single bar with the hearts that are left.
  if (BossFight::LeftAlone()) return ShowFightingBosses();
  for (size_t i = 0; i < pairOfBosses.size(); i++) hearts[i]->SetBossHeart(pairOfBosses[i]->hp);
}
