#include "framework/sound/SoundInfo.h"

#include "engine/audio/AudioClip.h"
#include "engine/data/Resources.h"

NAMES_OF(eSoundInfoType, None, song1, song2, charging_Booster_max, bubble_beam, bubble_bounce, bubble_fall, bubble_lightning,
         bubble_magic, bubble_pop1, bubble_shoot, bubble_switch, bubble_spark, bubble_colorbomb, bubble_waterbomb, clear_bubbles1,
         clear_bubbles2, clear_bubbles3, clear_bubbles4, clear_bubbles5, clear_bubbles6, clear_gift, clear_star1, clear_star2,
         clear_star3, common_button, common_fill, common_getcoin, common_getitem, item_firecracker, item_rainbow_paint, play_10move,
         play_clear, play_fail, play_progress, play_ready, play_star1, play_star2, play_star3, popup_in, popup_out,
         popup_outofmoves, reward_get, reward_spin2, open_pack, open_chest, item_rainbow, explosion_grenade, reward_spin,
         ingameBgMiner, ingameBgJungle)
FIELDS_OF(SoundInfo, Clip, Volume)

void SoundInfo::CheckOriginVolume() {
  if (originVolume == -1) originVolume = Volume;
}

const Res<AudioClip>& SoundInfo::GetClip() {
  if (!Clip && !usualClip.empty()) Clip = Resources::Load<AudioClip>(std::exchange(usualClip, ""));
  return Clip;
}
