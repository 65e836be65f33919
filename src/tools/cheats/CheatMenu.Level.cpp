#include "tools/cheats/CheatMenu.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/interface/AutoPlayController.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/RollixController.h"
#include "startup/records/GameData.h"
#include "startup/records/LevelUnlockData.h"
#include "tools/testing/RecordUserInput.h"
#include "tools/testing/UserRecordPopup.h"

static bool IsBeingPlayed() { return Session()->isLevelLoaded() && !Session()->IsEnd(); }

// ---- How it ends

void CheatMenu::OnButtonWinClick() {
  if (IsBeingPlayed()) Session()->CheatWin();
}
void CheatMenu::OnButtonLoseClick() {
  if (IsBeingPlayed()) Session()->SetGameover(eLoseReason::None);
}

// ---- Shots and pace

void CheatMenu::OnButtonSetOneMoveLeftClick() {
  Session()->RemainShoot = 1;
  Tell("One shot is left");
}

void CheatMenu::OnClickAddBallButton() {
  int amount = std::max(0, int(Text::ToInt(inputAddBall->Text()).value_or(0)));
  Session()->RemainShoot += amount;
  inputAddBall->SetText("");
  Tell(Text::Format("{0} shots are left", Session()->RemainShoot));
}

void CheatMenu::OnStoneSpeed(const std::string& text) { Session()->stoneSpeedScale = float(Text::ToFloat(text).value_or(0)); }

void CheatMenu::OnAutoPlay() {
  if (!IsBeingPlayed() || Session()->IsPvp()) return;
  speeds->SetActive(true);
  if (Session()->isAutoPlay) AutoPlayController::I->Stop();
  else AutoPlayController::I->RunAutoPlay();
}

void CheatMenu::OnSpeed(int times) { Clock::SetTimeScale(float(times)); }

// ---- Which level

void CheatMenu::loadSelectedLevel() {
  if (auto level = Text::ToInt(inputLevel->Text())) loadIngameLevel(int(*level));
  else Tell("Type a level's number");
}
void CheatMenu::loadNextLevel() { loadIngameLevel(GameData::I->GetLevelView() + 1); }
void CheatMenu::loadPrevLevel() { loadIngameLevel(GameData::I->GetLevelView() - 1); }

void CheatMenu::loadIngameLevel(int level) {
  level = std::max(level, 1);
  GameData& player = *GameData::I;
  player.SetLastLevelPlayed(level - 1);
  player.SetMaxLevelPlayed(level - 1);
  player.SetCurrentLevel(level - 1);
  Session()->LevelIndex = level;
  LevelUnlockData::I->Save();
  player.SetDataChanged();
  Log::Info("Level " + std::to_string(level));
  Tell(Text::Format("Level {0} comes next", level));
  if (!BaseMenu::IsShow(IngameMenu::identifier)) return;
  if (cheatGroup->ActiveSelf()) OnButtonShowCheatClick();
  BaseMenu::PopAllLayer(eUILayer::Popup);
  ShowPopupController::PlayAgain();
}

// ---- Tokens on the chains

std::vector<BallController*> CheatMenu::EligibleBalls() {
  return Session()->IsPlaying() ? Session()->GetListBallForProp() : std::vector<BallController*>();
}

void CheatMenu::SpawnPowerUp() {
  auto type = Parse<ExtraPropType>(dropdownPowerUp->options.at(size_t(dropdownPowerUp->value)), true);
  std::vector<BallController*> balls = EligibleBalls();
  if (!type || balls.empty()) return Tell("No ball can take a token now");
  Session()->SpawnPropOnBall(Random::Game().Pick(balls), {*type, 0});
  OnButtonShowCheatClick();
}

void CheatMenu::SpawnAllPowerUp() {
  std::vector<BallController*> balls = EligibleBalls();
  if (balls.empty()) return Tell("Cannot spawn power up.");
  int spawned = 0;
  for (int type = int(ExtraPropType::Slow); type <= int(ExtraPropType::Thunder); type++) {
    if (spawned >= int(balls.size())) return Tell(Text::Format("Spawned: {0}", spawned));
    BallController* ball = Random::Game().Pick(balls);
    Session()->SpawnPropOnBall(ball, {ExtraPropType(type), 0});
    std::erase(balls, ball);
    spawned++;
  }
  OnButtonShowCheatClick();
}

// ---- Recorded games

void CheatMenu::OnUploadRecord() {
  std::string name = inputRecordName->Text();
  if (name.empty()) return Tell("Type a name for the record");
  Tell("Sending " + name + " …");
  RecordUserInput::I->UploadRecordName(name, Do(this, [this, name](bool isThere) {
    Tell(isThere ? name + " lies on the server" : "The server did not take " + name + "; was it started with --developer?");
  }));
}

void CheatMenu::OnPlayRecord() {
  BaseMenu::Show(UserRecordPopup::identifier);
  if (cheatGroup->ActiveSelf()) OnButtonShowCheatClick();
}
