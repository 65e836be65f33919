// ShotCounter.h: shows how many shots are left in a level, and warns the player once when there are only five.
#pragma once
#include "engine/scene/Component.h"

class CanvasGroup;
class Label;
class RollixController;

class ShotCounter : public Component {
  FIELDS(ShotCounter)
  Ref<Object> shotGroup, infinite;  // the whole display; a sign that shots aren't limited
  Ref<Label> shotText;
  Ref<CanvasGroup> last5ShotObject;  // the warning
  Ref<Label> lastShotText;

  void Show(const RollixController& session);  // The number of shots has changed.
  void HideWarning();

 private:
  void NameLastShots(int count);
  Routine ShowLast5Shot();
  RoutineHandle lastShotCoroutine;
};

// RemainShootViewer: makes the text on its object show the number itself, in another color when the shots are few.
class RemainShootViewer : public Component {
  FIELDS(RemainShootViewer)
  Color normalTextColor, dangerTextColor = Color::Hex(0xff6a5a);
  void OnRemainShootChanged();
  void OnEnable() override;
};
