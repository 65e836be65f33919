// LevelCommands.cpp: changes shots, tokens and obstacles through LevelCheats, which records it for replays.
#include "tools/cheats/LevelCommands.h"

#include "engine/core/Text.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"
#include "tools/testing/LevelCheats.h"

// Turns what the tester types or picks into events for LevelCheats. Tokens are handled as numbers
// from FIRST_TOKEN to LAST_TOKEN, and the list, the single command and the command for all kinds
// rely on the same range.
FIELDS_OF(LevelCommands, inputAddBall, inputStoneSpeedScale, dropdownPowerUp)
METHODS_OF(LevelCommands, OnClickAddBallButton, OnButtonSetOneMoveLeftClick, SpawnPowerUp, SpawnAllPowerUp)

namespace {
constexpr int FIRST_TOKEN = int(ExtraPropType::Slow), LAST_TOKEN = int(ExtraPropType::Thunder);

// Returns false if no ball can take a token now.
bool SpawnToken(int type) { return LevelCheats::Use(RecordEventType::Token, float(type)); }
}  // namespace

void LevelCommands::Awake() {
  std::vector<std::string> tokens;
  // Option i stands for FIRST_TOKEN + i, which SpawnPowerUp relies on.
  for (int type = FIRST_TOKEN; type <= LAST_TOKEN; type++) tokens.push_back(NameOf(ExtraPropType(type)));
  dropdownPowerUp->SetOptions(tokens);
}

void LevelCommands::Start() {
  inputStoneSpeedScale->SetText(Text::Number(Session()->stoneSpeedScale), false);
  inputStoneSpeedScale->onChanged.Add(this, &LevelCommands::OnStoneSpeed);
}

// ---- Shots and obstacles

void LevelCommands::OnButtonSetOneMoveLeftClick() {
  LevelCheats::Use(RecordEventType::Shots, 1);
  Tell("One shot is left");
}

void LevelCommands::OnClickAddBallButton() {
  // An empty box, text that is no number and negative numbers all add nothing.
  int amount = std::max(0, int(Text::ToInt(inputAddBall->Text()).value_or(0)));
  // The event carries the new total, not the difference: with 12 shots left and 5 typed, it gets
  // 17.
  LevelCheats::Use(RecordEventType::Shots, float(Session()->RemainShoot + amount));
  inputAddBall->SetText("");
  Tell(Text::Format("{0} shots are left", Session()->RemainShoot));
}

void LevelCommands::OnStoneSpeed(const std::string& text) {
  // Runs at each change of the box, so an emptied box sends 0.
  LevelCheats::Use(RecordEventType::StoneSpeed, float(Text::ToFloat(text).value_or(0)));
}

// ---- Tokens on the chains

void LevelCommands::SpawnPowerUp() {
  if (SpawnToken(FIRST_TOKEN + dropdownPowerUp->value)) ClosePage();
  else Tell("No ball can take a token now");
}

void LevelCommands::SpawnAllPowerUp() {
  // Stops at the first kind that finds no ball. If the third kind fails, the message counts 2, and
  // the page stays open to show it.
  for (int type = FIRST_TOKEN; type <= LAST_TOKEN; type++)
    if (!SpawnToken(type))
      return Tell(type == FIRST_TOKEN ? "Cannot spawn power up." : Text::Format("Spawned: {0}", type - FIRST_TOKEN));
  ClosePage();
}
