// LevelBatch.h: the panel of the level editor for work on many levels at once: pictures, tables, and changes of files. Each
// command that writes into levels asks the designer first. Levels without a file of their own are left out.
#pragma once
#include "engine/scene/Component.h"
#include "tools/levelfiles/LevelRange.h"

class Button;
class Dropdown;
class InputField;

class LevelBatch : public Component {
  FIELDS(LevelBatch)
  Ref<InputField> inputCapture;  // A range of levels, such as "5,7".
  Ref<InputField> inputOther;    // Another folder, for RevertTarget and ConvertJsonToTxtFile.
  Ref<Button> buttonCapturePattern;
  Ref<Dropdown> reports;
  Ref<Object> Many;                                           // The panel itself.
  std::string sheetHost, sheetKey, sheetGrid = "1713954286";  // Where the shared sheet of difficulties lies.

  void Awake() override;
  void Update() override;
  void OnOpen();  // Opens the panel, or closes it if it is open.

  void OnCapture();                // Takes a picture of the editor for each level. A second press stops that.
  void CombinePatternForFolder();  // Copies the balls of patterns into the levels that use them.
  void MoveToRootFolder();         // Copies the levels of the folders 1, 2, 3 … into one folder, and numbers them through.
  void UpdateDifficult();          // Takes the difficulty of each level from the shared sheet.
  void OnOpenSheet();              // Opens the shared sheet in the browser.
  void OnExport();                 // Writes a table with the numbers of each level.
  void OnReport();                 // Copies the chosen report to the clipboard.
  void RevertTarget();             // Takes the targets of each level from the level with the same number in another folder.
  void ConvertJsonToTxtFile();     // Renames levels of an older tool from .json to .txt.

 private:
  std::optional<LevelRange> TypedRange() const;  // For anything else it shows a message, and returns nothing.
  Routine CRCapture(LevelRange range);
  void EndCapture();
  // Asks the question. If the designer agrees, does the work, shows the open level anew, and shows the message that `work`
  // returns.
  void Run(const std::string& question, std::function<std::string()> work);
  RoutineHandle capture;
};
