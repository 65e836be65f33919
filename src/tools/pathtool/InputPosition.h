// InputPosition.h: boxes that show the positions of the chosen point and of its two handles. The designer can also type there.
#pragma once
#include "engine/scene/Component.h"

class InputField;

// InputPosition: one row, for the point or one of its handles: x, y, and the point's layer.
class InputPosition : public Component {
  FIELDS(InputPosition)
  int side = 0;  // -1: the first handle. 0: the point. 1: the second handle.
  Ref<InputField> inputX, inputY, inputZ;
  void Awake() override;
  void UpdateInput();

 private:
  void OnTyped();
  void OnEndEdit();
  bool hasStep = false;  // A step for Undo was kept before the first letter.
};

class InputPositionGroup : public Component {
  FIELDS(InputPositionGroup)
  Ref<InputPosition> first, center, second;
  void Setup();
  void OnEnable() override;
};
