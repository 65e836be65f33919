// EventFestivalFlyPopup.h: the balls that a won level has brought appear above the home and fly into the festival's bar. If
// they counted twice, the player sees their number double.
#pragma once
#include "menus/rewards/FlyPopup.h"

class AnimationEventHelper;
class CanvasGroup;
class ClipPlayer;
class Image;
class Label;

class EventFestivalFlyPopup : public FlyPopup {
  FIELDS(EventFestivalFlyPopup)
  static constexpr const char* identifier = "Popup/EventFestivalFlyPopup";
  static constexpr const char *ANIM_FLY = "EventFestival_ItemFly", *ANIM_FLY_X2 = "EventFestival_ItemFlyx2";
  Ref<Object> ItemTarget;
  Ref<CanvasGroup> CanvasTarget;
  Ref<ClipPlayer> AnimTarget;
  Ref<AnimationEventHelper> AnimEvent;  // The clip ANIM_FLY_X2 raises its OnChange when the number doubles.
  Ref<Image> ImgTarget;
  Ref<Label> TextAmountTarget;
  Ref<Object> Vfx;  // Appears where the balls land.

  // `onLanded` is always called once, also if the flight can't begin or is stopped.
  static void ShowTargetFly(Object* target, Action<> onLanded);
  static void HideAndForceStopAnimFly();

  void Awake() override;

 private:
  void ShowDoubledAmount();
  Routine CRFly(Ref<Object> target, FlightRef flight);
  Vec3 initPos;
  int plusScore = 0;  // Balls that the level has brought, doubled if they counted twice.
};
