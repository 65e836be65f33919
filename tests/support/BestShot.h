// BestShot.h: finds the shot that a good player would take now. It tries both balls of the gun, all its places, and all directions,
// and knows only what a player can see.
#pragma once
#include <optional>

class BaseBoss;
class Object;

struct Shot {
  float worth = -1;  // Shots are compared by this. It has no unit.
  Object* holder = nullptr;  // The place at which the gun has to stand. nullptr for the gun that mines coins.
  float angle = 90;  // Degrees.
  bool swap = false;  // The player has to swap the gun's two balls first.
};

Shot BestShot();
// The object at whose place the gun stands: its holder, or the gun itself if it slides and so has no holder.
Object* PlaceOfGun();
// Could a shot hit this boss, from any of the gun's places? A boss that can't be hit for a moment, since a shot has just hit it,
// counts as open.
bool LiesOpen(const BaseBoss* boss);
// Is neither of the gun's balls able to burst anything, from any of its places? Nothing if the player can't shoot now.
std::optional<bool> IsGunUseless();
