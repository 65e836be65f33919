// BallCollectFx.h: pictures of collected balls. No level uses them now: each kind of level shows in its own way what the
// player collects.
#pragma once
#include "engine/scene/Component.h"
#include "level/session/LevelStop.h"

class SpriteRenderer;
class TextRenderer;
enum class BallStyle : int;

// BallCollectFx: flies to the counter of such balls.
class BallCollectFx : public Component {
  FIELDS(BallCollectFx)
  void SetData(BallStyle ballStyle, int clearType, Vec3 position, Vec3 scale, Action<> onComplete);
};

// BallCollectFx2: pops up with an amount. Its clip calls OnEnd.
class BallCollectFx2 : public Component {
  FIELDS(BallCollectFx2)
  Ref<SpriteRenderer> renderer;
  Ref<TextRenderer> textAmount;
  void SetData(BallStyle ballStyle, int clearType, Vec3 position, bool isBot);
  void OnEnd();

 private:
  SpecialAction flying;  // The level waits for it with its result.
};
