// ProgramCommands.h: testers' commands for the program itself and for the designers' tables.
#pragma once
#include "tools/cheats/CheatCommands.h"

class Dropdown;
class HUDFPS;

class ProgramCommands : public CheatCommands {
  FIELDS(ProgramCommands)
  Ref<HUDFPS> frames;  // Shows how many frames a second the game draws.
  Ref<Button> buttonEdition;
  Ref<Dropdown> tables;   // The tables that designers keep in shared sheets.
  std::string sheetHost;  // The server with these sheets.

  void Awake() override;
  void OnFrames();
  void OnGameIcon();
  void OnEdition();  // Whether packs cost money or videos, from the next start on.
  void OnOpenSheet();

 private:
  void ShowEdition();
};
