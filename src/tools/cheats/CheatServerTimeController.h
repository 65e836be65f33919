// CheatServerTimeController.h: shifts the game's online clock, so that testers see other days. All events begin and end by this
// clock. The tester first chooses a shift and then applies it, and the game signs in anew. The shift lasts until the tester
// resets it.
#pragma once
#include "engine/scene/Component.h"

class Button;
class Dropdown;
class Label;
enum class eDynamicEventType : int;

class CheatServerTimeController : public Component {
  FIELDS(CheatServerTimeController)
  Ref<Label> txtTimeServer;  // The device's date and time, with the shift that isn't applied yet.
  Ref<Button> btnApplyTime;
  Ref<Dropdown> events;  // The event that the commands below are about.
  Ref<Label> textEvent;  // When this event runs.
  Ref<Label> textView;   // One of the developers' views of it, see OnView.

  void Init();
  void Awake() override;
  void Update() override;
  void OnShift(int minutes);
  void OnApply();
  void OnReset();
  // Shift the clock at once to just after the beginning or the end of the chosen event.
  void OnEventBegin() { GoTo(eMoment::Begin); }
  void OnEventEnd() { GoTo(eMoment::End); }
  // Shows one of the developers' views, such as "progress", or hides it if it is shown already.
  void OnView(const std::string& which);

 private:
  enum class eMoment { Begin, End };
  void GoTo(eMoment moment);
  void ShowEvent();
  eDynamicEventType Chosen() const;
  float cheatAddHourValue = 0;  // Hours that are chosen, but not applied yet.
  double lookedAt = 0;          // When ShowEvent ran last.
  std::string view;             // The view that is shown, and the event that it is about.
};
