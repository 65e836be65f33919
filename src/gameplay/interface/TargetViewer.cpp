#include "gameplay/interface/TargetViewer.h"

#include "config/GlobalTexts.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/interface/BossHeartProgressItem.h"
#include "gameplay/interface/LevelTargets.h"
#include "gameplay/session/LevelClock.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "menus/widgets/TimeBoardIngame.h"

FIELDS_OF(TargetViewer_Collect, isBot, items, delayShowCheck)
FIELDS_OF(TargetViewer, canvasGroupTargetInfor, targetCollectController, timeBoard, bossHearts, Living, avatar, holeOn,
          livingWinEffectObject, LivingProgress, targetLivingNodes, livingNodeActiveSprite, livingNodeDeactiveSprite)
FIELDS_OF(TargetViewer_Boss, bossHeartProgressItem, pair, faces, hearts)

static Res<Sprite> FaceOf(const BaseBoss& boss) {
  return RollixGlobalConfig::I->GetTargetIcon({TargetType::Boss, BallStyle(boss.style)}, false);
}

// ---- TargetViewer_Collect

void TargetViewer_Collect::OnEnable() { Listen(LevelEvents::OnCollect, &TargetViewer_Collect::OnCollect); }

void TargetViewer_Collect::SetData(const std::vector<LevelTargetInfo>& targets) {
  auto& places = isBot ? RollixController::OpponentCollectPosDict : RollixController::CollectPosDict;
  for (size_t i = 0; i < items.size(); i++) {
    items[i]->SetActive(i < targets.size());
    if (i >= targets.size()) continue;
    items[i]->SetData(targets[i]);
    if (targets[i].type == TargetType::Collect) places[targets[i].subType] = items[i]->imgIcon->object;
  }
}

void TargetViewer_Collect::OnCollect() {
  if (Session()->targetType != TargetType::Collect) return;
  const auto& wanted = isBot ? Session()->opponentTargetCollectDict : Session()->targetCollectDict;
  for (const Ref<TargetCollectItem>& item : items) {
    const TargetInfo* target = item->object->ActiveSelf() ? wanted.Find(item->info.subType) : nullptr;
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
  if (RollixController::IsInstanceValid() && Session()->isLevelLoaded()) OnLevelLoaded();
}

TargetCollectItem* TargetViewer::FirstItem() const { return targetCollectController->items.front(); }

void TargetViewer::OnLevelLoaded() {
  auto level = Session()->levelConfig;
  bool isMatch = Session()->levelMode == LevelMode::Pvp;  // its own bar shows both sides
  if (!level || level->levelTargetInfos.empty() || isMatch) return;
  std::vector<LevelTargetInfo> targets = level->levelTargetInfos;
  bool mines = level->towerMoveType == GunType::GoldMiner;
  if (mines) targets[0].type = TargetType::Reward;
  TargetType type = targets[0].type;
  if (type != TargetType::Collect) targets.resize(1);
  targetCollectController->SetData(targets);
  if (type == TargetType::ClearAll || type == TargetType::SaveBird || type == TargetType::Living)
    FirstItem()->SetAmountText(Terms::Get("Target_" + NameOf(type)));
  bossHearts->SetActive(type == TargetType::Boss);
  FirstItem()->imgIcon->SetActive(type != TargetType::Boss || level->bossInfos.size() != 2);  // two have a smaller face each
  Living->SetActive(type == TargetType::Living);
  if (type == TargetType::Living) ResetUITargetLiving();
  FadeTargetInformation(1, 0);
  targetCollectController->OnCollect();
  OnCollect();

  timeBoard->SetActive(mines || type == TargetType::Boss);
}

void TargetViewer::FadeTargetInformation(float fadeValue, float fadeDuration) {
  Tweens::Kill(canvasGroupTargetInfor.Get());
  if (fadeDuration > 0) Tweens::Fade(canvasGroupTargetInfor, fadeValue, fadeDuration);
  else canvasGroupTargetInfor->alpha = fadeValue;
}

Object* TargetViewer::GetTargetGroupTranform() const { return Living->ActiveSelf() ? Living.Get() : FirstItem()->imgIcon->object; }

void TargetViewer::OnCollect() {
  const RollixController& session = *Session();
  // The show after the last match has a target of its own.
  if (session.IsLevelBonus || (session.targetType == TargetType::Reward && !session.IsEnd()))
    FirstItem()->SetAmountText(std::to_string(session.coinRewardAmount));
}

// ---- Holding out

std::vector<int> TargetViewer::LivingNodes(int seconds, int count) {
  std::vector<int> points;
  if (count < 2 || seconds % count == 0) {
    for (int i = 1; i <= count; i++) points.push_back(seconds / count * i);
    return points;
  }
  int step = seconds / (count - 1);  // the first one is halved
  for (int i = 0; i < count - 1; i++) points.push_back(i == 0 ? step / 2 : step / 2 * 2 + step * (i - 1));
  points.push_back(seconds);
  return points;
}

void TargetViewer::ResetUITargetLiving() {
  int seconds = std::max(Session()->targetAmount, 1);
  holeOn->SetActive(false);
  livingWinEffectObject->SetActive(false);
  const std::vector<int> points = LivingNodes(seconds, int(targetLivingNodes.size()));
  float width = LivingProgress->object->Size().x;
  for (size_t i = 0; i < points.size(); i++) {
    Object* node = targetLivingNodes[i]->object;
    node->SetAnchoredPosition({width * float(points[i]) / float(seconds), node->AnchoredPosition().y});
    node->FindDeep("time")->Get<Label>()->SetText(std::to_string(points[i]) + GlobalTexts::GetSecondLocalizeWord());
  }
  ShowLivingTime();
}

void TargetViewer::ShowLivingTime() {
  constexpr float LAST = 10;
  float all = float(std::max(Session()->targetAmount, 1)), left = LevelClock::I->RemainLivingTime();
  float x = LivingProgress->object->Size().x * Clamp01(1 - left / all);
  LivingProgress->SetFill(Clamp01(1 - left / all));
  avatar->SetAnchoredPosition({x, avatar->AnchoredPosition().y});
  for (const Ref<Image>& node : targetLivingNodes)
    node->SetSprite(node->object->AnchoredPosition().x <= x + 0.5f ? livingNodeActiveSprite : livingNodeDeactiveSprite);
  if (left < LAST && !holeOn->ActiveSelf()) holeOn->SetActive(true);
}

void TargetViewer::OnPreWin() { livingWinEffectObject->SetActive(Living->ActiveSelf()); }

void TargetViewer::Update() {
  if (!RollixController::IsInstanceValid() || Session()->IsClosing()) return;  // then a boss's time runs into the score
  if (Living->ActiveSelf()) ShowLivingTime();
  if (!timeBoard->object->ActiveSelf()) return;
  timeBoard->SetTimeLocal(LevelClock::I->RemainLivingTime());
  timeBoard->PlayClockAnimation(LevelClock::I->HasBegun() && !LevelClock::I->IsUp() ? "Timer" : "ClockIdle");
}

// Of two, the bar shows who is left.
void TargetViewer::OnBossHealthChanged() {
  const BaseBoss* boss = BaseBoss::LeftAlone();
  if (!boss) return;
  FirstItem()->imgIcon->SetSprite(FaceOf(*boss));
  FirstItem()->imgIcon->SetActive(true);
}

// ---- TargetViewer_Boss

void TargetViewer_Boss::OnEnable() {
  Listen(BaseBoss::OnBossHealthChanged, &TargetViewer_Boss::OnBossHealthChanged);
  Listen(LevelEvents::OnLevelLoaded, &TargetViewer_Boss::OnLevelLoaded);
  OnLevelLoaded();
}

void TargetViewer_Boss::OnLevelLoaded() {
  StopAllRoutines();
  StartRoutine(DelayUpdate());
}

Routine TargetViewer_Boss::DelayUpdate() {
  co_await Until([] { return bool(BaseBoss::current); });
  ShowWhoFights();
}

void TargetViewer_Boss::ShowWhoFights() {
  two.clear();
  for (BaseBoss* boss : FindAll<BaseBoss>())
    if (boss->hp > 0) two.push_back(boss);
  if (two.size() != hearts.size()) two.clear();
  pair->SetActive(!two.empty());
  bossHeartProgressItem->SetActive(two.empty());
  if (two.empty()) bossHeartProgressItem->InitBossHeart(BaseBoss::HeartsLeft());
  for (size_t i = 0; i < two.size(); i++) {
    faces[i]->SetSprite(FaceOf(*two[i]));
    hearts[i]->InitBossHeart(two[i]->hp);
  }
}

void TargetViewer_Boss::OnBossHealthChanged() {
  if (!two.empty() && BaseBoss::LeftAlone()) return ShowWhoFights();
  for (size_t i = 0; i < two.size(); i++) hearts[i]->SetBossHeart(two[i]->hp);
  if (two.empty()) bossHeartProgressItem->SetBossHeart(BaseBoss::HeartsLeft());
}
