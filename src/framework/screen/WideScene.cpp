#include "framework/screen/WideScene.h"

#include "engine/pictures/Atlas.h"
#include "engine/pictures/Pages.h"
#include "engine/pictures/SpriteShapes.h"
#include "engine/render/Batch.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(WideScene, Optional(side), repeats, mirrored)

namespace {
constexpr float SHAKE = 0.02f;          // how far the camera of a level may shake, in widths of the scene
constexpr float WIDTH_OF_PHONE = 1080;  // in units of the canvas

// The rectangle that the scene's own picture covers, in the units of its object.
Rect SceneRect(const Renderer& scene) {
  if (auto* sprite = dynamic_cast<const SpriteRenderer*>(&scene)) return sprite->LocalBounds();
  const Rect room = scene.object->LocalRect();
  auto* image = dynamic_cast<const Image*>(&scene);
  if (!image || !image->preserveAspect || !image->sprite) return room;
  const Vec2 picture = image->sprite->size;
  const Vec2 size = picture * std::min(room.width / picture.x, room.height / picture.y);
  return {room.Center().x - size.x / 2, room.Center().y - size.y / 2, size.x, size.y};
}

// Half the width of the window, in the units of this object. All scenes stand in the middle of the window, or slide there.
float HalfWindow(const Object* object) {
  if (!object->HasRect()) {
    // While a picture of the level is taken, no camera draws on the screen, so there is no main camera.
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
  return middle.width > 0 && std::min(middle.Right(), -middle.x) < HalfWindow(object) ? beside : nullptr;
}

void WideScene::Draw() {
  // How far a side picture lies over the edge of the scene, and over the next side picture; in widths of the scene. Where
  // the same picture goes on, the edges fit, and it only has to hide a seam.
  constexpr float OVERLAP = 0.125f, OVERLAP_OF_SAME = 0.003f;
  const Sprite* beside = Beside();
  if (!beside) return;
  auto* scene = Get<Renderer>();
  const Rect middle = SceneRect(*scene);
  Rect part = beside->SingleRect();
  if (auto* raw = dynamic_cast<const RawImage*>(scene)) part = {part.x, raw->part.y, part.width, raw->part.height};
  const float farthest = HalfWindow(object) + SHAKE * middle.width;
  const float overlap = (repeats ? OVERLAP_OF_SAME : OVERLAP) * middle.width;
  const Color tint = scene->color * color;
  // While the scene fades, overlapping pictures would shine through each other. So the overlap is cut off.
  const float cut = tint.a < 1 ? OVERLAP : 0;
  const auto withoutOverlap = [cut](const Rect& all) {
    return Rect{all.x + cut * all.width, all.y, all.width * (1 - 2 * cut), all.height};
  };

  Mesh& mesh = Batch::Scratch();
  for (const bool isRight : {false, true}) {
    bool isMirrored = mirrored && (!isRight || repeats);
    // `edge` is the inner edge of the next side picture, as a distance from the middle.
    float edge = (isRight ? middle.Right() : -middle.x) - overlap;
    while (edge + overlap < farthest) {
      Rect place{isRight ? edge : -edge - middle.width, middle.y, middle.width, middle.height};
      if (isMirrored) place = {place.Right(), place.y, -place.width, place.height};
      if (repeats) AddSprite(mesh, *beside, place, tint);
      else mesh.Quad(withoutOverlap(place), withoutOverlap(part), tint);
      isMirrored = !isMirrored && mirrored;
      edge += middle.width - 2 * overlap;
    }
  }
  Batch::Draw(mesh, object->World(), beside->texture.Get(), material.Get());
}

void WideScene::OnRectChange() {
  Fetch();
  const Image* image = Get<Image>();
  if (!image || !image->preserveAspect) return;
  if (ownScale.x == 0) ownScale = object->LocalScale();
  const bool isPictureLoaded = bool(image->sprite);
  if (!isPictureLoaded) return;
  const Vec2 picture = image->sprite->size, room = object->Size();
  const Vec2 covered = {HasSide() ? std::min(room.x, WIDTH_OF_PHONE) : room.x, room.y};
  const float scaleToCover = std::max(covered.x / picture.x, covered.y / picture.y);
  const float scaleOfImage = std::min(room.x / picture.x, room.y / picture.y);  // The image fits its picture into the room.
  object->SetLocalScale(ownScale * (scaleToCover / scaleOfImage));
}
