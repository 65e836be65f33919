// BackgroundPlace.h: keeps the dim background (BGPopup) directly below the newest popup that wants it.
#pragma once
#include <string>

class BaseUIMenu;

namespace BackgroundPlace {
// The popup with this identifier has opened, and wants the background.
void Add(const std::string& identifier);
void Remove(const std::string& identifier);
// Moves the background below the newest popup that wants it, or hides it if there is none. `leaving` doesn't count.
void Follow(const std::string& leaving = "");
// The last popup has closed: moves the background two places lower, if it is still there.
void StepBack();
}  // namespace BackgroundPlace
