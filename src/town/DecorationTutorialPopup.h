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
  void HandleSafeChoice() override;

 private:
  static DecorationTutorialPopup* Open();
  void PointAt(Object* to, const char* term, bool hasHand);
  Routine CRTutorial();
  Ref<Object> target;
  std::vector<Ref<DecorationItemUI>> nodes;  // still to be tapped
  bool WaitInput = false, isRead = false;
  RoutineHandle running;
};
