// LevelInput.h: tells what the player does in a level, as it happens, so that a record can play the same game again. Each
// new thing that players can do in a level must be told here, too.
//
//   LevelInput::OnDone(RecordEventType::Hammer, place);
#pragma once
#include <optional>

#include "engine/core/Event.h"
#include "engine/types/Fields.h"

ENUM(RecordEventType, Shoot, Swap,
     Place,       // the gun goes to the holder there
     Booster,     // one of the bar is chosen; x is its kind
     Light,       // the dynamite is lit
     Cancel,      // the booster is not used after all
     Hammer,      // it falls there
     Bomb,        // a lesson has loaded one
     Release,     // the session was told of a shot: a combo is over. Older records also have one for a refused shot
     Revive,      // the lost level goes on, with so many shots
     Shots,       // a tester's cheats from here on, see LevelCheats.h: so many are left
     StoneSpeed,  // so fast stones roll
     Token,       // one of this kind comes onto a ball
     Win, Lose)

namespace LevelInput {
inline constinit Event<RecordEventType, Vec3> OnDone;
inline constinit Event<> OnTouches;  // once a frame, before they are looked at and before anything moves
}  // namespace LevelInput

// LevelReplay: plays a recorded game again, in the player's place. Meanwhile there are no lessons, and no popup offers
// anything.
class LevelReplay {
 public:
  // The one that plays now; null while the player does.
  static LevelReplay* Now() { return known && known->isAutoPlay ? known : nullptr; }

  bool isAutoPlay = false;              // It plays now: touches come from the record.
  bool isCovered = false;               // A popup was open at this moment of the recorded game.
  std::optional<Vec3> touch;            // a touch of the level, for boosters that wait for one
  virtual bool IsReviving() const = 0;  // The recorded game went on after the loss that comes now.

 protected:
  static inline LevelReplay* known = nullptr;
};
