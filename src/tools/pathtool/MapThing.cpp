// MapThing.cpp: finds and changes the entry of the level that stands for a thing.
#include "tools/pathtool/MapThing.h"

#include "level/config/LevelConfig.h"
#include "tools/editor/LevelBosses.h"

// Uses the kind to pick one of the level's lists and the index to pick the entry there, then
// erases it, copies the shown object's placement into it, or hands out its layer. Erasing moves
// later entries down by one, so a MapThing that named entry 3 names the former entry 4 once entry
// 2 or 3 is gone.
template <class T>
static void EraseAt(std::vector<T>& list, int index) {
  list.erase(list.begin() + index);
}

void MapThing::Erase(LevelConfig& level) const {
  switch (kind) {
    case eThing::MapItem: return EraseAt(level.mapItems, index);
    case eThing::Adornment: return EraseAt(level.adornmentInfos, index);
    case eThing::Gun: return EraseAt(level.towerInfos, index);
    // The boss goes first, so OnRemoved gets the level without it.
    case eThing::Boss: EraseAt(level.bossInfos, index); return LevelBosses::OnRemoved(level);
    // Only this place goes, and the boss itself stays.
    case eThing::BossPlace: return EraseAt(level.bossInfos.at(size_t(index)).places, place);
  }
}

void MapThing::Write(LevelConfig& level, const Object* shown) const {
  const size_t at = size_t(index);
  switch (kind) {
    case eThing::MapItem: {
      MapItemConfig& item = level.mapItems.at(at);
      item.p = shown->Position();
      item.a = shown->LocalAngles();
      item.s = shown->LocalScale();
      return;
    }
    case eThing::Adornment: {
      AdornmentInfo& info = level.adornmentInfos.at(at);
      info.SetPosition(shown->Position());
      // Whole degrees are stored: 89.6 becomes 90, where a plain cast would give 89.
      info.r = int(std::lround(shown->Angle()));
      return;
    }
    case eThing::Gun: return level.towerInfos.at(at).SetPosition(shown->Position());
    case eThing::Boss: return level.bossInfos.at(at).SetPosition(shown->Position());
    case eThing::BossPlace: return level.bossInfos.at(at).places.at(size_t(place)).SetPosition(shown->Position());
  }
}

// The pointer leads into the list itself, so use it before entries are added or erased.
int* MapThing::Layer(LevelConfig& level) const {
  if (kind == eThing::MapItem) return &level.mapItems.at(size_t(index)).l;
  if (kind == eThing::Adornment) return &level.adornmentInfos.at(size_t(index)).layer;
  return nullptr;
}
