// CheatMenu.Level.cpp: the testers' commands for the level that is played, and for recorded games.
#include "tools/cheats/CheatMenu.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/interface/AutoPlayController.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelInput.h"
#include "gameplay/session/RollixController.h"
#include "online/transport/APIAdapter.h"
#include "player/GameData.h"
#include "player/LevelUnlockData.h"
#include "tools/testing/LevelCheats.h"
#include "tools/testing/RecordUserInput.h"
#include "tools/testing/UserRecordPopup.h"

// ---- Winning and losing

// Before the level ends, popups are closed and a booster that the player is aiming is taken back.
static void EndLevel(RecordEventType how) {
  if (Session()->isLevelLoaded() && !Session()->IsEnd()) {
    BaseMenu::PopAllLayer(eUILayer::Popup);
    LevelBoosters::I->CancelBooster();
  }
  LevelCheats::Use(how);
}
void CheatMenu::OnButtonWinClick() { EndLevel(RecordEventType::Win); }
void CheatMenu::OnButtonLoseClick() { EndLevel(RecordEventType::Lose); }

// ---- Shots and pace

void CheatMenu::OnButtonSetOneMoveLeftClick() {
  LevelCheats::Use(RecordEventType::Shots, 1);
  Tell("One shot is left");
}

void CheatMenu::OnClickAddBallButton() {
  int amount = std::max(0, int(Text::ToInt(inputAddBall->Text()).value_or(0)));
  LevelCheats::Use(RecordEventType::Shots, float(Session()->RemainShoot + amount));
  inputAddBall->SetText("");
  Tell(Text::Format("{0} shots are left", Session()->RemainShoot));
}

void CheatMenu::OnStoneSpeed(const std::string& text) {
  LevelCheats::Use(RecordEventType::StoneSpeed, float(Text::ToFloat(text).value_or(0)));
}

void CheatMenu::OnAutoPlay() {
  if (!Session()->isLevelLoaded() || Session()->IsEnd() || Session()->IsPvp()) return;
  speeds->SetActive(true);
  if (Session()->isAutoPlay) AutoPlayController::I->Stop();
  else AutoPlayController::I->RunAutoPlay();
}

void CheatMenu::OnSpeed(int times) { Clock::SetTimeScale(float(times)); }

// ---- Which level

int CheatMenu::TypedLevel() {
  auto level = Text::ToInt(inputLevel->Text());
  if (level && *level >= 1 && *level <= LAST_LEVEL) return int(*level);
  Tell(Text::Format("Type a level's number, up to {0:N0}", LAST_LEVEL));
  return 0;
}

void CheatMenu::loadSelectedLevel() {
  if (int level = TypedLevel()) loadIngameLevel(level);
}
void CheatMenu::loadNextLevel() { loadIngameLevel(GameData::I->GetLevelView() + 1); }
void CheatMenu::loadPrevLevel() { loadIngameLevel(GameData::I->GetLevelView() - 1); }

void CheatMenu::loadIngameLevel(int level) {
  level = Clamp(level, 1, LAST_LEVEL);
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
  ShowPopupController::PlayOnMap(level);
}

// ---- Tokens on the chains

static bool SpawnToken(ExtraPropType type) { return LevelCheats::Use(RecordEventType::Token, float(type)); }

void CheatMenu::SpawnPowerUp() {
  auto type = Parse<ExtraPropType>(dropdownPowerUp->options.at(size_t(dropdownPowerUp->value)), true);
  if (!type || !SpawnToken(*type)) return Tell("No ball can take a token now");
  OnButtonShowCheatClick();
}

void CheatMenu::SpawnAllPowerUp() {
  constexpr int FIRST = int(ExtraPropType::Slow), LAST = int(ExtraPropType::Thunder);
  for (int type = FIRST; type <= LAST; type++)
    if (!SpawnToken(ExtraPropType(type)))
      return Tell(type == FIRST ? "Cannot spawn power up." : Text::Format("Spawned: {0}", type - FIRST));
  OnButtonShowCheatClick();
}

// ---- Recorded games

void CheatMenu::OnUploadRecord() {
  std::string name = inputRecordName->Text();
  if (name.empty()) return Tell("Type a name for the record");
  if (!RecordUserInput::I->CanBeKept()) return Tell("Only levels of the map can be kept: a replay plays no others");
  if (!keeping.Running()) keeping = StartRoutine(CRKeepRecord(name));
}

// Asks before it replaces a recorded game of the same name.
Routine CheatMenu::CRKeepRecord(std::string name) {
  Tell("Sending " + name + " …");
  const bool isSecondTap = nameToReplace == name;
  nameToReplace.clear();
  if (!isSecondTap) {
    bool isTaken = false;
    co_await APIAdapter::GetListFiles(RecordUserInput::FOLDER, Do(this, [&](const std::vector<std::string>& names) {
      isTaken = std::ranges::count(names, name) > 0;
    }));
    if (isTaken) {
      nameToReplace = name;
      Tell(name + " is there already. Tap again to replace it");
      co_return;
    }
  }
  RecordUserInput::I->UploadRecordName(name, Do(this, [this, name](bool isThere) {
    Tell(isThere ? name + " lies on the server" : "The server did not take " + name + "; was it started with --developer?");
  }));
}

void CheatMenu::OnPlayRecord() {
  BaseMenu::Show(UserRecordPopup::identifier);
  if (cheatGroup->ActiveSelf()) OnButtonShowCheatClick();
}
