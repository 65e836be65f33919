/*
 * Passes window matters on to GameWindow and keeps the picture itself: one texture for the frame,
 * and the size that was asked for. Frame makes the texture on first use and again whenever
 * FrameSize gives another size, while Show and Capture only use what is there. A step in the draw
 * phase has everything sent again after the computer has slept.
 */
#include "engine/screen/Device.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>

#include <fstream>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/pictures/Pages.h"
#include "engine/pictures/Sprite.h"
#include "engine/pictures/Texture.h"
#include "engine/pictures/TextureMemory.h"
#include "engine/render/Batch.h"
#include "engine/screen/GameWindow.h"

namespace {
Res<Texture> shownFrame;
Int2 wantedFrameSize;  // 0, 0: as large as the window

void DrawAnewAfterSleep() {
  constexpr double LEAST_SECONDS = 1;
  // Starts with the sleep so far, so that sleep before the first call doesn't count. If the total
  // then goes from 10 to 45, the difference of 35 sends everything anew; from 10 to 10.4 it
  // doesn't, and the next comparison starts at 10.4.
  static double sleptBefore = Clock::Slept();
  const double slept = Clock::Slept();
  const bool hasJustSlept = slept - sleptBefore > LEAST_SECONDS;
  sleptBefore = slept;
  if (hasJustSlept) Device::SendAnew();
}
constexpr int BEFORE_CAMERAS = -1;
Engine::Step drawAnewAfterSleep(ePhase::Draw, &DrawAnewAfterSleep, BEFORE_CAMERAS);
}  // namespace

// ---- The window

bool Device::Open(Int2 size, const char* title) { return GameWindow::Open(size, title); }
bool Device::OpenHidden() { return GameWindow::OpenOffscreen(); }
void Device::Hide() { GameWindow::Hide(); }
bool Device::IsWindowSeen() { return GameWindow::Handle() != nullptr; }
bool Device::IsDrawnByProcessor() { return GameWindow::IsDrawnByProcessor(); }

void Device::Close() {
  // Let go before the window closes, since a texture belongs to a GL context and is deleted
  // through it.
  shownFrame = nullptr;
  GameWindow::Close();
}

void Device::Tell(const char* message) {
  Log::Error(message);
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, "Rollix", message, nullptr);
}

void Device::SetIcon(const Sprite& picture) {
  if (!IsWindowSeen()) return;
  constexpr int SIDE = 128;
  const Res<Texture> icon = Texture::Target(SIDE, SIDE);
  const Rect bounds = picture.Bounds();
  // The target reaches from -1 to 1, so the longer side is scaled to 2: bounds of 4 by 2 give 0.5,
  // and the picture fills the width and half the height, in the middle.
  const float scale = 2 / std::max(bounds.width, bounds.height);
  // Upside down, since SDL expects the highest row first.
  const Affine view{scale, 0, 0, -scale, -bounds.Center().x * scale, bounds.Center().y * scale};
  const Color transparent(0, 0, 0, 0);
  Batch::Begin(icon, view, &transparent);
  Batch::Draw(picture, Affine(), Color());
  Batch::End();
  std::vector<uint8_t> pixels = icon->Read();
  if (!pixels.empty()) GameWindow::SetIcon(pixels.data(), SIDE);
}

void Device::SetWindowSize(Int2 size) {
  if (IsWindowSeen()) GameWindow::SetPixelSize(size);
  else SetFrameSize(size);
}

Int2 Device::ScreenSize() {
  constexpr Int2 COMMON_SCREEN = {1920, 1080};
  const Int2 room = GameWindow::RoomInPixels();
  return room.x > 0 ? room : COMMON_SCREEN;
}

// ---- The frame

Int2 Device::FrameSize() {
  // The width alone tells whether a size is set.
  if (wantedFrameSize.x > 0) return wantedFrameSize;
  const Int2 window = GameWindow::PixelSize();
  if (window == Int2()) return USUAL_SIZE;
  // A window that reports 800 by 0 gives 800 by 1, so that the frame's texture never gets an empty
  // side.
  return {std::max(1, window.x), std::max(1, window.y)};
}

void Device::SetFrameSize(Int2 size) { wantedFrameSize = size; }

// Gives a reference to the variable itself: after a change of size, the next call puts a new
// texture behind it, without the old picture.
const Res<Texture>& Device::Frame() {
  const Int2 size = FrameSize();
  const bool fits = shownFrame && shownFrame->Width() == size.x && shownFrame->Height() == size.y;
  if (!fits) shownFrame = Texture::Target(size.x, size.y);
  return shownFrame;
}

void Device::Show() {
  if (!IsWindowSeen() || !shownFrame) return;
  const Int2 pixels = GameWindow::PixelSize();
  // At equal sizes pixels are copied one to one. Otherwise each side is stretched on its own to
  // fill the window, and smoothed.
  const bool isSameSize = shownFrame->Width() == pixels.x && shownFrame->Height() == pixels.y;
  glBindFramebuffer(GL_READ_FRAMEBUFFER, shownFrame->UseAsTarget());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  // The scissor test clips a blit as well, so a rectangle left from drawing would cut the picture.
  glDisable(GL_SCISSOR_TEST);
  glBlitFramebuffer(0, 0, shownFrame->Width(), shownFrame->Height(), 0, 0, pixels.x, pixels.y, GL_COLOR_BUFFER_BIT,
                    isSameSize ? GL_NEAREST : GL_LINEAR);
  GameWindow::ShowAndWait();
}

void Device::SendAnew() {
  TextureMemory::LetGoAll();
  Pages::SendAgain();
  Batch::ForgetFrame();
}

std::string Device::Capture() { return shownFrame ? shownFrame->ToPng() : ""; }

bool Device::CaptureTo(const std::string& file) {
  const std::string png = Capture();
  // Opening creates or empties the file even when there is no picture; the result is false then.
  std::ofstream out(file, std::ios::binary);
  out.write(png.data(), std::streamsize(png.size()));
  return !png.empty() && out.good();
}
