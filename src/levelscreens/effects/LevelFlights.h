// LevelFlights.h: things that fly over a level: coins to their counter, and between the bomb's button and the gun a bomb, or
// the light that charges it.
#pragma once
#include "engine/scene/Pool.h"

class LevelFlights : public Component {
  FIELDS(LevelFlights)
  Ref<Object> coinTemplate;
  Ref<Object> fillBoomPS1;  // the template of the light

  void Awake() override;
  void Clear() { pool->DespawnAll(); }

  Object* SpawnCoin();  // Whoever takes it moves it, and gives it back.
  void DespawnCoin(Object* coin, Object* counter);  // The counter swells, since the coin has arrived there.
  void FlyCharge(Vec3 from, Vec3 button);
  // The bomb swells at its button, then flies in an arc to the gun, which may move meanwhile. `angle`: how it lies in the
  // gun.
  void FlyBomb(Vec3 button, const Object* gun, float angle, bool isBot, Action<> onComplete);

 private:
  Ref<Pool> pool;
};
