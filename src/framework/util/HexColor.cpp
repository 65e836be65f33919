/*
 * Turns hex text into a colour by adding a missing "#" before FromText reads it; one overload then
 * replaces the alpha.
 */
#include "framework/util/HexColor.h"

#include "engine/types/Fields.h"

Color SharedHelper::GetColorByHex(const std::string& hexColor) {
  Color color;
  const bool hasHash = hexColor.find('#') != std::string::npos;
  FromText(hasHash ? hexColor : "#" + hexColor, color);
  return color;
}
Color SharedHelper::GetColorByHex(const std::string& hexColor, float a) {
  Color color = GetColorByHex(hexColor);
  color.a = a;
  return color;
}
