/*
 * Picks the set of colors for the banner's type and tints the pictures pair by pair, up to the end
 * of the shorter list.
 */
#include "shop/SetColorObject.h"

#include "engine/ui/Graphic.h"

FIELDS_OF(SetColorObject, listImgBg, listColorYellow, listColorRed, listColorPurple)

const std::vector<std::string>& SetColorObject::GetListColor(eTitleBannerType type) const {
  if (type == eTitleBannerType::Purple) return listColorPurple;
  if (type == eTitleBannerType::Red) return listColorRed;
  return listColorYellow;
}

void SetColorObject::UpdateUI(GlobalLooks::Banner banner) {
  const std::vector<std::string>& colors = GetListColor(banner.type);
  for (size_t i = 0; i < std::min(colors.size(), listImgBg.size()); i++) {
    Color color;
    const bool isReadable = FromText(colors[i], color);
    if (!listImgBg[i] || !isReadable) continue;
    // The picture keeps its own transparency, whatever the text says; a missing picture or
    // unreadable color is passed over.
    color.a = listImgBg[i]->Alpha();
    listImgBg[i]->SetColor(color);
  }
}
