// TimedBattlePlates.h: what shows the timed battle of EventInstantShowdownManager in a level.
#pragma once
#include "framework/ui/BaseUIComp.h"

class AvatarItem;
class BattleTugBar;
class Image;
class Label;

// EventInstantShowdownIngame: a plate in the level with both scores and the remaining time.
class EventInstantShowdownIngame : public Component {
  FIELDS(EventInstantShowdownIngame)
  Ref<Object> plate;
  Ref<Label> textScore, textTime;

  void OnEnable() override;

 private:
  Routine CRShow();
};

// EventInstantShowdownAlertUI: warns a player who is about to leave a level: its boosters would not count for the battle.
class EventInstantShowdownAlertUI : public BaseUIComp {
  FIELDS(EventInstantShowdownAlertUI)
  Ref<Label> textInfo, textAmount;
  Ref<Image> imgIcon;
  Ref<AvatarItem> avatarItemPlayer, avatarItemOpponent;
  Ref<BattleTugBar> tugBar;

  void OnEnable() override;
};

// Also for the battle's popup.
namespace TimedBattlePlates {
void ShowTargetBooster(Image* image);
void ShowText(Label* text, const char* term);  // The text may name the booster as {Booster}.
}                                              // namespace TimedBattlePlates
