// WindowChange.h: leads an event from one window to the next. A window is one run of an event, and the record says what the
// player has done in it: see BaseDynamicEvent.h.
//
//   const bool isNewToPlayer = WindowChange(event).Run();
#pragma once
#include <string>

class BaseDynamicEvent;

class WindowChange {
 public:
  // `event` has the line of the next window already, but still the record of the last one. It outlives this object.
  explicit WindowChange(BaseDynamicEvent& event);
  // Pays what the last window owes, and begins the record anew. True if the window is new to the player. If not (a clock may
  // have been wrong for an evening), its old record comes back.
  [[nodiscard]] bool Run();

 private:
  [[nodiscard]] bool PayLastWindow();
  bool IsReplaced() const;
  void ChangeRecord(const std::string& formerRecord, bool mayComeBack);

  BaseDynamicEvent& event;
  const std::string lastWindow;  // Empty if the player has been in none.
  const bool wasLeftBefore;      // BeginAnew has ended the last window already.
};
