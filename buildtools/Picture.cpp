// Picture.cpp: reads what an SVG file says about its picture, and cuts off transparent margins.
#include "Picture.h"

#include <algorithm>
#include <cstring>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

// ---- Attributes

static std::string FolderOf(const std::string& name) { return name.substr(0, name.rfind('/')); }

// The pages default to the name's folder, "UI" for "UI/Panel". A name without a slash is kept
// whole, so "Logo" gets the group "Logo".
Picture::Picture(const std::filesystem::path& file, const std::string& name) : file(file), name(name), pages(FolderOf(name)) {}

// A missing or empty attribute leaves `values` as they were, so the defaults in Picture hold.
// Commas count as spaces.
static void ReadNumbers(const pugi::xml_node& root, const char* attribute, float* values, int count) {
  std::string text = root.attribute(attribute).as_string();
  if (text.empty()) return;
  std::ranges::replace(text, ',', ' ');
  std::istringstream in(text);
  // Keeps the point as the decimal sign, whatever the global locale is.
  in.imbue(std::locale::classic());
  for (int i = 0; i < count; i++)
    if (!(in >> values[i])) throw std::runtime_error(std::string(attribute) + " needs " + std::to_string(count) + " numbers");
}

void Picture::ReadAttributes(const std::string& svg) {
  pugi::xml_document document;
  const pugi::xml_parse_result result = document.load_buffer(svg.data(), svg.size());
  if (!result) throw std::runtime_error(result.description());
  const pugi::xml_node root = document.document_element();
  ReadNumbers(root, "data-border", border, 4);
  ReadNumbers(root, "data-pivot", pivot, 2);
  ReadNumbers(root, "data-ppu", &pixelsPerUnit, 1);
  ReadNumbers(root, "data-scale", &scale, 1);
  if (scale <= 0 || pixelsPerUnit <= 0) throw std::runtime_error("data-scale and data-ppu must be above 0");
  own = root.attribute("data-own").as_bool();
  // Only an attribute that is present replaces the folder set by the constructor.
  const pugi::xml_attribute otherPages = root.attribute("data-pages");
  if (otherPages) pages = otherPages.value();
}

// ---- Pixels

DrawnPicture Whole(Pixels full) {
  // Nothing is cut off, so both sizes are equal and the offsets are 0.
  const PictureSize size{full.width, full.height, full.width, full.height, 0, 0};
  return {size, std::move(full)};
}

// One pixel of the margin stays, so that the picture's edge is smooth when it is enlarged.
DrawnPicture WithoutMargin(const Pixels& full) {
  // The bounds start inside out, so that the first visible pixel sets all four. `right` and `top`
  // lie one past the last visible pixel: columns 3 to 5 give left 3 and right 6.
  int left = full.width, right = 0, bottom = full.height, top = 0;
  for (int y = 0; y < full.height; y++)
    for (int x = 0; x < full.width; x++) {
      const bool isTransparent = full.At(x, y)[3] == 0;
      if (isTransparent) continue;
      left = std::min(left, x);
      right = std::max(right, x + 1);
      bottom = std::min(bottom, y);
      top = std::max(top, y + 1);
    }
  // Any visible pixel makes `right` at least 1.
  const bool isEmpty = right == 0;
  if (isEmpty) {
    // An empty drawing is treated as if its lowest left pixel were visible, so the cut never has a
    // side of 0. With the margin added below, it becomes 2 x 2 pixels, or less if the drawing is
    // smaller.
    left = bottom = 0;
    right = top = 1;
  }
  // Adds the margin pixel without leaving the drawing. Columns 3 to 5 of 10 become left 2 and
  // right 7, a width of 5, but a picture that touches the border gains nothing there.
  left = std::max(0, left - 1);
  bottom = std::max(0, bottom - 1);
  right = std::min(full.width, right + 1);
  top = std::min(full.height, top + 1);

  Pixels cut(right - left, top - bottom);
  // Both pictures have their lowest row first, so rows are copied without turning them over.
  for (int y = 0; y < cut.height; y++) std::memcpy(cut.At(0, y), full.At(left, bottom + y), size_t(cut.width) * 4);
  const PictureSize size{cut.width, cut.height, full.width, full.height, left, bottom};
  return {size, std::move(cut)};
}

// Squares alternate by the sum of their column and row: x = 20, y = 5 gives 1 + 0, which is pink,
// and x = 20, y = 20 gives 2, which is white.
DrawnPicture Placeholder() {
  constexpr int SIDE = 64, SQUARE = 16;
  constexpr uint8_t PINK[] = {255, 0, 200, 255}, WHITE[] = {255, 255, 255, 255};
  Pixels pixels(SIDE, SIDE);
  for (int y = 0; y < SIDE; y++)
    for (int x = 0; x < SIDE; x++) {
      const bool isPink = (x / SQUARE + y / SQUARE) % 2 == 1;
      std::memcpy(pixels.At(x, y), isPink ? PINK : WHITE, 4);
    }
  return Whole(std::move(pixels));
}
