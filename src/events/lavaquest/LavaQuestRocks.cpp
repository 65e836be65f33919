// LavaQuestRocks.cpp: the jumps and falls of the lava quest.
#include "events/lavaquest/LavaQuestRocks.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/tweens/Tween.h"
#include "events/lavaquest/LavaQuestCrowd.h"
#include "online/accounts/AvatarItem.h"

// Animates the rocks and moves the players between them. A standing player is a child of its
// place; for a jump or a fall it becomes a child of `air`, so its targets are positions within
// `air`. CRJump ends by handing the player to SetItemAtPosition and shaking the rock, while CRFall
// leaves it hidden until SetItemAtPosition places it again.
FIELDS_OF(ConfigItemLavaQuest, duraitonMove, jumPower, randomDelay, fallTime)
FIELDS_OF(EventLavaQuestMilestone, animation, listPosTarget)
FIELDS_OF(EventLavaQuestItem, avatarItem)

// ---- A rock

void EventLavaQuestMilestone::ResetMilestone(bool isThere) {
  SetActive(isThere);
  if (isThere) animation->Play("SpaceQuest_NodeIdle", true);
}

void EventLavaQuestMilestone::Land() { animation->Play("SpaceQuest_NodeDefault", true); }

void EventLavaQuestMilestone::CheckRemoveMilestone() {
  if (object->ActiveSelf()) animation->Play("SpaceQuest_NodeKill", true);
}

// ---- A player on the rocks

void EventLavaQuestItem::UpdateUI(const EventLavaQuestUser& user) {
  avatarItem->UpdateUI(ProfileConfig::I->GetAvatar(user.AvatarId));
}

void EventLavaQuestItem::SetItemAtPosition(Object* place) {
  // Ends a jump or fall that still runs, which would otherwise go on moving the player. CRJump
  // calls this from within its own routine, and has no co_await after it.
  StopAllRoutines();
  Tweens::Kill(object);
  SetActive(place != nullptr);
  if (!place) return;
  object->SetParent(place, eKeep::LocalPlace);
  object->SetAnchoredPosition({0, 0});
  object->SetLocalAngle(0);
  object->SetLocalScale(1);
}

Routine EventLavaQuestItem::CRJump(Ref<Object> air, Ref<Object> place, ConfigItemLavaQuest config, float delay) {
  co_await Seconds(delay);
  object->SetParent(air);
  const Vec2 to = air->ToLocal(Vec2(place->Position().x, place->Position().y));
  Tweens::JumpLocal(object, {to.x, to.y, 0}, config.jumPower, 1, config.duraitonMove);
  co_await Seconds(config.duraitonMove);
  SetItemAtPosition(place);
  // Has to follow SetItemAtPosition, which sets the scale to 1 and kills the tweens.
  object->SetLocalScale({1.2f, 0.7f, 1});  // Squashed by the landing.
  Tweens::Scale(object, 1, 0.35f).SetEase(eEase::OutBack);
  place->GetInParents<EventLavaQuestMilestone>()->Land();
}

Routine EventLavaQuestItem::CRFall(Ref<Object> air, Vec2 rim, float lavaHeight, ConfigItemLavaQuest config, float delay) {
  constexpr float JUMP_HEIGHT = 0.8f;  // As a part of a usual jump.
  constexpr double HANG_SECONDS = 0.45;
  constexpr float SWING_SECONDS = 0.12f, SWING_ANGLE = 24, SPIN_ANGLE = 300, DEPTH_IN_LAVA = 140;
  constexpr int SWINGS = 4;
  co_await Seconds(delay);
  object->SetParent(air);
  // A rim to the right gives -1, which mirrors the swing and the spin: 24 degrees become -24.
  const float side = rim.x > object->LocalPosition().x ? -1.0f : 1.0f;
  Tweens::JumpLocal(object, {rim.x, rim.y, 0}, config.jumPower * JUMP_HEIGHT, 1, config.duraitonMove);
  co_await Seconds(config.duraitonMove);
  Tweens::Rotate(object, SWING_ANGLE * side, SWING_SECONDS).SetLoops(SWINGS, eLoopType::Yoyo);
  co_await Seconds(HANG_SECONDS);
  Tweens::RotateBy(object, SPIN_ANGLE * side, config.fallTime);
  // Ends 140 below the lava's surface, so that the player has sunk in before being hidden.
  Tweens::MoveLocalY(object, lavaHeight - DEPTH_IN_LAVA, config.fallTime).SetEase(eEase::InQuad);
  co_await Seconds(config.fallTime);
  SetActive(false);
}
