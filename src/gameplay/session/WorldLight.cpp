/*
 * Tints a level once it has loaded: the level's number picks one of three lights in turn, and the
 * name of the ground's picture picks the colour within it. The ground takes that colour in full
 * and the map items a part of it.
 */
#include "gameplay/session/WorldLight.h"

#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Scene.h"
#include "gameplay/chain/Adornments.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(WorldLight, journey, evening, morning)

Color WorldLight::At(const std::string& world, int level) const {
  const Map<std::string, Color>* lights[] = {nullptr, &evening, &morning};
  // With a journey of 60, levels 1 to 60 give 0 and no map, 61 gives evening, 121 morning, and 181
  // gives 3 % 3 = 0 again.
  const auto* now = lights[(std::max(level, 1) - 1) / journey % std::size(lights)];
  // Without a slash rfind gives npos, and npos + 1 wraps to 0, so a bare name is looked up whole.
  const Color* light = now ? now->Find(world.substr(world.rfind('/') + 1)) : nullptr;
  return light ? *light : Color();
}

void WorldLight::OnEnable() { Listen(LevelEvents::OnLevelLoaded, &WorldLight::OnLevelLoaded); }

// Things on the ground keep more of their colours than the ground does.
void WorldLight::OnLevelLoaded() {
  constexpr float ON_THINGS = 0.6f;
  const RollixController* session = RollixController::I;
  const Res<Sprite>& ground = session->background->sprite;
  Color light = session->levelMode == LevelMode::Pvp || !ground ? Color() : At(ground->name, session->LevelIndex);
  session->background->color = light;
  for (MapItem* item : FindAll<MapItem>()) item->Get<SpriteRenderer>()->color = Lerp(Color(), light, ON_THINGS);
}
