// DecorationTutorialPopup.h: the lesson about the town. A hand first points at its button on the home screen
// (ShowTutorialBuild), and later leads through the first steps in the town (ShowTutorial).
#pragma once
#include "framework/ui/BaseUIMenu.h"

class DecorationItemUI;
class Label;

class DecorationTutorialPopup : public BaseUIMenu {
  FIELDS(DecorationTutorialPopup)
  static constexpr const char* identifier = "Popup/DecorationTutorialPopup";
  static constexpr int TAPS = 4;  // so many steps at most
  Ref<Object> hole, hand, bubble;
  Ref<Label> text;

  static BaseUIMenu* ShowTutorialBuild();
  static void ShowTutorial();
  static void HideTutorialPopup();
  // The player has tapped the button of an item, which may be another one than that at which the hand points.
  static void OnTouchUpgrade(DecorationItemUI* item);
  void HandleSafeChoice() override;

 private:
  static DecorationTutorialPopup* Open();
  // Points at an object: with the hand at a button, or else with a light at the counter of
  // hammers. Without a term there are no words.
  void PointAt(Object* to, const char* term, bool hasHand);
  Routine CRTutorial();
  Ref<Object> target;                        // the hand or the light points at it
  std::vector<Ref<DecorationItemUI>> nodes;  // items that the player has not tapped yet
  bool WaitInput = false;                    // The hand waits until the player taps an item.
  bool isRead = false;                       // The back key has been pressed, so the words needn't be shown for longer.
  RoutineHandle running;
};
