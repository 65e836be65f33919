// LevelLooks.h: how levels look and sound: their themes, the gates of each background, and in which order things are drawn.
#pragma once
#include "engine/pictures/Sprite.h"
#include "framework/core/AssetConfig.h"
#include "level/config/LevelConfig.h"

ENUM(LayerType, Ball, OverBridge, Fly)

// What is added to sorting orders.
class GameLayerConfig : public AssetConfig<GameLayerConfig> {
  FIELDS(GameLayerConfig)
  Map<LayerType, int> configDict;
};

struct GateConfigItem {
  FIELDS(GateConfigItem)
  std::string bgName;            // of the background that it belongs to
  Res<Sprite> sprite1, sprite2;  // of the end
  Res<Sprite> startSprite;
};
class GateConfigs : public AssetConfig<GateConfigs> {
  FIELDS(GateConfigs)
  std::vector<GateConfigItem> gateHoleConfigs;  // the first one serves wherever none fits
  const GateConfigItem* Find(const std::string& bgName) const;
};

struct ThemeConfig {
  FIELDS(ThemeConfig)
  MapStyle mapStyle = MapStyle::RainForest1;
  Res<Sprite> background;
  std::vector<std::string> music;  // its tune, by names of clips; now and then its levels change to the next arrangement
  float matchPitch = 1;            // of the notes that matches sing over it
  Map<AdornmentStyle, Res<Sprite>> adornmentSprites;
};
class ThemeConfigList : public AssetConfig<ThemeConfigList> {
  FIELDS(ThemeConfigList)
  std::vector<std::shared_ptr<ThemeConfig>> themes;

  std::shared_ptr<ThemeConfig> Find(MapStyle style) const;  // null if there is none
};
