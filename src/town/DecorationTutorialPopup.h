// DecorationTutorialPopup.h: the lesson about the town. A hand first points at its button on the home screen
// (ShowTutorialBuild), and later leads through the first steps in the town (ShowTutorial).
#pragma once
#include "framework/menus/BaseUIMenu.h"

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
  enum class ePointer { Hand, Light };  // a hand at a button, or only a light around the counter of hammers
  static constexpr const char* NO_WORDS = nullptr;
  void PointAt(Object* to, const char* term, ePointer pointer);
  Routine CRTutorial();
  Ref<Object> target;                        // the hand or the light points at it
  std::vector<Ref<DecorationItemUI>> nodes;  // items that the player has not tapped yet
  bool WaitInput = false;                    // The hand waits until the player taps an item.
  bool isRead = false;                       // The back key has been pressed, so the words needn't be shown for longer.
  RoutineHandle running;
};
