/*
 * Sorts a button's clips by purpose once, in Find, so that Play can start one by its purpose
 * alone. Find has to run first, as Play knows only what it has stored.
 */
#include "menus/eventbase/ButtonClips.h"

#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/ui/HandleAnim.h"

void ButtonClips::Find(ClipPlayer* ofButton) {
  player = ofButton;
  for (const Res<Clip>& clip : player->clips->clips)
    for (const EnumInfo::Member& each : NamesOf(eButtonAnimType()).members) {
      const auto purpose = eButtonAnimType(each.value);
      const std::string partOfName = purpose == eButtonAnimType::Fly ? "Fly" : "_" + each.name;
      if (!Has(purpose) && Text::Contains(clip->name, partOfName)) animNameDict.Set(purpose, clip->name);
    }
  if (animNameDict.Empty()) Log::Error("Not found any suitable name in Animation! " + player->object->name);
}

bool ButtonClips::Play(eButtonAnimType purpose, Action<> onComplete) {
  const std::string* clip = animNameDict.Find(purpose);
  // `onComplete` is dropped here without being called, so what must happen in any case can't hang
  // on it.
  if (!clip) return false;
  HandleAnim::PlayAnim(*clip, player, false, std::move(onComplete));
  return true;
}
