// RecordCommands.cpp: sends the record of the last game to the developers' server, and opens the list of records.
#include "tools/cheats/RecordCommands.h"

#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/ui/InputField.h"
#include "framework/menus/BaseMenu.h"
#include "level/session/RollixController.h"
#include "services/server/APIAdapter.h"
#include "tools/cheats/CheatMenu.h"
#include "tools/testing/RecordUserInput.h"
#include "tools/testing/UserRecordPopup.h"

FIELDS_OF(RecordCommands, inputRecordName)
METHODS_OF(RecordCommands, OnUploadRecord, OnPlayRecord)

void RecordCommands::OnEnable() { Listen(CheatMenu::OnShowHideCheatGroup, &RecordCommands::OnPage); }

void RecordCommands::OnPage() {
  inputRecordName->SetText(Text::Format("Level {0}.json", Session()->LevelIndex), false);
  nameToReplace.clear();
}

void RecordCommands::Update() {
  if (Input::KeyDown(eKey::PageDown)) OnPlayRecord();
}

void RecordCommands::OnPlayRecord() {
  BaseMenu::Show(UserRecordPopup::identifier);
  ClosePage();
}

void RecordCommands::OnUploadRecord() {
  std::string name = inputRecordName->Text();
  if (name.empty()) return Tell("Type a name for the record");
  if (!RecordUserInput::I->CanBeKept()) return Tell("Only levels of the map can be kept: a replay plays no others");
  if (!keeping.Running()) keeping = StartRoutine(CRKeepRecord(name));
}

// Asks before it replaces a recorded game of the same name. Without an answer from the server, nobody knows whether there is one,
// so nothing is sent.
Routine RecordCommands::CRKeepRecord(std::string name) {
  Tell("Sending " + name + " …");
  const std::string refusal = "The server did not take " + name + "; was it started with --developer?";
  const bool isSecondTap = nameToReplace == name;
  nameToReplace.clear();
  if (!isSecondTap) {
    std::optional<bool> isTaken;
    co_await APIAdapter::GetListFiles(RecordUserInput::FOLDER, Do(this, [&](const std::vector<std::string>& names) {
      isTaken = std::ranges::count(names, name) > 0;
    }));
    if (!isTaken) {
      Tell(refusal);
      co_return;
    }
    if (*isTaken) {
      nameToReplace = name;
      Tell(name + " is there already. Tap again to replace it");
      co_return;
    }
  }
  RecordUserInput::I->UploadRecordName(
      name, Do(this, [this, name, refusal](bool isThere) { Tell(isThere ? name + " lies on the server" : refusal); }));
}
