// MapThing.h: names one thing on a map by its place in the level: decoration, a bridge or tunnel, a place of the gun, or a boss.
// All that differs between these kinds is here.
#pragma once
#include <cstddef>

#include "engine/scene/Object.h"

struct LevelConfig;

enum class eThing : int {
  MapItem,    // Decoration.
  Adornment,  // Bridges, tunnels and drills.
  Gun,        // A place of the gun.
  Boss,
  BossPlace,  // Where a boss appears after a hit.
};

struct MapThing {
  eThing kind = eThing::MapItem;
  int index = 0;  // In the level's list of this kind. For a BossPlace, that of the boss.
  int place = 0;  // For a BossPlace: which place of this boss it is.
  bool operator==(const MapThing&) const = default;

  bool IsBoss() const { return kind == eThing::Boss || kind == eThing::BossPlace; }
  bool CanTurn() const { return kind == eThing::MapItem || kind == eThing::Adornment; }
  bool CanScale() const { return kind == eThing::MapItem; }

  void Erase(LevelConfig& level) const;
  // Writes where and how the thing stands now. `shown` is the object that the session shows for it.
  void Write(LevelConfig& level, const Object* shown) const;
  // The thing's layer, or nullptr if things of this kind have none.
  int* Layer(LevelConfig& level) const;
};
