// LevelBatch.h: what the level editor does to many levels at once. Whatever writes into files asks first.
// Levels that play the file of another one are left alone.
#pragma once
#include "engine/scene/Component.h"

class Button;
class Dropdown;
class InputField;

class LevelBatch : public Component {
  FIELDS(LevelBatch)
  Ref<InputField> inputCapture;  // "5,7"
  Ref<InputField> inputOther;    // a folder to read from
  Ref<Button> buttonCapturePattern;
  Ref<Dropdown> reports;
  Ref<Object> Many;                                           // the panel with all this
  std::string sheetHost, sheetKey, sheetGrid = "1713954286";  // of the difficulties

  void Awake() override;
  void Update() override;
  void OnOpen();                       // and closes, as does a press beside it

  void OnCapture();                    // starts pictures of the editor, or ends them
  void CombinePatternForFolder();
  void MoveToRootFolder();
  void UpdateDifficult();
  void OnOpenSheet();                  // in the browser
  void OnExport();
  void OnReport();
  void RevertTarget();
  void ConvertJsonToTxtFile();

 private:
  Routine CRCapture(Int2 range);
  // Asks, does it, and shows the level as it is now. It gives what there is to tell.
  void Run(const std::string& question, std::function<std::string()> work);
  RoutineHandle capture;
};
