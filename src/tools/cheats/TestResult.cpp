// TestResult.cpp: counts the seconds of a game, and puts its end into words.
#include "tools/cheats/TestResult.h"

#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "level/guns/BaseGun.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "startup/GameManager.h"
#include "tools/cheats/GameMenuCheat.h"

// Level events drive this display: loading resets the clock and the text, the end of the first
// push starts the count, and the end of the level stops it and writes the result. OnEndLevel can
// run twice for one won game; the later run replaces the text with the newer score.
FIELDS_OF(TestResult, textPlayingTime, textResult)

void TestResult::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &TestResult::OnLevelLoaded);
  Listen(LevelEvents::OnStartPushDone, &TestResult::OnStartPushDone);
  Listen(LevelEvents::OnEndLevel, &TestResult::OnEndLevel);
  // The closing show of a level still adds points, and OnWin comes after it.
  Listen(LevelEvents::OnWin, &TestResult::OnEndLevel);
}

void TestResult::Clear() {
  coPlayingTime.Stop();
  textResult->SetText("");
}

// ---- The clock

void TestResult::OnLevelLoaded() {
  // Also stops a clock that still runs from the game before, which would otherwise go on counting
  // in the new level.
  Clear();
  playingTime = 0;
  UpdatePlayingTime();
}

void TestResult::OnStartPushDone() {
  // With two routines running, the clock would gain two seconds each second.
  coPlayingTime.Stop();
  coPlayingTime = StartRoutine(CRPlayingTime());
}

Routine TestResult::CRPlayingTime() {
  // The loop has no end of its own; it runs until coPlayingTime is stopped.
  while (true) {
    co_await Seconds(1);
    playingTime++;
    UpdatePlayingTime();
  }
}

void TestResult::UpdatePlayingTime() {
  const int seconds = int(playingTime);
  // Hours are dropped: 3725 seconds show as 02:05.
  textPlayingTime->SetText(Text::Format("{0:00}:{1:00}", seconds / 60 % 60, seconds % 60));
}

// ---- The result

static const char* ResultOfDuel(const RollixController& session) {
  // No winner is read as a draw, so this may only be asked after the end. OnEndLevel checks IsEnd
  // first.
  if (!session.winner) return "A draw";
  return session.winner == session.BaseGun ? "Won against the computer" : "The computer has won";
}

static std::string ReasonOfLoss(const RollixController& session) {
  if (session.LoseReason == eLoseReason::OutOfShoot) return "no shots left";
  if (session.LoseReason == eLoseReason::OutOfTime) return "out of time";
  return "the chain reached the hole";
}

void TestResult::OnEndLevel() {
  coPlayingTime.Stop();
  const RollixController& session = *Session();
  if (session.IsPvp() && session.IsEnd()) return textResult->SetText(ResultOfDuel(session));
  if (session.IsWin())
    textResult->SetText(Text::Format("Won with {0} points\n{1} of 3 stars", session.Score, GameManager::I->GetStar()));
  if (!session.IsLose()) return;
  textResult->SetText("Lost: " + ReasonOfLoss(session));
  // playingTime grows in whole seconds, so below 1 means that the clock hasn't ticked once.
  const bool isPushedIntoHole = session.LoseReason == eLoseReason::UpToTheHole && playingTime < 1;
  if (isPushedIntoHole) Get<GameMenuCheat>()->Tell("Right at the start: the path is shorter than the chain. Lower its Start count");
}
