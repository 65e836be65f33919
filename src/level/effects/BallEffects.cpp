// BallEffects.cpp: effects take the color of the ball that breaks.
#include "level/effects/BallEffects.h"

#include "engine/core/Random.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallController.h"
#include "level/balls/BaseBall.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/session/CoreGame.h"

// Gives burst effects the look of a ball's color before their particles start. The ball's
// clearStyle picks an entry of RollixGlobalConfig; its color goes to one list of particle systems,
// and a material to the other. ShowColorChange does the same without a ball, for an effect that it
// spawns itself. OctopusDrop stands apart: it takes no color, and begins its tweens anew when it
// is enabled.
FIELDS_OF(BaseBallDestroyFx)
FIELDS_OF(NormalBallDestroyFx, particleSystemsColor, breakSystemRenerers)
FIELDS_OF(PropellerBallDestroyFx, particleSystemsColor, breakSystemRenerers)
FIELDS_OF(OctopusDrop)

static void TurnRandomly(Object* fx) { fx->SetAngle(float(Random::Engine().Range(0, 160))); }

// Pooled effects don't play by themselves, since they would begin in the color of the last ball.
static void PlayInColor(Color color, const std::vector<Ref<ParticleSystem>>& list) {
  for (const Ref<ParticleSystem>& particles : list) {
    particles->startColor = color;
    particles->Play(eReach::Alone);
  }
}

void NormalBallDestroyFx::SetData(BaseBall* ball) {
  TurnRandomly(object);
  const BallStyle color = ball->owner->fixedBallInfo.clearStyle;
  const auto& configs = RollixGlobalConfig::I->ballBreakConfigs;
  // A ball without a color, or with one that has no entry, starts no particles here.
  if (!IsColor(color) || size_t(color) >= configs.size()) return;
  for (const Ref<ParticleSystem>& pieces : breakSystemRenerers)
    pieces->material = RollixGlobalConfig::I->GetBallBreakEffectMaterial(color);
  PlayInColor(configs[size_t(color)].color, particleSystemsColor);
}

void PropellerBallDestroyFx::SetData(BaseBall* ball) {
  TurnRandomly(object);
  SetData(int(ball->owner->fixedBallInfo.clearStyle));
}

void PropellerBallDestroyFx::SetData(int clearType) {
  const auto& configs = RollixGlobalConfig::I->propellerBallBreakConfigs;
  if (configs.empty() || clearType < 0) return;
  // Numbers past the end take the last entry: with 5 entries, 7 gives index 4. The check for an
  // empty list must come first, since size() - 1 would wrap around.
  const BallBreakConfig& config = configs[std::min(size_t(clearType), configs.size() - 1)];
  for (const Ref<ParticleSystem>& pieces : breakSystemRenerers) pieces->material = config.breakMaterial;
  PlayInColor(config.color, particleSystemsColor);
}

void OctopusDrop::OnEnable() {
  constexpr float QUARTER_TURN = 90, SECONDS = 1;
  // A drop that is used again may still have old tweens, which would work against the new ones.
  // The fade belongs to the picture and not to the object, so it is ended separately below.
  Tweens::Kill(object);
  object->SetAngle(0);
  Tweens::RotateWorld(object, QUARTER_TURN, SECONDS);
  auto* picture = GetInChildren<SpriteRenderer>(true);
  Tweens::Kill(picture);
  picture->color = Color();
  Tweens::Fade(picture, 0, SECONDS);
}

void BallEffects::ShowColorChange(BallStyle color, Vec3 place) {
  const std::vector<Ref<Object>>& effects = RollixGlobalConfig::I->rollixFx.changeFx;
  if (effects.empty() || !IsColor(color)) return;
  // The effect is chosen by color, and is tinted as well only if it has the component for it.
  Object* fx = GamePoolManager::SpawnFx(effects[std::min(size_t(color), effects.size() - 1)], place);
  if (auto* colored = fx->Get<PropellerBallDestroyFx>()) colored->SetData(int(color));
}
