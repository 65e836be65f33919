/*
 * Adds chest sounds to moments in a clip. Opening plays its sound before it raises OnOpenChest;
 * the two jump methods play a sound and raise no event.
 */
#include "menus/widgets/AnimationEventHelper.h"

#include "level/effects/CoreGameSound.h"

FIELDS_OF(AnimationEventHelper)
METHODS_OF(AnimationEventHelper, DoStart, DoChange, DoEnd, DoPlaySound, DoOpenChest, DoChestJumpBegin, DoChestJumpEnd)

void AnimationEventHelper::DoOpenChest() {
  CoreGameSoundExt::PlaySound("ChestOpen");
  OnOpenChest();
}
void AnimationEventHelper::DoChestJumpBegin() { CoreGameSoundExt::PlaySound("ChestJump_Begin"); }
void AnimationEventHelper::DoChestJumpEnd() { CoreGameSoundExt::PlaySound("ChestJump_End"); }
