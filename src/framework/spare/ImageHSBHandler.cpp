/*
 * Gives the picture a material of its own with the wanted values.
 */
#include "framework/spare/ImageHSBHandler.h"

#include "engine/render/Material.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(HSBData, hue, bright, contrast, saturation)
FIELDS_OF(ImageHSBHandler)

void ImageHSBHandler::UpdateValues(const HSBData& data) {
  // Changes a copy, since other images may have the same material.
  const Res<Material>& original = Get<Image>()->material;
  // Without a material the copy starts from a default one. Repeated calls set the four values
  // anew, so they don't add up.
  auto material = std::make_shared<Material>(original ? *original : Material());
  material->hue = float(data.hue);
  material->brightness = data.bright;
  material->contrast = data.contrast;
  material->saturation = data.saturation;
  Get<Image>()->material = material;
}
