// RecordView.h: shows one part of the level that is being edited, such as the balls of its first path. Boxes, rows of balls and
// lists in the level editor are all views.
//
// A view knows its part by name ("pathInfos.0.fixedBalls"), and looks it up at each use. It keeps no pointer into the level,
// since lists move in memory when they grow. Views lie in each other, and each names only its own step: a row with the place "0"
// inside a list with the place "pathInfos" shows "pathInfos.0".
//
// After each change the editor refreshes the topmost views, and these refresh all views below them.
#pragma once
#include "engine/scene/Component.h"

class RecordView : public Component {
  FIELDS(RecordView)
  std::string place;  // The name of this part within that of the nearest view above.

  std::string FullPlace() const;
  // What this view shows. Nothing if the level has no such part (any more).
  virtual ValuePlace Value();
  // The same as a T; nullptr if it is of another type.
  template <class T>
  T* As() {
    ValuePlace found = Value();
    return found.type == &TypeOf<T>() ? static_cast<T*>(found.value) : nullptr;
  }

  void Refresh();
  static void RefreshBelow(Object* top);
  // Shows `count` copies of a template row beside it, and returns them. The template itself is hidden. Copies that are not
  // needed stay, hidden, for later. Each copy that is a view gets its index as its `place`.
  //
  // Copies are recognized by the type of their first component, so nothing else beside the template may have that type.
  static std::vector<Object*> ShowCopies(Object* row, size_t count);

 protected:
  virtual void Show() {}  // Brings the widgets up to date with what Value returns.
};
