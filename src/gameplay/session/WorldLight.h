// WorldLight.h: the light of the worlds. Who has travelled through all of them finds them in another one: evening, night, deep
// water. On the third journey a morning breaks, and with the fourth all begins anew.
#pragma once
#include "framework/core/Singleton.h"

class WorldLight : public SingletonMono<WorldLight> {
  FIELDS(WorldLight)
  int journey = 60;                          // levels
  Map<std::string, Color> evening, morning;  // of the second and the third journey, by world

  // Of a world, or of a picture that is called like it ("MapBgs/Snow"). Levels count from 1.
  Color At(const std::string& world, int level) const;

  void OnEnable() override;

 private:
  void OnLevelLoaded();
};
