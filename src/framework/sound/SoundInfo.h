// SoundInfo.h: a sound or a piece of music with its volume, and the types by which buttons, menus and code name the common
// sounds.
#pragma once
#include "engine/types/Fields.h"

class AudioClip;

ENUM(eSoundInfoType, None = -1, song1, song2, charging_Booster_max, bubble_beam, bubble_bounce, bubble_fall, bubble_lightning,
     bubble_magic, bubble_pop1, bubble_shoot, bubble_switch, bubble_spark, bubble_colorbomb, bubble_waterbomb, clear_bubbles1,
     clear_bubbles2, clear_bubbles3, clear_bubbles4, clear_bubbles5, clear_bubbles6, clear_gift, clear_star1, clear_star2,
     clear_star3, common_button, common_fill, common_getcoin, common_getitem, item_firecracker, item_rainbow_paint, play_10move,
     play_clear, play_fail, play_progress, play_ready, play_star1, play_star2, play_star3, popup_in, popup_out, popup_outofmoves,
     reward_get, reward_spin2, open_pack, open_chest, item_rainbow, explosion_grenade, reward_spin, ingameBgMiner, ingameBgJungle)
static_assert(int(eSoundInfoType::ingameBgJungle) == 49);

// SoundInfo: a slot of SoundController, or a field of a component that has a sound of its own.
struct SoundInfo {
  FIELDS(SoundInfo)
  Res<AudioClip> Clip;
  float Volume = 1;

  std::string usualClip;  // the clip that GetClip loads if the slot has none; empty once it was loaded

  // For sounds that would be too much if they came often: notes that the sound begins now. Returns false, and notes nothing, if
  // that happened less than so many seconds of game time ago.
  bool TakeTurn(float lockTime);
  // Loads the clip if that is still to be done.
  const Res<AudioClip>& GetClip();

 private:
  double lastTurn = -1e9;  // in game time
};
