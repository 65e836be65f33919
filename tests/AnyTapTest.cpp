// Somebody who taps, drags and leaves at any moment, all over the game. The memory checks of this build and the log are
// what is tested.
#include <gtest/gtest.h>

#include "engine/core/Engine.h"
#include "engine/core/Random.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"

static void DoAnything(Random& chance) {
  auto point = [&] { return Vec2(chance.Range(0.0f, 1080.0f), chance.Range(0.0f, 1920.0f)); };
  int what = chance.Range(0, 20);
  if (what < 9) {
    std::vector<Pressable*> all = FindAll<Pressable>();
    if (!all.empty()) Bed::Tap(Bed::PlaceOf(chance.Pick(all)->object));
  } else if (what < 14) {
    Bed::Tap(point());
  } else if (what < 16) {
    Bed::Drag(point(), point(), 0.2);
  } else if (what == 16) {
    Bed::Key("Escape");
  } else if (what == 17) {
    Engine::SetPaused(true);
    Engine::SetPaused(false);
  } else if (what == 18) {
    Bed::Run(chance.Range(0.0f, 3.0f));
  } else if (chance.Range(0, 5) == 0) {
    AutoPlayer::StartLevel(chance.Range(1, 31));
  }
  Bed::Frames(chance.Range(0, 20));
}

TEST(AnyTap, IsTakenWithoutAComplaint) {
  Bed::Start({.scene = "Start"});
  Random chance(3);
  for (int i = 0; i < 800; i++) DoAnything(chance);
}
