// BallCollectFx.h: pictures of collected balls, for features to come: levels show what they collect in ways of their own.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/session/LevelStop.h"

class SpriteRenderer;
class TextRenderer;
enum class BallStyle : int;

// BallCollectFx: flies to the counter of its kind.
class BallCollectFx : public Component {
  FIELDS(BallCollectFx)
  void SetData(BallStyle ballStyle, int clearType, Vec3 position, Vec3 scale, Action<> onComplete);
};

// BallCollectFx2: pops up with an amount, until its clip calls OnEnd. The level waits for it.
class BallCollectFx2 : public Component {
  FIELDS(BallCollectFx2)
  Ref<SpriteRenderer> renderer;
  Ref<TextRenderer> textAmount;
  void SetData(BallStyle ballStyle, int clearType, Vec3 position, bool isBot);
  void OnEnd();

 private:
  SpecialAction flying;
};
