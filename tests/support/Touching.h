// Touching.h: what a player can touch on the screen, and how a player looks for it.
#pragma once
#include <string>

#include "engine/scene/Object.h"

namespace Touching {
// Can the player touch this object? For a menu: can the player touch one of its buttons, or does it have none?
bool CanTouch(Object* object);
// If this is a button at home that lies in a folded column, unfolds the column, as a player would who looks for the button.
void LookFor(const Object* object);
// Waits until the widget can be tapped, as a player would, and taps it.
void Tap(const std::string& path);
std::string WhatIsThere();  // The open menus, and all buttons that can be tapped.
}  // namespace Touching
