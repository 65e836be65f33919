// EventFestivalFlyPopup.cpp: the flight of the festival's balls.
#include "events/festival/EventFestivalFlyPopup.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Pool.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "events/festival/EventFestivalManager.h"
#include "framework/sound/SoundController.h"
#include "menus/widgets/AnimationEventHelper.h"

// Plays a clip with the number of balls, then moves the item to its target while it shrinks and
// fades, and reports the landing through the flight. ShowTargetFly opens the popup and starts
// CRFly, or skips the flight if the popup can't open. During the clip for double balls, AnimEvent
// replaces the halved number with the full one.
FIELDS_OF(EventFestivalFlyPopup, ItemTarget, CanvasTarget, AnimTarget, AnimEvent, ImgTarget, TextAmountTarget, Vfx)

void EventFestivalFlyPopup::Awake() {
  // The flight moves the item away, so each new one starts again from this position.
  initPos = ItemTarget->LocalPosition();
  AnimEvent->OnChange.Add(this, &EventFestivalFlyPopup::ShowDoubledAmount);
}

void EventFestivalFlyPopup::ShowDoubledAmount() { TextAmountTarget->SetText("+" + std::to_string(plusScore)); }

void EventFestivalFlyPopup::ShowTargetFly(Object* target, Action<> onLanded) {
  constexpr bool HIDES_BACKGROUND = true;
  auto* popup = Open<EventFestivalFlyPopup>(HIDES_BACKGROUND);
  if (!popup) return Skip({onLanded});
  popup->StartRoutine(popup->CRFly(target, popup->Begin({onLanded})));
}

void EventFestivalFlyPopup::HideAndForceStopAnimFly() { HideQuietly(identifier); }

Routine EventFestivalFlyPopup::CRFly(Ref<Object> target, FlightRef flight) {
  const EventFestivalManager& festival = *EventFestivalManager::I;
  const bool isDouble = festival.saveData.lastX2Status;
  plusScore = festival.CalculatePlusScore();
  Object* item = ItemTarget;
  // An earlier flight may have been stopped halfway, so its tweens end first, and then position,
  // scale and alpha are reset.
  Tweens::Kill(item);
  item->SetActive(true);
  item->SetLocalPosition(initPos);
  item->SetLocalScale(1);
  CanvasTarget->alpha = 1;
  ImgTarget->SetSprite(festival.GetFestivalSprite());
  // The score already includes the doubling. For 10 balls that counted twice, the clip starts with
  // +5, and ShowDoubledAmount makes it +10.
  TextAmountTarget->SetText("+" + std::to_string(isDouble ? plusScore / 2 : plusScore));
  const char* clip = isDouble ? ANIM_FLY_X2 : ANIM_FLY;
  AnimTarget->Play(clip, true);
  co_await Seconds(AnimTarget->LengthOf(clip));

  constexpr float FLIGHT = 0.4f;  // Seconds.
  // The target may have gone while the clip played. Then the item just disappears, but the flight
  // is still reported and ended below, so that a waiting caller goes on.
  if (target) {
    const Vec3 end = target->Position();
    Tweens::MoveY(item, end.y, FLIGHT).SetEase(eEase::Linear);
    // The height changes evenly while the sideways move slows down, which bends the path.
    Tweens::MoveX(item, end.x, FLIGHT).SetEase(eEase::OutSine);
    Tweens::Scale(item, 0.4f, FLIGHT).SetEase(eEase::Linear);
    Tweens::Fade(CanvasTarget, 0.25f, FLIGHT / 2).SetEase(eEase::Linear).SetDelay(FLIGHT / 2);
    co_await Seconds(FLIGHT);
    SoundController::I->PlaySound(eSoundInfoType::bubble_fall);
    pool->Spawn(Vfx, end, 0, pool->object);
  }
  item->SetActive(false);
  flight->ReachFirst();
  End(flight, FLIGHT);
}
