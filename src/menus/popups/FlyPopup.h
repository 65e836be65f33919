// FlyPopup.h: base of the popups in which rewards fly to where they belong. They only show what the player has already.
//
// One popup carries any number of flights at a time, and goes with the last of them. Each flight has steps for those who wait:
// "the first one has landed", "all is over". They run once each, in order, whatever becomes of the flight: at the latest a frame
// after the popup was switched off.
#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/BaseUIMenu.h"
#include "framework/ui/IOverlay.h"

class Pool;

// How pieces fly: they swing out to a side, then dive into their target.
struct FlyConfig {
  FIELDS(FlyConfig)
  Vec2 randomX = {70, 100}, randomY = {-20, -30};  // of the swing
  eEase moveToTargetEase = eEase::InQuart;
  float moveToTargetTime = 0.75f;
  float moveDownSpeed = 400;  // units a second
  eEase moveDownEase = eEase::Linear;
  float targetScale = 1.333f;
};

class FlyPopup : public BaseUIMenu, public IOverlay {
  FIELDS(FlyPopup)
  int maxCoin = 10;  // pieces of one flight
  Ref<Pool> pool;
  Ref<Object> piece;
  FlyConfig config;

  static bool IsAnyShown() { return shown > 0; }
  static void EndAll();  // for who doesn't want to wait
  void OnEnable() override { shown++; }
  void OnDisable() override;
  void OnRectChange() override;

 protected:
  struct Flight {
    std::vector<Action<>> steps;
    size_t next = 0;
    void Reach(size_t count);  // these first steps have come
  };
  using FlightRef = std::shared_ptr<Flight>;

  // The popup that flies already, or opened for it. None when it can't be opened.
  template <class T>
  static T* Open(bool isForceDisableBg) {
    return dynamic_cast<T*>(OpenFor(T::identifier, isForceDisableBg));
  }
  FlightRef Begin(std::vector<Action<>> steps);
  // The remaining steps run once the popup has closed, unless others fly on.
  void End(const FlightRef& flight, float delay = 0);
  // Without a popup there is nothing to wait for.
  static void Skip(const std::vector<Action<>>& steps);

  // What something lands on gives way for a moment.
  static void Bump(Object* target);

  // Pieces that scatter from one place, or each from its own; `onLanded` with the number of the piece.
  void Fly(int count, const std::vector<Vec3>& starts, Vec3 end, bool isHalfCurve, Action<int> onLanded);

 private:
  static BaseUIMenu* OpenFor(const char* identifier, bool isForceDisableBg);
  static Task<> SettleLater(std::vector<FlightRef> left);
  std::vector<FlightRef> flights;
  static inline int shown = 0;
};
