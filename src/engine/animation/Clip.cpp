/*
 * Finds clips, states and skins by walking their lists from the front, so the earliest of several
 * with the same name is given.
 */
#include "engine/animation/Clip.h"

#include "engine/core/Text.h"
#include "engine/pictures/Sprite.h"

ENUM_NAMES(eWrapMode)

Res<Clip> ClipSet::Find(std::string_view wanted, bool ignoreCase) const {
  for (const Res<Clip>& clip : clips)
    if (Text::Same(clip->name, wanted, ignoreCase)) return clip;
  return nullptr;
}

const ClipState* ClipSet::FindState(std::string_view wanted) const {
  // The pointer leads into the vector, and is good only until `states` changes.
  for (const ClipState& state : states)
    if (state.name == wanted) return &state;
  return nullptr;
}

const ClipSkin* ClipSet::FindSkin(std::string_view wanted) const {
  for (const ClipSkin& skin : skins)
    if (skin.name == wanted) return &skin;
  return nullptr;
}
