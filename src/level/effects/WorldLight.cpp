// WorldLight.cpp: colors the ground of a level, and the things on it.
#include "level/effects/WorldLight.h"

#include "engine/pictures/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Scene.h"
#include "level/map/MapItem.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Once a level is loaded, looks up one color by the ground picture's name and the level's number,
// then lays it on the background and, weakened, on the map items. Matches between players, and
// levels without a ground picture, get the default color, as do worlds missing from the map of
// their journey.
FIELDS_OF(WorldLight, journey, evening, morning)

Color WorldLight::At(const std::string& world, int level) const {
  const Map<std::string, Color>* const lightsOfJourneys[] = {nullptr, &evening, &morning};
  // With 60 levels a journey, level 60 gives 0, level 61 gives 1 and level 121 gives 2. Level 181
  // gives 3, which the remainder below turns back into 0.
  const size_t journeysDone = size_t((std::max(level, 1) - 1) / journey);
  const Map<std::string, Color>* lights = lightsOfJourneys[journeysDone % std::size(lightsOfJourneys)];
  // Without a slash rfind returns npos, and adding 1 wraps it to 0, so the whole name is kept.
  const std::string name = world.substr(world.rfind('/') + 1);
  const Color* light = lights ? lights->Find(name) : nullptr;
  return light ? *light : Color();
}

void WorldLight::OnEnable() { Listen(LevelEvents::OnLevelLoaded, &WorldLight::OnLevelLoaded); }

// Things on the ground keep more of their own colors than the ground does.
void WorldLight::OnLevelLoaded() {
  constexpr float ON_THINGS = 0.6f;
  const RollixController* session = RollixController::I;
  const Res<Sprite>& ground = session->background->sprite;
  const bool isMatch = session->levelMode == LevelMode::Pvp;
  const Color light = isMatch || !ground ? Color() : At(ground->name, session->LevelIndex);
  session->background->color = light;
  for (MapItem* item : FindAll<MapItem>()) item->Get<SpriteRenderer>()->color = Lerp(Color(), light, ON_THINGS);
}
