// BallEffects.h: effects that are seen for a moment where a ball breaks. They take their color from the ball.
#pragma once
#include "engine/scene/Component.h"
#include "level/balls/BallColors.h"

class BaseBall;
class ParticleSystem;
class SpriteRenderer;

class BaseBallDestroyFx : public Component {
  FIELDS(BaseBallDestroyFx)
  virtual void SetData(BaseBall* ball) {}  // called when the effect appears
};

// The burst of a plain ball.
class NormalBallDestroyFx : public BaseBallDestroyFx {
  FIELDS(NormalBallDestroyFx)
  std::vector<Ref<ParticleSystem>> particleSystemsColor;
  std::vector<Ref<ParticleSystem>> breakSystemRenerers;  // These show pieces of the balls that the player has chosen.
  void SetData(BaseBall* ball) override;
};

// The burst of a fairy, and all other effects that can have a color.
class PropellerBallDestroyFx : public BaseBallDestroyFx {
  FIELDS(PropellerBallDestroyFx)
  std::vector<Ref<ParticleSystem>> particleSystemsColor;
  std::vector<Ref<ParticleSystem>> breakSystemRenerers;
  void SetData(BaseBall* ball) override;
  void SetData(int clearType);  // a color
};

// A drop of ink that sinks down and fades.
class OctopusDrop : public Component {
  FIELDS(OctopusDrop)
  void OnEnable() override;
};

namespace BallEffects {
void ShowColorChange(BallStyle color, Vec3 place);  // A ball there has taken this color.
}  // namespace BallEffects
