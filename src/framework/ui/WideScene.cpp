#include "framework/ui/WideScene.h"

#include "engine/render/Batch.h"
#include "engine/render/Camera.h"
#include "engine/render/Pages.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/SpriteShapes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(WideScene, Optional(side), repeats, mirrored)

namespace {
constexpr float SHAKE = 0.02f;  // so far the camera of a level may shake, in widths of the scene
constexpr float PHONE = 1080;   // units of a canvas; where the screen is wider than 9:16, these are 9:16 of its height

// What is seen of the scene itself, around its object's own origin.
Rect SceneRect(const Renderer& scene) {
  if (auto* sprite = dynamic_cast<const SpriteRenderer*>(&scene)) return sprite->LocalBounds();
  Rect room = scene.object->LocalRect();
  auto* image = dynamic_cast<const Image*>(&scene);
  if (!image || !image->preserveAspect || !image->sprite) return room;
  Vec2 size = image->sprite->size * std::min(room.width / image->sprite->size.x, room.height / image->sprite->size.y);
  return {room.Center().x - size.x / 2, room.Center().y - size.y / 2, size.x, size.y};
}

// How far the window reaches to either side, in the object's own units. All scenes stand in its middle, or slide there.
float Reach(const Object* object) {
  if (!object->HasRect()) {
    // While a picture of the level is taken no camera draws on the screen, so there is no main one.
    const Camera* camera = Camera::Drawing() ? Camera::Drawing() : Camera::Main();
    return camera->WorldSize().x / 2 / object->Scale().x;
  }
  const Canvas* canvas = Canvas::Of(object)->Root();
  return canvas->RootSize().x / 2 * canvas->object->Scale().x / object->Scale().x;
}
}  // namespace

void WideScene::SetSide(const std::string& name) {
  if (picture && name == side) return;
  side = name;
  picture = name.empty() ? nullptr : Atlas::Find(name);
  Fetch();
}

void WideScene::Fetch() const {
  if (const Sprite* beside = Running() ? Beside() : nullptr) Pages::Fetch(beside->texture);
}

const Sprite* WideScene::Beside() const {
  auto* scene = Get<Renderer>();
  const Sprite* beside = repeats ? static_cast<const Image*>(scene)->sprite.Get() : picture.Get();
  if (!beside || !scene->Enabled()) return nullptr;
  Rect middle = SceneRect(*scene);
  return middle.width > 0 && std::min(middle.Right(), -middle.x) < Reach(object) ? beside : nullptr;
}

void WideScene::Draw() {
  constexpr float LAP = 0.125f, SEAM = 0.003f;  // of the scene's width: over its edges, and where the same goes on
  const Sprite* beside = Beside();
  if (!beside) return;
  auto* scene = Get<Renderer>();
  Rect middle = SceneRect(*scene), part = beside->SingleRect();
  float reach = Reach(object) + SHAKE * middle.width, lap = (repeats ? SEAM : LAP) * middle.width;
  if (auto* raw = dynamic_cast<const RawImage*>(scene)) part = {part.x, raw->part.y, part.width, raw->part.height};
  Color tint = scene->color * color;
  float cut = tint.a < 1 ? LAP : 0;  // while a scene fades its pictures mustn't shine through each other
  auto within = [cut](const Rect& all) { return Rect{all.x + cut * all.width, all.y, all.width * (1 - 2 * cut), all.height}; };
  Mesh& mesh = Batch::Scratch();
  for (int sign : {-1, 1}) {
    bool isMirrored = mirrored && (sign < 0 || repeats);
    for (float edge = (sign > 0 ? middle.Right() : -middle.x) - lap; edge + lap < reach; edge += middle.width - 2 * lap) {
      Rect place{sign > 0 ? edge : -edge - middle.width, middle.y, middle.width, middle.height};
      if (isMirrored) place = {place.Right(), place.y, -place.width, place.height};
      isMirrored = !isMirrored && mirrored;
      if (repeats) AddSprite(mesh, *beside, place, tint);
      else mesh.Quad(within(place), within(part), tint);
    }
  }
  Batch::Draw(mesh, object->World(), beside->texture.Get(), material.Get());
}

void WideScene::OnRectChange() {
  Fetch();
  const Image* image = Get<Image>();
  if (!image || !image->preserveAspect) return;
  if (ownScale.x == 0) ownScale = object->LocalScale();
  if (!image->sprite) return;  // still on its way
  Vec2 room = object->Size(), shown = image->sprite->size, seen = {HasSide() ? std::min(room.x, PHONE) : room.x, room.y};
  auto fitted = [&](Vec2 box) { return std::min(box.x / shown.x, box.y / shown.y); };
  object->SetLocalScale(ownScale * (std::max(seen.x / shown.x, seen.y / shown.y) / fitted(room)));
}
