// LayoutController.h: base of all components that size and place interface objects by themselves, and the passes in which
// they do so.
#pragma once
#include "engine/ui/LayoutSizes.h"

class LayoutController : public Component {
  FIELDS(LayoutController)
  virtual void Arrange(eAxis axis) = 0;
  // A number that changes whenever Arrange would give another result.
  virtual uint64_t Signature(eAxis axis) const = 0;
  // True for fitters, which come before groups.
  virtual bool FitsContent() const { return false; }

  void OnEnable() override;
  void OnDisable() override;

 private:
  friend struct LayoutPass;
  uint64_t arrangedSignature[2] = {0, 0};  // of each axis, when it was arranged last; 0: never
  int depth = 0;  // how many objects lie above it in the tree
};

// Arranges an object and everything below it at once, also what has not changed. None: all that there is.
void LayoutNow(Object* top);
