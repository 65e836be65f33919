// CheatServerTimeController.h: moves the game's online clock, so that testers see other days. Everything that the server
// schedules begins and ends by it. A shift counts once it is applied; the player signs in anew then, and it is kept until it is
// reset.
#pragma once
#include "engine/scene/Component.h"

class Button;
class Dropdown;
class Label;
enum class eDynamicEventType : int;

class CheatServerTimeController : public Component {
  FIELDS(CheatServerTimeController)
  Ref<Label> txtTimeServer;  // the player's own date and time, with the shift that waits
  Ref<Button> btnApplyTime;
  Ref<Dropdown> events;  // which one to go to
  Ref<Label> textEvent;  // when it runs
  Ref<Label> textView;   // what developers see of it

  void Init();
  void Awake() override;
  void Update() override;
  void OnShift(int minutes);
  void OnApply();
  void OnReset();
  // To the first or last moment of the chosen event, at once.
  void OnEventBegin() { GoTo(true); }
  void OnEventEnd() { GoTo(false); }
  // Shows one of the developers' views, or puts it away.
  void OnView(const std::string& which);

 private:
  void GoTo(bool begin);
  void ShowEvent();
  eDynamicEventType Chosen() const;
  float cheatAddHourValue = 0;  // waits to be applied
  double lookedAt = 0;
  std::string view;
};
