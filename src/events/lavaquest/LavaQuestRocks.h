// LavaQuestRocks.h: the rocks of the lava quest, and the players who jump from one to the next.
#pragma once
#include "framework/ui/BaseUIComp.h"

class AvatarItem;
class ClipPlayer;
struct EventLavaQuestUser;

// How the players jump. Times are in seconds.
struct ConfigItemLavaQuest {
  FIELDS(ConfigItemLavaQuest)
  float duraitonMove = 0.55f, jumPower = 190;  // A jump's duration and height.
  Vec2 randomDelay = {0.08f, 0.2f};            // Shortest and longest time between two jumps.
  float fallTime = 0.6f;                       // From the rim of the rock down to the lava.
};

// EventLavaQuestMilestone: a rock, or the shore.
class EventLavaQuestMilestone : public BaseUIComp {
  FIELDS(EventLavaQuestMilestone)
  Ref<ClipPlayer> animation;
  std::vector<Ref<Object>> listPosTarget;  // Where the players stand. The last one is in front, and for the player.

  // `item` is the index in EventLavaQuestMenu::listLavaItem, 0 for the player.
  Object* PlaceOf(size_t item) const { return listPosTarget[listPosTarget.size() - 1 - item]; }
  void ResetMilestone(bool isThere);
  void Land();                  // Shakes under a player's landing.
  void CheckRemoveMilestone();  // Sinks, if it is still there.
};

// EventLavaQuestItem: one of the players on the rocks.
class EventLavaQuestItem : public BaseUIComp {
  FIELDS(EventLavaQuestItem)
  Ref<AvatarItem> avatarItem;

  void UpdateUI(const EventLavaQuestUser& user);
  // Stands at this place; nullptr hides a player who has fallen.
  void SetItemAtPosition(Object* place);
  // During a jump or a fall the item is a child of `air`. `delay` is the time before it begins.
  Routine CRJump(Ref<Object> air, Ref<Object> place, ConfigItemLavaQuest config, float delay);
  // Catches the rim of the rock, hangs there, and falls down to the lava. `rim` and `lavaHeight` are positions within `air`.
  Routine CRFall(Ref<Object> air, Vec2 rim, float lavaHeight, ConfigItemLavaQuest config, float delay);
};
