// LevelLooks.cpp: finds the look that fits a level.
#include "level/config/LevelLooks.h"

// Looks up a theme by its map style and a gate by the name of its background; both searches go
// through their list from the front, so the first of several equal entries wins.
ENUM_NAMES(LayerType)
FIELDS_OF(GameLayerConfig, configDict)
FIELDS_OF(GateConfigItem, bgName, sprite1, sprite2, startSprite)
FIELDS_OF(GateConfigs, gateHoleConfigs)
FIELDS_OF(ThemeConfig, mapStyle, background, music, matchPitch, adornmentSprites)
FIELDS_OF(ThemeConfigList, themes)

std::shared_ptr<ThemeConfig> ThemeConfigList::Find(MapStyle style) const {
  for (const std::shared_ptr<ThemeConfig>& theme : themes)
    if (theme->mapStyle == style) return theme;
  return nullptr;
}

const GateConfigItem* GateConfigs::Find(const std::string& bgName) const {
  for (const GateConfigItem& item : gateHoleConfigs)
    if (item.bgName == bgName) return &item;
  // The pointer leads into the list itself, so it holds only while gateHoleConfigs stays
  // unchanged.
  return gateHoleConfigs.empty() ? nullptr : &gateHoleConfigs[0];
}
