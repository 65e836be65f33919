// MapBoxes.h: boxes for two numbers of the map: the layer of the selected thing, and the width of the paths' lines.
#pragma once
#include "engine/scene/Component.h"

class InputField;

// LayerBox: the layer of the thing that is selected on the map. Things with higher layers cover others.
class LayerBox : public Component {
  FIELDS(LayerBox)
  Ref<InputField> inputLayer;
  void Awake() override;
  void OnEnable() override;
  void OnLower() { ShiftLayer(-1); }
  void OnHigher() { ShiftLayer(1); }

 private:
  void ShiftLayer(int by);
  void ShowLayer();
  void OnLayerTyped(const std::string& text);
};

// LineWidthBox: stands on the input field for the width of the lines, in units of the world. 0 is the usual width.
class LineWidthBox : public Component {
  FIELDS(LineWidthBox)
  void Awake() override;
  void OnEnable() override;

 private:
  void ShowWidth();
  void OnWidthTyped(const std::string& text);
};
