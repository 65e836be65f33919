// FlyPopup.h: base of the popups in which rewards fly to their counters. They only show: the player owns the rewards already.
//
// One popup can carry several flights at a time, and closes with the last one. Each flight has steps: actions such as "the
// first coin has landed" and "all is over". Each step runs exactly once, in order, whatever happens to the flight: at the
// latest one frame after the popup was switched off.
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "framework/menus/IOverlay.h"
#include "menus/rewards/PieceFlight.h"

class FlyPopup : public BaseUIMenu, public IOverlay {
  FIELDS(FlyPopup)
  int maxCoin = 10;  // the most pieces of one flight
  Ref<Pool> pool;
  Ref<Object> piece;  // a template
  FlyConfig config;

  static bool IsAnyShown() { return shown > 0; }
  // For a player who doesn't want to wait: closes all popups of this kind.
  static void EndAll();
  void OnEnable() override { shown++; }
  void OnDisable() override;
  void OnRectChange() override;

 protected:
  struct Flight {
    std::vector<Action<>> steps;
    size_t next = 0;  // the first step that hasn't run yet
    // Runs those of the first `count` steps that haven't run yet.
    void Reach(size_t count);
    void ReachFirst() { Reach(1); }
  };
  using FlightRef = std::shared_ptr<Flight>;

  // The popup of this class, which is opened if it isn't open yet. Null if it can't be opened.
  template <class T>
  static T* Open(bool isForceDisableBg) {
    return dynamic_cast<T*>(OpenFor(T::identifier, isForceDisableBg));
  }
  FlightRef Begin(std::vector<Action<>> steps);
  // Ends a flight after so many seconds: closes the popup if this was the last flight, then runs the remaining steps.
  void End(const FlightRef& flight, float delay = 0);
  // Runs all steps at once, for flights that can't be shown.
  static void Skip(const std::vector<Action<>>& steps);

  // Closes this popup, if it is open, without a sound. Its flights end one frame later.
  static void HideQuietly(const std::string& identifier);

  // `target` grows for a moment, because something has landed on it.
  static void Bump(Object* target);

  // Lets pieces of this popup fly: see PieceFlight.
  void Fly(int count, const std::vector<Vec3>& starts, Vec3 end, bool isHalfCurve, Action<int> onLanded) const;

 private:
  static BaseUIMenu* OpenFor(const char* identifier, bool isForceDisableBg);
  static Task<> RunStepsLater(std::vector<FlightRef> flights);
  std::vector<FlightRef> flights;
  Vec2 screenOfFlight;  // the size of the screen when the latest flight began
  static inline int shown = 0;  // how many popups of this kind are open
};
