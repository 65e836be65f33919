#include "engine/text/GlyphPages.h"

#include "engine/routines/MainThread.h"
#include "engine/text/DistanceTexture.h"
#include "engine/text/FontFace.h"
#include "engine/text/GlyphWorker.h"

GlyphOnPage GlyphOnPage::Make(const Texture& texture, Int2 place, Int2 size, Int2 corner) {
  constexpr float UNIT = 1.0f / GLYPH_SIZE;
  const Vec2 texel = texture.TexelSize();
  return {&texture,
          {float(place.x) * texel.x, float(place.y) * texel.y, float(size.x) * texel.x, float(size.y) * texel.y},
          {float(corner.x) * UNIT, float(corner.y) * UNIT, float(size.x) * UNIT, float(size.y) * UNIT}};
}

namespace {
// Holds the letters that the build has not made: row after row, and page after page.
class RareLetters {
 public:
  GlyphOnPage Add(const GlyphPicture& picture) {
    if (picture.pixels.empty()) return {};
    const bool isRowFull = next.x + picture.width > SIDE;
    if (isRowFull) {
      next = {0, next.y + rowHeight + GAP};
      rowHeight = 0;
    }
    if (pages.empty() || next.y + picture.height > SIDE) {
      pages.push_back(std::make_shared<DistanceTexture>(SIDE, SIDE));
      next = {0, 0};
      rowHeight = 0;
    }
    const Int2 place = next, size = {picture.width, picture.height};
    pages.back()->SetPart(place, size, picture.pixels.data());
    next.x += size.x + GAP;
    rowHeight = std::max(rowHeight, size.y);
    return GlyphOnPage::Make(*pages.back(), place, size, {picture.left, picture.bottom});
  }

 private:
  // Like all pages it is no power of two: drivers would draw from that in a way of its own, which WarmUp.cpp would have to
  // prepare.
  static constexpr int SIDE = 1016;
  static constexpr int GAP = 1;  // pixels between two letters
  std::vector<std::shared_ptr<DistanceTexture>> pages;
  Int2 next;  // where the next letter goes
  int rowHeight = 0;  // of the row that is being filled
};

int revision = 0;
GlyphWorker worker([](FontFace* font, uint32_t glyph, const GlyphPicture& picture) {
  static RareLetters rareLetters;
  font->pictures[glyph] = rareLetters.Add(picture);
  revision++;
});
}  // namespace

GlyphOnPage GlyphPages::Find(FontFace& font, uint32_t glyph) {
  auto [found, isNew] = font.pictures.try_emplace(glyph);
  if (isNew) worker.Draw(&font, glyph);
  return found->second;
}

int GlyphPages::Revision() { return revision; }

void GlyphPages::Finish() {
  worker.Finish();
  MainThread::Run();
}
