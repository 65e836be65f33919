// CheatCommands.h: base of the groups of commands in the testers' panel. Each group is a component beside CheatMenu, so the panel's
// layout can fill the group's fields and call its methods. The commands of each group appear together on the panel's page.
#pragma once
#include "engine/scene/Component.h"

class Button;

class CheatCommands : public Component {
  FIELDS(CheatCommands)
  static void SetWords(const Ref<Button>& button, const std::string& words);

 protected:
  void Tell(const std::string& message) const;  // Shows the tester what the command has done.
  void ClosePage() const;  // For commands that open something which the page would cover.
  static void ShowHome();  // Shows the home anew, with the player's new progress.
};
