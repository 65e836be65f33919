// WorldLight.h: the light of the worlds. Who has travelled through all of them finds them in another one: evening, night, deep
// water. After the second journey it is day again.
#pragma once
#include "framework/core/Singleton.h"

class WorldLight : public SingletonMono<WorldLight> {
  FIELDS(WorldLight)
  int journey = 60;                   // levels
  Map<std::string, Color> onReturn;   // by world

  // Of a world, or of a picture that is called like it ("MapBgs/Snow"). Levels count from 1.
  Color At(const std::string& world, int level) const;

  void OnEnable() override;

 private:
  void OnLevelLoaded();
};
