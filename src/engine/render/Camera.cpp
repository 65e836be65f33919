/*
 * Keeps the enabled cameras in a shared list and draws the world through them, as a step of the
 * Draw phase or whenever DrawAll is called. DrawAll sorts the world's DrawList first, since the
 * cameras draw from it, then the cameras by depth, and each one sends its part through Batch.
 * Conversions between world and viewport use the same View() as the drawing, so they agree with
 * the picture.
 */
#include "engine/render/Camera.h"

#include "engine/core/Engine.h"
#include "engine/render/Batch.h"
#include "engine/render/DrawList.h"
#include "engine/screen/Device.h"

FIELDS_OF(Camera, orthographicSize, depth, layers, clears, backgroundColor, targetTexture)

namespace {
std::vector<Camera*> cameras;
Camera* drawingCamera = nullptr;

void DrawFrame() {
  if (!Device::IsWindowSeen()) return;
  Camera::DrawAll();
  Device::Show();
}
Engine::Step drawFrames(ePhase::Draw, &DrawFrame);
}  // namespace

void Camera::OnEnable() { cameras.push_back(this); }
void Camera::OnDisable() { std::erase(cameras, this); }

Camera* Camera::Main() {
  Camera* main = nullptr;
  // At equal depth the strict comparison keeps the camera that comes first in the list.
  for (Camera* camera : cameras)
    if (!camera->targetTexture && (!main || camera->depth < main->depth)) main = camera;
  return main;
}

void Camera::DrawAll() {
  DrawList::OfWorld().Sort();
  auto isDrawnBefore = [](const Camera* a, const Camera* b) { return a->depth < b->depth; };
  const bool isSorted = std::is_sorted(cameras.begin(), cameras.end(), isDrawnBefore);
  // Stable, so that cameras of equal depth keep their order from frame to frame.
  if (!isSorted) std::stable_sort(cameras.begin(), cameras.end(), isDrawnBefore);

  // Textures first, since the cameras of the screen may show them.
  for (Camera* camera : cameras)
    if (camera->targetTexture && !camera->object->Ending()) camera->DrawWorld(camera->targetTexture);
  const Res<Texture> frame = Device::Frame();
  Batch::BeginFrame(frame);
  for (Camera* camera : cameras)
    if (!camera->targetTexture && !camera->object->Ending()) camera->DrawWorld(frame);
  Batch::EndFrame();
}

Camera* Camera::Drawing() { return drawingCamera; }

void Camera::DrawWorld(const Res<Texture>& target) {
  // Menus are drawn only by the camera to which they belong, so a camera that has failed must not stay the drawing one.
  struct Drawing {
    explicit Drawing(Camera* camera) { drawingCamera = camera; }
    ~Drawing() {
      // Ends the batch while this camera still counts as the drawing one, even if an exception
      // leaves DrawWorld.
      Batch::End();
      drawingCamera = nullptr;
    }
  };
  const Drawing drawing(this);
  Batch::Begin(target, View(), clears ? &backgroundColor : nullptr);
  DrawList::OfWorld().Draw(WorldRect(), layers);
}

// ---- Places

Vec2 Camera::PixelSize() const {
  if (targetTexture) return targetTexture->Size();
  const Int2 frame = Device::FrameSize();
  return {float(frame.x), float(frame.y)};
}

float Camera::Aspect() const {
  const Vec2 pixels = PixelSize();
  return pixels.x / pixels.y;
}

Vec2 Camera::WorldSize() const { return {2 * orthographicSize * Aspect(), 2 * orthographicSize}; }

Affine Camera::View() const {
  // The camera's own scale doesn't count, only where it is and how it is turned.
  const Vec3 place = object->Position();
  const Vec2 half = WorldSize() / 2, right = Direction(object->Angle());
  // Half the width goes along the camera's right, half the height along its up, a quarter turn
  // further. With orthographicSize 5 and 540 x 960 pixels, half is (2.8125, 5), which is where (1,
  // 1) lands for an unturned camera at the origin.
  const Affine toWorld{right.x * half.x, right.y * half.x, -right.y * half.y, right.x * half.y, place.x, place.y};
  return toWorld.Inverse();
}

// From 0..1 to -1..1 first: 0.75 becomes 0.5.
Vec2 Camera::ViewportToWorld(Vec2 place) const { return View().Inverse().Apply(place * 2 - Vec2(1, 1)); }
Vec2 Camera::WorldToViewport(Vec2 point) const { return (View().Apply(point) + Vec2(1, 1)) / 2; }
Rect Camera::WorldRect() const { return View().Inverse().ApplyRect({-1, -1, 2, 2}); }
