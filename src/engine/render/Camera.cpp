#include "engine/render/Camera.h"

#include "engine/core/Engine.h"
#include "engine/render/Batch.h"
#include "engine/render/Device.h"
#include "engine/render/DrawList.h"

FIELDS_OF(Camera, orthographicSize, depth, layers, clears, backgroundColor, targetTexture)

namespace {
std::vector<Camera*> cameras;
Camera* drawingNow = nullptr;

// With a window every frame is drawn; without one only what somebody asks for.
void DrawFrame() {
  if (!Device::Window()) return;
  Camera::DrawAll();
  Device::Show();
}
Engine::Step drawFrames(ePhase::Draw, &DrawFrame);
}  // namespace

void Camera::OnEnable() { cameras.push_back(this); }
void Camera::OnDisable() { std::erase(cameras, this); }

Camera* Camera::Main() {
  Camera* main = nullptr;
  for (Camera* camera : cameras)
    if (!camera->targetTexture && (!main || camera->depth < main->depth)) main = camera;
  return main;
}

void Camera::DrawAll() {
  DrawList::Sort();
  // Textures first: the others may show them.
  auto before = [](const Camera* a, const Camera* b) {
    bool texture = bool(a->targetTexture), other = bool(b->targetTexture);
    return texture != other ? texture : a->depth < b->depth;
  };
  if (!std::is_sorted(cameras.begin(), cameras.end(), before)) std::stable_sort(cameras.begin(), cameras.end(), before);
  auto draw = [](bool toTexture) {
    for (Camera* camera : cameras)
      if (bool(camera->targetTexture) == toTexture && !camera->object->Ending()) camera->DrawWorld();
  };
  draw(true);
  Batch::BeginFrame(Device::Frame());
  draw(false);
  Batch::EndFrame();
}

Camera* Camera::Drawing() { return drawingNow; }

void Camera::DrawWorld() {
  drawingNow = this;
  Batch::Begin(targetTexture ? targetTexture : Device::Frame(), View(), clears ? &backgroundColor : nullptr);
  DrawList::Draw(WorldRect(), layers);
  Batch::End();
  drawingNow = nullptr;
}

// ---- Places

Vec2 Camera::PixelSize() const {
  if (targetTexture) return targetTexture->Size();
  Int2 frame = Device::FrameSize();
  return {float(frame.x), float(frame.y)};
}

float Camera::Aspect() const {
  Vec2 pixels = PixelSize();
  return pixels.x / pixels.y;
}

Vec2 Camera::WorldSize() const { return {2 * orthographicSize * Aspect(), 2 * orthographicSize}; }

Affine Camera::View() const {
  // The camera's own scale does not count, only where it is and how it is turned.
  Vec3 place = object->Position();
  Vec2 half = WorldSize() / 2, right = Direction(object->Angle());
  Affine world{right.x * half.x, right.y * half.x, -right.y * half.y, right.x * half.y, place.x, place.y};
  return world.Inverse();
}

Vec2 Camera::ViewportToWorld(Vec2 part) const { return View().Inverse().Apply(part * 2 - Vec2(1, 1)); }
Vec2 Camera::WorldToViewport(Vec2 point) const { return (View().Apply(point) + Vec2(1, 1)) / 2; }
Rect Camera::WorldRect() const { return View().Inverse().ApplyRect({-1, -1, 2, 2}); }
