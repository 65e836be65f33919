// DecorationTutorialPopup.h: leads a new builder to his place, then through his first steps there.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class DecorationItemUI;
class Label;

class DecorationTutorialPopup : public BaseUIMenu {
  FIELDS(DecorationTutorialPopup)
  static constexpr const char* identifier = "Popup/DecorationTutorialPopup";
  static constexpr int TAPS = 4;
  Ref<Object> hole, hand, bubble;
  Ref<Label> text;

  static BaseUIMenu* ShowTutorialBuild();
  static void ShowTutorial();
  static void HideTutorialPopup();
  // Any item's button will do.
  static void OnTouchUpgrade(DecorationItemUI* item);

 private:
  static DecorationTutorialPopup* Open();
  void PointAt(Object* target, const char* term, bool hasHand);
  Routine CRTutorial();
  std::vector<Ref<DecorationItemUI>> nodes;  // still to be tapped
  bool WaitInput = false;
  RoutineHandle running;
};
