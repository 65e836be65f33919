// ButtonClips.h: the clips of a button at home, each for a purpose: its usual look, the offer to download its event's pictures, and so
// on. The names of the clips tell what they are for: "…_Default", "…_Download". Of several the first one is taken.
#pragma once
#include "config/eButtonMainType.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"

class ClipPlayer;

class ButtonClips {
 public:
  void Find(ClipPlayer* player);
  bool Has(eButtonAnimType purpose) const { return animNameDict.Contains(purpose); }
  // False if there is no clip for this.
  bool Play(eButtonAnimType purpose, Action<> onComplete);

 private:
  Ref<ClipPlayer> player;
  Map<eButtonAnimType, std::string> animNameDict;  // the clip for each purpose
};
