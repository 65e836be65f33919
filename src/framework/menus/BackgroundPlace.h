// BackgroundPlace.h: decides for which popups the dim background (BGPopup) is there, and where among them it lies: directly below
// the newest one that wants it.
#pragma once
#include <string>

class BaseUIMenu;
struct HideOptions;
struct ShowOptions;

namespace BackgroundPlace {
// A menu has opened, or has closed.
void OnShown(const BaseUIMenu& menu, const ShowOptions& options);
void OnHidden(const std::string& identifier, bool wasPopup, const HideOptions& options);

// The popup with this identifier wants the background, and is the newest one.
void Add(const std::string& identifier);
void Remove(const std::string& identifier);
// Moves the background below the newest popup that wants it, or hides it if there is none. `leaving` doesn't count.
void Follow(const std::string& leaving = "");
}  // namespace BackgroundPlace
