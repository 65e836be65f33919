// EventFestivalFlyPopup.h: the balls that a won level has brought appear over the home and dive into the festival's bar. What
// counted twice is seen to double.
#pragma once
#include "menus/popups/FlyPopup.h"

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
  Ref<AnimationEventHelper> AnimEvent;  // its OnChange, in the clip that doubles, shows the whole amount
  Ref<Image> ImgTarget;
  Ref<Label> TextAmountTarget;
  Ref<Object> Vfx;  // where they land

  // `onLanded` comes once, whatever becomes of the flight.
  static void ShowTargetFly(Object* target, Action<> onLanded);
  static void HideAndForceStopAnimFly();

  void Awake() override;

 private:
  void ShowWhole();
  Routine CRFly(Ref<Object> target, FlightRef flight);
  Vec3 initPos;
  int plusScore = 0;
};
