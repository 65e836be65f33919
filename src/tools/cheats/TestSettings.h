// TestSettings.h: the page of settings beside a test play: the grid and the rulers of the map, the speed of chains, and which powers a
// level brings. Only the gun's angle belongs to the level. The others are kept on this computer.
#pragma once
#include "engine/scene/Component.h"

class InputField;
class Toggle;

class TestSettings : public Component {
  FIELDS(TestSettings)
  Ref<InputField> inputFieldStartGunPos;  // The gun's angle at the start, in degrees.
  Ref<InputField> inputGridSize, inputScaleSpeed;
  Ref<Toggle> pathComboToggle, gridToggle, rulerToggle;
  Ref<Object> rulers;

  void Start() override;

 private:
  void ShowSettings();
  void OnSettingTyped();
  void ShowGunAngle();
  void OnGunAngleTyped(const std::string& text);
  void OnRulers(bool on);
};
