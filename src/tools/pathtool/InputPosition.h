// InputPosition.h: the places of the chosen point and of its two handles, to read and to type.
#pragma once
#include "engine/scene/Component.h"

class InputField;

// One row: x, y, and the point's layer.
class InputPosition : public Component {
  FIELDS(InputPosition)
  int side = 0;  // -1 the handle that comes in, 0 the point, 1 the handle that goes out
  Ref<InputField> inputX, inputY, inputZ;
  void Awake() override;
  void UpdateInput();

 private:
  void OnTyped();
  void OnEndEdit();
  bool isKept = false;
};

class InputPositionGroup : public Component {
  FIELDS(InputPositionGroup)
  Ref<InputPosition> first, center, second;
  void Setup();
  void OnEnable() override;
};
