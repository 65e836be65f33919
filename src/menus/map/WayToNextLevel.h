// WayToNextLevel.h: shows on the home's map how the player moves on from a won level. That level gets its stars, the player's figure
// hops from ball to ball to the next one, and that opens. A tap ends the show.
#pragma once
#include "engine/scene/Component.h"
#include "engine/tweens/Tween.h"

class AreaMenuMain_ScrollLevelController;

class WayToNextLevel : public Component {
  FIELDS(WayToNextLevel)
  // Has the player won a level since the map was last drawn? (If it was more than one, the map shows the result at once.)
  bool IsDue() const;
  Routine CRShow();
  bool IsRunning() const { return show.Running(); }
  // Has the show come so far that other things may begin to fly over the home?
  bool LeavesRoom() const;
  // The map shows at once that the player has moved on.
  void Skip();
  void Stop() { show.Kill(); }

  void Awake() override;

 private:
  void AddHops(const std::vector<Object*>& balls);
  void PartClouds();
  Ref<AreaMenuMain_ScrollLevelController> map;
  Sequence show;
};
