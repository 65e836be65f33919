// LevelIntro.cpp: shows the introduction that fits the level, and lets the chains roll in after it.
#include "levelscreens/start/LevelIntro.h"

#include "config/remote/GameRemoteConfig.h"
#include "level/session/RollixController.h"
#include "levelscreens/start/BossIntroIngame.h"
#include "levelscreens/start/ReadyGoItem.h"
#include "startup/GameManager.h"

FIELDS_OF(LevelIntro, readyGoItem, bossIntroIngame, showTargetBoss, warningObject)

void LevelIntro::Awake() {
  const Action<> onOver = Do(this, [this] { OnOver(); });
  bossIntroIngame->OnHideBossIntro = onOver;
  readyGoItem->actionAfterHide = onOver;
}

void LevelIntro::Hide() {
  bossIntroIngame->Hide();
  warningObject->SetActive(false);
  readyGoItem->ForceHideItem();
}

Routine LevelIntro::CRShow(Object* goalPlate) {
  const RollixController& session = *Session();
  const bool isGoalNew = !session.isRetry && !session.IsPvp();
  const bool isBossComing = session.targetType == TargetType::Boss && session.isWaitBoss;
  if (isGoalNew && isBossComing) {
    constexpr float SECONDS_TO_READ = 1.5f;
    ShowBoss();
    co_await Seconds(SECONDS_TO_READ);
    Session()->Advance(eLevelPhase::Light);  // The boss appears while its introduction leaves. OnOver comes at its end.
  } else if (isGoalNew && GameRemoteConfig::I->ShowTargetIngame()) {
    readyGoItem->RunAnimationShow(goalPlate);
    Session()->Advance(eLevelPhase::Light);  // The level shows its paths meanwhile. OnOver comes at the end of this, too.
  } else {
    co_await StartMoveBallAfterShowStart();
  }
}

void LevelIntro::ShowBoss() {
  warningObject->SetActive(true);
  showTargetBoss->SetData(Session()->levelConfig->levelTargetInfos[0]);
  bossIntroIngame->ShowBossInTroWhenStartLevel();
}

void LevelIntro::OnOver() {
  warningObject->SetActive(false);
  StartRoutine(StartMoveBallAfterShowStart());
}

// Lets the chains roll in as soon as everything else has appeared.
Routine LevelIntro::StartMoveBallAfterShowStart() {
  Session()->Advance(eLevelPhase::Light);
  co_await Until([] { return !Session()->isWaitBoss && !Session()->IsPlayingOpeningSequence(); });
  Session()->Advance(eLevelPhase::Push);
  GameManager::OnStartPlayLevel();
}
