// EditorKeys.cpp: turns keys into commands of the level editor.
#include "tools/editor/EditorKeys.h"

#include "engine/input/Input.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "tools/ballrows/BallInRow.h"
#include "tools/ballrows/BallRow.h"
#include "tools/ballrows/EPatternItem.h"
#include "tools/editor/EControl.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/levelfiles/LevelBatch.h"

FIELDS_OF(EditorKeys)

// Is anything open that Escape closes by itself? Then it must not leave the page, too.
bool EditorKeys::IsAnythingOpen() const {
  auto isOpen = [](const Dropdown* choice) { return choice->list->ActiveInTree(); };
  return InputField::Current() || EControl::I->Get<LevelBatch>()->Many->ActiveSelf() ||
         std::ranges::any_of(object->GetAllInChildren<Dropdown>(), isOpen);
}

// Keys with Ctrl also work while the designer types into a box: the level takes on each letter at once.
void EditorKeys::Update() {
  if (EQuestion::IsOpen()) return;
  LevelEditorUI& editor = Editor();
  bool control = Input::TypingKeyHeld(eKey::LeftControl) || Input::TypingKeyHeld(eKey::RightControl);
  bool shift = Input::TypingKeyHeld(eKey::LeftShift) || Input::TypingKeyHeld(eKey::RightShift);
  if (control && Input::KeyTyped(eKey::Z)) return shift ? editor.Redo() : editor.Undo();
  if (control && Input::KeyTyped(eKey::Y)) return editor.Redo();
  if (control && Input::KeyTyped(eKey::S)) {
    if (EPatternItem* pattern = EPatternItem::Current()) pattern->Save();
    else editor.SaveLevel();
    return;
  }
  if (Input::KeyTyped(eKey::F5)) return editor.Play();
  if (Input::KeyTyped(eKey::F2)) return editor.OnMap();
  if (Input::KeyTyped(eKey::Escape) && !IsAnythingOpen()) {
    return editor.patternsPage->ActiveSelf() ? editor.OnPatterns() : editor.OnGame();
  }
  if (Input::KeyDown(eKey::Space))
    if (BallRow* row = BallRow::Focused()) row->OnAdd();
  if (Input::KeyDown(eKey::Delete))
    if (BallInRow* ball = BallInRow::UnderMouse()) ball->TakeAway();
}
