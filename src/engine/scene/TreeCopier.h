// TreeCopier.h: copies objects with all below them, as Instantiate does.
#pragma once
#include "engine/scene/Component.h"

class TreeCopier {
 public:
  // Where parts of the original refer to each other, the copied parts do the same among themselves. What is about to be
  // destroyed is left out. The copy isn't part of any tree yet: ObjectTree puts it there.
  static Object* Copy(const Object* original);
  // As Instantiate, but the clone is switched off, and so doesn't wake yet.
  static Object* CloneAsleep(const Object* original, Object* parent);
  // Gives an object the placement and rectangle that another one has relative to its parent.
  static void PlaceLike(Object* object, const Object* original);

 private:
  TreeCopier() = default;
  ~TreeCopier();
  Object* CopyTree(const Object* original, Object* parent);
  void Note(const Tracked* original, const Tracked* copy);
  static void PointToCopy(Handle& ref);

  std::vector<uint32_t> copiedSlots;  // of the originals
};
