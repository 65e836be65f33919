// ClosingShots.h: the shots of the closing show. They are lights that fly from the eyes of the gun. The sound "endGameConvert",
// a run of notes, plays until something bursts, or until the player skips the show.
#pragma once
#include <string>

#include "engine/core/Event.h"

class Object;
class RollixController;

namespace ClosingShots {
// Lets a light fly to the target. The eyes take turns, so `eye` may be any number from 0 on. `arrived` is called in any case,
// unless the level is cleared before.
void ShootFromEye(const RollixController& session, int eye, Object* target, float delay, float seconds, Action<> arrived);
void EndRunOfNotes();
void EndRunOfNotesWith(const std::string& burstSound);
}  // namespace ClosingShots
