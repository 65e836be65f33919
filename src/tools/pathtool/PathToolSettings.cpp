// PathToolSettings.cpp: draws the grid, and keeps the designer's settings.
#include "tools/pathtool/PathToolSettings.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/files/Preferences.h"
#include "engine/pictures/Sprite.h"
#include "engine/pictures/Texture.h"
#include "engine/render/SpriteRenderer.h"
#include "level/session/RollixController.h"

// ---- The grid

float PathToolSettings::gridSize() { return Preferences::GetFloat("e_GridSize", 0.5f); }
bool PathToolSettings::isShowGrid() { return Preferences::GetInt("e_IsShowGrid", 1) == 1; }

// The grid is a picture of one cell that repeats. It is scaled to the size of a cell, so it needs more repeats the smaller
// cells are.
void PathToolSettings::SetgridSize(float size) {
  constexpr float COVERED = 30;  // Units of the world.
  Preferences::SetFloat("e_GridSize", size);
  grid->object->SetLocalScale(Vec3(size, size, 1));
  grid->size = Vec2(COVERED, COVERED) / size;
}

void PathToolSettings::SetisShowGrid(bool on) {
  Preferences::SetInt("e_IsShowGrid", on);
  ShowGrid(isMapEdited);
}

void PathToolSettings::ShowGrid(bool isEdited) {
  isMapEdited = isEdited;
  grid->object->SetActive(isMapEdited && isShowGrid());
}

// The picture of one cell: a white line at its left and its lower edge.
static Res<Sprite> MakeCell() {
  constexpr int SIDE = 64;
  std::vector<uint8_t> pixels(SIDE * SIDE * 4, 0);
  for (int i = 0; i < SIDE; i++)
    for (int at : {i * SIDE, (SIDE - 1) * SIDE + i})
      for (int channel = 0; channel < 4; channel++) pixels[size_t(at * 4 + channel)] = 255;
  Res<Texture> texture = Texture::FromPixels(pixels.data(), SIDE, SIDE);
  texture->SetWrap(eWrap::Repeat);
  Res<Sprite> sprite = Sprite::Create(texture, SIDE);
  sprite->repeats = true;
  return sprite;
}

void PathToolSettings::MakeGrid() {
  grid->sprite = MakeCell();
  SetgridSize(gridSize());
  ShowGrid(false);
}

// ---- The speed of chains

float PathToolSettings::scaleSpeed() { return Preferences::GetFloat("e_ScaleSpeed", 1); }

void PathToolSettings::SetscaleSpeed(float speed) {
  Preferences::SetFloat("e_ScaleSpeed", speed);
  ApplyScaleSpeed();
}

void PathToolSettings::ApplyScaleSpeed() { Session()->scaleSpeed = GameRemoteConfig::I->BallSpeed() * scaleSpeed(); }
