// EditorKeys.h: the keys of the level editor.
//
//   Ctrl + Z, Ctrl + Shift + Z, Ctrl + Y   undo and redo
//   Ctrl + S                               saves the level, or the pattern that was pressed last
//   F5, F2                                 plays the level, or opens its map
//   Escape                                 goes back
//   Space, Delete                          adds a ball to a row, or removes the one under the mouse
#pragma once
#include "engine/scene/Component.h"

class EditorKeys : public Component {
  FIELDS(EditorKeys)
  void Update() override;

 private:
  bool IsAnythingOpen() const;
};
