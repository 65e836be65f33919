// BallEffects.h: what is seen for a moment where a ball breaks.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/balls/BallColors.h"

class BaseBall;
class ParticleSystem;
class SpriteRenderer;

class BaseBallDestroyFx : public Component {
  FIELDS(BaseBallDestroyFx)
  virtual void SetData(BaseBall* ball) {}
};

// The burst of a ball, in its colour.
class NormalBallDestroyFx : public BaseBallDestroyFx {
  FIELDS(NormalBallDestroyFx)
  std::vector<Ref<ParticleSystem>> particleSystemsColor;
  std::vector<Ref<ParticleSystem>> breakSystemRenerers;  // get the material of the player's balls
  void SetData(BaseBall* ball) override;
};

// The burst of a fairy, and whatever else is to have a colour.
class PropellerBallDestroyFx : public BaseBallDestroyFx {
  FIELDS(PropellerBallDestroyFx)
  std::vector<Ref<ParticleSystem>> particleSystemsColor;
  std::vector<Ref<ParticleSystem>> breakSystemRenerers;
  void SetData(BaseBall* ball) override;
  void SetData(int clearType);
};

// Ink that sinks down and fades.
class OctopusDrop : public Component {
  FIELDS(OctopusDrop)
  void OnEnable() override;
};

namespace BallEffects {
// A ball has taken this colour.
void ShowColorChange(BallStyle color, Vec3 place);
}  // namespace BallEffects
