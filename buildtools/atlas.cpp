// atlas.cpp: the art compiler. It draws all SVG files in assets/Art, and packs the pictures on large pages, the atlas, from
// which the game draws them. It also prepares the fonts.
//
//   atlas ART_FOLDER OUTPUT_FOLDER CACHE_FOLDER [DRAWN_FOLDER]
//   atlas --downloads ART_FOLDER OUTPUT_FOLDER CACHE_FOLDER FILES_FOLDER     what the server gives out; see downloads.cpp
//
// A picture is named by its path without extension ("UI/Panel"); those of one folder share pages. Attributes of the
// <svg> element, all measured in the drawing's own pixels:
//   data-border="left,bottom,right,top"   nine-slice
//   data-pivot="x,y"                      0 to 1, default the centre
//   data-ppu="100"                        pixels per unit of the world
//   data-scale="1"                        pixels drawn per pixel of the drawing
//   data-own="1"                          a texture of its own, which may repeat
//   data-pages="Icons"                    lies on the pages of this folder, since the game shows it together with its pictures
// Drawn pictures are cached by their content, in a folder that several checkouts may share; only pages that change are
// written. A drawing that can't be drawn fails the build; a running game shows a pink square in its place.
#include <lz4hc.h>

#include <atomic>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <map>
#include <set>

#include "DrawnCache.h"
#include "Files.h"
#include "Pack.h"
#include "Picture.h"
#include "engine/pictures/AtlasFormat.h"
#include "engine/pictures/Halve.h"

namespace {
// The edge of each picture is repeated for this many pixels around it, and pictures start at multiples of this number. So a
// picture that is drawn at a quarter of its size still shows nothing of its neighbors.
constexpr int GUTTER = 4;
constexpr uint64_t DRAWING_VERSION = 1;       // Increase this when the same file gives another picture.
constexpr std::string_view PAGE_VERSION = "6";  // Increase this when the same pictures give other pages.

class Compiler {
 public:
  Compiler(const fs::path& art, const fs::path& output, const fs::path& notes, const fs::path& cache)
      : art(art), output(output), notes(notes), cache(cache) {
    for (const fs::path& folder : {output, notes}) fs::create_directories(folder);
  }

  void Run() {
    FindPictures();
    OnAllCores(pictures.size(), [&](size_t i) { Prepare(pictures[i]); });
    LayOut();
    OnAllCores(pages.size(), [&](size_t i) { WritePage(pages[i]); });
    WriteIndex();
    DropOld();
    if (drawn || written)
      std::printf("art: %zu pictures, %d drawn anew, %d of %zu pages written\n", pictures.size(), int(drawn), int(written),
                  pages.size());
    if (broken) throw std::runtime_error(std::to_string(broken) + " of the drawings can't be used: see above");
  }

 private:
  struct Placed {
    const Picture* picture;
    int x, y;
  };
  struct Page {
    std::string file;
    int width, height;
    bool own;  // it holds a single picture, which may repeat
    std::vector<Placed> pictures;
    uint64_t signature = 0;  // of everything that is drawn on it
  };

  // ---- Pictures

  void FindPictures() {
    if (!fs::exists(art)) return;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(art)) {
      const fs::path& file = entry.path();
      if (file.extension() != ".svg") continue;
      pictures.emplace_back(file, file.lexically_relative(art).replace_extension().generic_string());
    }
    std::ranges::sort(pictures, {}, &Picture::name);
  }

  // Sees to it that the cache has the picture.
  void Prepare(Picture& picture) {
    try {
      DrawIfNew(picture);
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s: %s\n", picture.file.c_str(), error.what());
      broken++;
      const DrawnPicture placeholder = Placeholder();
      picture = Picture(picture.file, picture.name);  // without the attributes that were read so far
      picture.key = Hash("placeholder");
      picture.size = placeholder.size;
      cache.Keep(picture.key, placeholder);
    }
  }

  void DrawIfNew(Picture& picture) {
    const std::string svg = ReadFile(picture.file);
    picture.ReadAttributes(svg);
    picture.key = HashValue(DRAWING_VERSION, Hash(svg));
    if (const std::optional<PictureSize> known = cache.Find(picture.key)) {
      picture.size = *known;
      return;
    }
    const int most = picture.own ? LARGEST_PAGE : LARGEST_PAGE - 2 * GUTTER;
    Pixels full = Draw(svg, picture.scale, most);
    const DrawnPicture drawing = picture.NeedsMargin() ? Whole(std::move(full)) : WithoutMargin(full);
    cache.Keep(picture.key, drawing);
    picture.size = drawing.size;
    drawn++;
  }

  // ---- Pages

  // Decides which picture lies where. Pictures of one folder share pages.
  void LayOut() {
    std::map<std::string, std::vector<const Picture*>> groups;
    for (const Picture& picture : pictures) {
      std::string file = picture.own ? picture.name : picture.pages;
      std::ranges::replace(file, '/', '.');
      if (picture.own) pages.push_back({file, picture.size.width, picture.size.height, true, {{&picture, 0, 0}}});
      else groups[file].push_back(&picture);
    }
    for (const auto& [group, members] : groups) LayOutGroup(group, members);
  }

  void LayOutGroup(const std::string& group, const std::vector<const Picture*>& members) {
    auto withGutter = [](int size) { return (size + 2 * GUTTER + GUTTER - 1) / GUTTER * GUTTER; };  // a multiple of GUTTER
    std::vector<PackItem> items;
    for (const Picture* picture : members) items.push_back({withGutter(picture->size.width), withGutter(picture->size.height)});
    const size_t first = pages.size();
    for (PageSize size : Pack(items))
      pages.push_back({group + "_" + std::to_string(pages.size() - first), size.width, size.height, false, {}});
    for (size_t i = 0; i < items.size(); i++)
      pages[first + size_t(items[i].page)].pictures.push_back({members[i], items[i].x + GUTTER, items[i].y + GUTTER});
  }

  static uint64_t SignatureOf(const Page& page) {
    uint64_t signature = HashValue(page.width, HashValue(page.height, Hash(PAGE_VERSION)));
    for (const Placed& placed : page.pictures)
      signature = HashValue(placed.picture->key, HashValue(placed.x, HashValue(placed.y, signature)));
    return signature;
  }

  // Writes the page's file, unless it is there already with the same pictures.
  void WritePage(Page& page) {
    page.signature = SignatureOf(page);
    const fs::path file = output / page.file, note = notes / (page.file + ".page");
    const std::string made = std::to_string(page.signature);
    if (fs::exists(file) && ReadFile(note) == made) return;

    Pixels pixels(page.width, page.height);
    for (const Placed& placed : page.pictures) Stamp(pixels, placed, page.own ? 0 : GUTTER);
    const std::vector<char> packed = PackPixels(WithSmallerSizes(pixels));
    WriteFile(file, {AsBytes(packed)});
    WriteFile(note, {made});
    written++;
  }

  // Copies the picture to its place on the page, and repeats its edge in the gutter around it.
  void Stamp(Pixels& page, const Placed& placed, int gutter) const {
    const Pixels from = cache.Read(placed.picture->key);
    const int right = gutter ? (from.width + gutter - 1) / gutter * gutter + gutter : from.width;
    const int top = gutter ? (from.height + gutter - 1) / gutter * gutter + gutter : from.height;
    for (int y = -gutter; y < top; y++)
      for (int x = -gutter; x < right; x++)
        std::memcpy(page.At(placed.x + x, placed.y + y),
                    from.At(std::clamp(x, 0, from.width - 1), std::clamp(y, 0, from.height - 1)), 4);
  }

  // The smallest size comes first.
  static Bytes WithSmallerSizes(const Pixels& page) {
    Bytes all = page.data, last = page.data;
    int width = page.width, height = page.height;
    for (int size = 1; size < MipCount(page.width, page.height); size++) {
      last = Halve(last.data(), width, height);
      width = std::max(1, width / 2);
      height = std::max(1, height / 2);
      all.insert(all.begin(), last.begin(), last.end());
    }
    return all;
  }

  static std::vector<char> PackPixels(const Bytes& pixels) {
    std::vector<char> packed(size_t(LZ4_compressBound(int(pixels.size()))));
    const int size = LZ4_compress_HC(reinterpret_cast<const char*>(pixels.data()), packed.data(), int(pixels.size()),
                                     int(packed.size()), LZ4HC_CLEVEL_DEFAULT);
    packed.resize(size_t(size));
    return packed;
  }

  // ---- The index

  // Everything but the name, which is the place of a text in the index.
  static AtlasSprite ToSprite(const Placed& placed, size_t page) {
    const Picture& picture = *placed.picture;
    const PictureSize& size = picture.size;
    AtlasSprite sprite{};
    sprite.page = uint16_t(page);
    sprite.x = uint16_t(placed.x);
    sprite.y = uint16_t(placed.y);
    sprite.width = uint16_t(size.width);
    sprite.height = uint16_t(size.height);
    sprite.fullWidth = uint16_t(size.fullWidth);
    sprite.fullHeight = uint16_t(size.fullHeight);
    sprite.left = int16_t(size.left);
    sprite.bottom = int16_t(size.bottom);
    for (int i = 0; i < 4; i++) sprite.border[i] = picture.border[i] * picture.scale;
    std::ranges::copy(picture.pivot, sprite.pivot);
    sprite.pixelsPerUnit = picture.pixelsPerUnit * picture.scale;
    return sprite;
  }

  void WriteIndex() {
    std::string texts;
    auto addText = [&](const std::string& text) {
      const uint32_t place = uint32_t(texts.size());
      texts.append(text).push_back('\0');
      return place;
    };
    std::vector<AtlasPage> pageList;
    std::map<const Picture*, AtlasSprite> sprites;
    for (const Page& page : pages) {
      for (const Placed& placed : page.pictures) sprites[placed.picture] = ToSprite(placed, pageList.size());
      pageList.push_back({addText(page.file), uint16_t(page.width), uint16_t(page.height), uint32_t(page.signature), page.own});
    }
    std::vector<AtlasSprite> spriteList;  // in the order of their names
    for (const Picture& picture : pictures) {
      spriteList.push_back(sprites[&picture]);
      spriteList.back().name = addText(picture.name);
    }

    AtlasHeader header;
    header.pageCount = uint32_t(pageList.size());
    header.spriteCount = uint32_t(spriteList.size());
    header.textBytes = uint32_t(texts.size());
    std::string index(reinterpret_cast<const char*>(&header), sizeof header);
    index.append(AsBytes(pageList)).append(AsBytes(spriteList)).append(texts);
    if (ReadFile(output / "index") != index) WriteFile(output / "index", {index});
  }

  // Deletes pages that are no longer used.
  void DropOld() {
    std::set<fs::path> used = {output / "index"};
    for (const Page& page : pages) used.insert({output / page.file, notes / (page.file + ".page")});
    for (const fs::path& folder : {output, notes})
      for (const fs::directory_entry& entry : fs::directory_iterator(folder))
        if (entry.is_regular_file() && !used.contains(entry.path())) fs::remove(entry.path());
    cache.DropOld();
  }

  const fs::path art, output;
  const fs::path notes;  // a file for each page, with the signature that it was written with
  const DrawnCache cache;
  std::vector<Picture> pictures;
  std::vector<Page> pages;
  std::atomic<int> drawn = 0, written = 0, broken = 0;
};

// False if the arguments can't be understood.
bool Run(const std::vector<std::string>& arguments) {
  if (arguments.size() == 5 && arguments[0] == "--downloads") {
    CompileDownloads(arguments[1], arguments[2], arguments[3], arguments[4]);
    return true;
  }
  if (arguments.size() != 3 && arguments.size() != 4) return false;
  const fs::path art = arguments[0], output = arguments[1], cache = arguments[2];
  const fs::path drawn = arguments.size() == 4 ? fs::path(arguments[3]) : cache / "drawn";
  CompileFonts(output / "Fonts", cache / "fonts");
  Compiler(art, output / "Atlas", cache / "pages", drawn).Run();
  return true;
}
}  // namespace

int main(int count, char** arguments) {
  try {
    const bool isUnderstood = Run(std::vector<std::string>(arguments + 1, arguments + count));
    if (isUnderstood) return 0;
    std::fprintf(stderr, "usage: atlas ART_FOLDER OUTPUT_FOLDER CACHE_FOLDER [DRAWN_FOLDER]\n");
    return 2;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "atlas: %s\n", error.what());
    return 1;
  }
}
