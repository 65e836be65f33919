// RecordCommands.h: with these commands testers keep the game that they have just played on the developers' server, and watch
// such games again. RecordUserInput.h records and replays them.
#pragma once
#include "tools/cheats/CheatCommands.h"

class InputField;

class RecordCommands : public CheatCommands {
  FIELDS(RecordCommands)
  Ref<InputField> inputRecordName;

  void OnEnable() override;
  void Update() override;
  void OnUploadRecord();
  void OnPlayRecord();  // Shows the list of recorded games. The key PageDown does the same.

 private:
  void OnPage();
  Routine CRKeepRecord(std::string name);
  RoutineHandle keeping;
  std::string nameToReplace;  // The server has a recorded game of this name. The next tap replaces it.
};
