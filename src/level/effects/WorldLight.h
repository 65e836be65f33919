// WorldLight.h: the light in which the worlds of the levels lie. A player who has travelled through all worlds finds them in
// another light on the second journey: evening, night or deep water. On the third journey it is morning, and with the fourth
// all begins anew.
#pragma once
#include "framework/core/Singleton.h"

class WorldLight : public SingletonMono<WorldLight> {
  FIELDS(WorldLight)
  int journey = 60;  // levels of one journey
  Map<std::string, Color> evening, morning;  // of the second and the third journey, by world

  // The light of a world. Its name may also be that of a picture ("MapBgs/Snow"). Levels count from 1.
  Color At(const std::string& world, int level) const;

  void OnEnable() override;

 private:
  void OnLevelLoaded();
};
