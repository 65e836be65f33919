// LevelView.h: all that a level wants of the screen over it, which is IngameMenu. A level that stands alone has none: then
// nothing is shown, and what waits for a flight goes on at once.
//
//   LevelView::Now().ShowComboText(place, 3);
#pragma once
#include "engine/core/Event.h"

class Object;
enum class BoosterType : int;

class LevelView {
 public:
  static LevelView& Now();
  virtual ~LevelView() = default;

  // ---- Texts, where something has happened
  virtual void ShowComboText(Vec3 position, int combo) {}
  virtual void ShowGapClearText(Vec3 position) {}
  virtual void ShowAceClearText(Vec3 position) {}

  // ---- Boosters
  virtual Vec3 BoosterPosition(BoosterType type) const { return {0, -4, 0}; }  // of its button
  // Brings a bomb to the gun, also when that glides; `onComplete` in any case.
  virtual void PlayAnimSpawnBombBooster(const Object* gun, float angle, bool isBot, Action<> onComplete) { onComplete(); }

  // ---- A coin that may fly to the counter, and back to where it came from
  virtual Object* SpawnCoinFly() { return nullptr; }
  virtual Vec3 CoinPosition() const { return {}; }  // of the counter
  virtual void DespawnCoinFly(Object* coin) {}

  // ---- The closing show
  virtual void ShowPreComplete() {}
  virtual void ShowSkipText() {}  // from now on a tap ends it
  virtual void ShowTimeLeft(float seconds) {}  // of a boss's clock, while it runs into the score

 protected:
  static inline LevelView* shown = nullptr;
};

inline LevelView& LevelView::Now() {
  static LevelView none;
  return shown ? *shown : none;
}
