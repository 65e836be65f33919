// ComboFxConfig.h: the colors of the texts that praise a combo. Each combo has colors of its own.
#pragma once
#include "framework/core/AssetConfig.h"

// The colours of a text's corners.
struct ColorGradient {
  FIELDS(ColorGradient)
  Color topLeft, topRight, bottomLeft, bottomRight;
};

// A combo text has up to four layers, from the lowest.
struct ComboFxConfigItem {
  FIELDS(ComboFxConfigItem)
  ColorGradient under1Gradient;
  Color under2VertexColor, above1VertexColor;
  ColorGradient above2Gradient;
};

class ComboFxConfig : public AssetConfig<ComboFxConfig> {
  FIELDS(ComboFxConfig)
  std::vector<ComboFxConfigItem> listConfig;

  // Begins again after the last one.
  const ComboFxConfigItem& GetConfigByCombo(int combo) const { return listConfig.at(size_t(combo) % listConfig.size()); }
};
