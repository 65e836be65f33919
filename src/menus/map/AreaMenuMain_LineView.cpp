// AreaMenuMain_LineView.cpp: chooses the part of the world's picture, its animals and its clouds.
#include "menus/map/AreaMenuMain_LineView.h"

#include "engine/layouts/Layouts.h"
#include "engine/pictures/Atlas.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"
#include "framework/screen/WideScene.h"
#include "level/config/GameBackgroundConfig.h"
#include "level/effects/WorldLight.h"
#include "menus/map/AreaMenuMain_LevelView.h"
#include "menus/map/AreaMenuMain_ScrollLevelController.h"
#include "menus/map/AvatarLevelItem.h"

FIELDS_OF(AreaMenuMain_LineView, world, clouds, veil, life)

static const std::string FIRST_WORLD = "Beach";

static constexpr int CELLS_OF_PICTURE = 4;  // The picture of a world is as high as four cells, then it repeats.

// The level in the middle of a cell decides in which world the cell lies. Below the first cell the scenery of that one goes on.
static int MiddleLevel(int cellFromBottom) { return std::max(cellFromBottom, 0) * AreaMenuMain_LevelView::LEVELS + 1; }

// The levels of a world may have styles such as "Beach1" and "Beach2": both are the world "Beach".
static std::string WorldOf(int cellFromBottom) {
  std::string name = NameOf(GameBackgroundConfig::I->GetMapStyleFromLevel(MiddleLevel(cellFromBottom)));
  while (!name.empty() && std::isdigit(static_cast<unsigned char>(name.back()))) name.pop_back();
  return name;
}

// The first level that has the style of this cell. It may lie in the cell below.
static int FirstLevelOfStyle(int cellFromBottom) {
  const GameBackgroundConfig& worlds = *GameBackgroundConfig::I;
  int level = MiddleLevel(cellFromBottom);
  while (level > 0 && worlds.GetMapStyleFromLevel(level - 1) == worlds.GetMapStyleFromLevel(level)) level--;
  return level;
}

void AreaMenuMain_LineView::Refresh() {
  UpdateUI(cell, GetInParents<AreaMenuMain_ScrollLevelController>()->avatarLevelItem->Level());
}

void AreaMenuMain_LineView::UpdateUI(int cellFromBottom, int next) {
  cell = cellFromBottom;
  const std::string name = WorldOf(cell);
  const bool hasPicture = bool(Atlas::Find("MapWays/" + name));
  const std::string picture = "MapWays/" + (hasPicture ? name : FIRST_WORLD);
  const int partOfPicture = (cell + CELLS_OF_PICTURE) % CELLS_OF_PICTURE;
  world->texture = Atlas::Find(picture)->texture;
  world->part = {0, float(partOfPicture) / CELLS_OF_PICTURE, 1, 1.0f / CELLS_OF_PICTURE};
  world->Get<WideScene>()->SetSide(picture + "_Side");
  const int numberOfLowestLevel = MiddleLevel(cell);  // The index counts from 0, the number from 1.
  world->color = WorldLight::I->At(name, numberOfLowestLevel);

  const bool isLastOfWorld = WorldOf(cell + 1) != name;
  clouds->SetActive(isLastOfWorld);
  firstAbove = isLastOfWorld ? FirstLevelOfStyle(cell + 1) : -1;
  ShowVeil(next < firstAbove);
  ShowLife(name);
}

// Each world has two files: one for cells in which the way bends to the right, and one for the others.
void AreaMenuMain_LineView::ShowLife(const std::string& worldName) {
  const std::string kind = worldName + (cell % 2 == 0 ? "0" : "1");
  for (Object* each : life->Children()) each->SetActive(each->name == kind);
  if (life->Find(kind)) return;
  const std::string file = "UI/MainMenu/Life/" + kind;
  if (Layouts::Exists(file)) Instantiate(Layouts::Load(file), life)->name = kind;
}

// Puts the clouds back where they lay before they parted, since the cell may be used again.
void AreaMenuMain_LineView::ShowVeil(bool shown) {
  veil->SetActive(shown);
  const std::vector<Object*>& veilClouds = veil->Children();
  for (size_t i = 0; i < veilClouds.size(); i++) {
    const bool isSeenFirst = i == cloudPlaces.size();
    if (isSeenFirst) cloudPlaces.push_back(veilClouds[i]->AnchoredPosition());
    Tweens::Kill(veilClouds[i]);
    veilClouds[i]->SetAnchoredPosition(cloudPlaces[i]);
  }
}

bool AreaMenuMain_LineView::PartVeil(int level) {
  constexpr float SHORTEST_WAY = 1500, WIDTH_OF_LARGEST_CLOUD = 800, SECONDS = 1.1f;
  if (level != firstAbove) return false;
  const float wayOut = std::max(SHORTEST_WAY, (object->Size().x + WIDTH_OF_LARGEST_CLOUD) / 2);
  for (Object* cloud : veil->Children()) {
    const float x = cloud->AnchoredPosition().x;
    Tweens::MoveAnchoredX(cloud, x + (x < 0 ? -wayOut : wayOut), SECONDS).SetEase(eEase::InSine);
  }
  return true;
}
