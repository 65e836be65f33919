// RecordView.h: a view of one place in the level that is being edited. It knows its way there ("pathInfos.0.fixedBalls") and
// goes it anew at each use: lists move when they grow, so nobody keeps a pointer into them.
//
// After each change the editor calls Refresh of the topmost views, and all below show what the record holds now.
#pragma once
#include "engine/scene/Component.h"

class RecordView : public Component {
  FIELDS(RecordView)
  std::string place;  // from that of the nearest view above it

  std::string FullPlace() const;
  // None when the record has no such place (any more).
  virtual ValuePlace Value() const;
  template <class T>
  T* As() const {
    ValuePlace found = Value();
    return found.type == &TypeOf<T>() ? static_cast<T*>(found.value) : nullptr;
  }

  void Refresh();
  static void RefreshBelow(Object* top);
  // As many copies of a template as a list has entries, beside it; no other sibling may be of its type. `place` of each view is
  // its index.
  static std::vector<Object*> ShowCopies(Object* row, size_t count);

 protected:
  virtual void Show() {}
};
