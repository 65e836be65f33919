// downloads.cpp: makes the pictures that the game downloads from the server. Each folder of server/art becomes an atlas. Its
// pages go to the server's files, compressed in the ASTC format. A description of what lies where goes to the game's assets:
//
//   files/config_data/GameData/DLC/Atlas/Xmas2023/4f0c….byte    a page, named by what is drawn on it
//   assets/DLC/Xmas2023.json                                   {"Items": [{"key": "Xmas2023/Garland", "page": 0, "rect": …}]}
//   assets/DLC/Atlases.json                                    all atlases with their pages and sizes
//
// Frames "Red_00", "Red_01" … share the key "Ball1/Red" and differ by textureName. Pictures of the folders
// CrossPromotion and CollectionTextures are given out as PNG files, one by one.
#include <astcenc.h>
#include <cairo.h>

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <memory>

#include "Drawing.h"
#include "Files.h"
#include "Pack.h"

namespace {
constexpr int LARGEST = 2040, GUTTER = 4;
constexpr uint64_t VERSION = 1;  // Increase this when the same drawings give other pages.

std::string Hex(uint64_t hash) {
  char text[17];
  std::snprintf(text, sizeof text, "%016llx", static_cast<unsigned long long>(hash));
  return text;
}

std::vector<fs::path> Drawings(const fs::path& folder) {
  std::vector<fs::path> files;
  for (const auto& entry : fs::directory_iterator(folder))
    if (entry.path().extension() == ".svg") files.push_back(entry.path());
  std::sort(files.begin(), files.end());
  return files;
}

Pixels DrawFile(const fs::path& drawing, float scale, int most) try {
  return Draw(ReadFile(drawing), scale, most);
} catch (const std::exception& error) {
  throw std::runtime_error(drawing.string() + ": " + error.what());
}

// Compresses a page. In the result, colors are not multiplied by alpha, and the upper row comes first.
std::string Compress(const Pixels& page) {
  std::vector<uint8_t> straight(page.data.size());
  for (int y = 0; y < page.height; y++)
    for (int x = 0; x < page.width; x++) {
      const uint8_t* from = page.At(x, page.height - 1 - y);
      uint8_t* to = &straight[(size_t(y) * page.width + x) * 4];
      for (int i = 0; i < 3; i++) to[i] = from[3] ? uint8_t(std::min(255, (from[i] * 255 + from[3] / 2) / from[3])) : 0;
      to[3] = from[3];
    }
  astcenc_config config{};
  astcenc_context* made = nullptr;
  if (astcenc_config_init(ASTCENC_PRF_LDR, 8, 8, 1, ASTCENC_PRE_MEDIUM, ASTCENC_FLG_USE_ALPHA_WEIGHT, &config) ||
      astcenc_context_alloc(&config, 1, &made))
    throw std::runtime_error("can't compress");
  std::unique_ptr<astcenc_context, void (*)(astcenc_context*)> context(made, astcenc_context_free);
  void* slice = straight.data();
  astcenc_image image{unsigned(page.width), unsigned(page.height), 1, ASTCENC_TYPE_U8, &slice};
  astcenc_swizzle swizzle{ASTCENC_SWZ_R, ASTCENC_SWZ_G, ASTCENC_SWZ_B, ASTCENC_SWZ_A};
  std::string blocks(size_t((page.width + 7) / 8) * size_t((page.height + 7) / 8) * 16, 0);
  if (astcenc_compress_image(context.get(), &image, &swizzle, reinterpret_cast<uint8_t*>(blocks.data()), blocks.size(), 0))
    throw std::runtime_error("can't compress");
  return blocks;
}

// "Red_07" is a frame of "Red".
std::string KeyOf(const std::string& name) {
  size_t mark = name.size() < 4 ? 0 : name.size() - 3;
  bool frame = mark && name[mark] == '_' && isdigit(uint8_t(name[mark + 1])) && isdigit(uint8_t(name[mark + 2]));
  return frame ? name.substr(0, mark) : name;
}

// Writes the pages and the description of an atlas, and returns its line for the list of all atlases. Pages are named by a hash
// of their drawings, not of their bytes: each computer compresses them a little differently, but a game must find them on the
// server of any.
std::string CompileAtlas(const fs::path& folder, const fs::path& output, const fs::path& files, uint64_t drawn) {
  std::string atlas = folder.filename();
  std::vector<fs::path> drawings = Drawings(folder);
  std::vector<Pixels> pictures(drawings.size());
  OnAllCores(drawings.size(), [&](size_t i) { pictures[i] = DrawFile(drawings[i], 1, LARGEST - 2 * GUTTER); });
  std::vector<PackItem> items;
  for (const Pixels& each : pictures) items.push_back({each.width + 2 * GUTTER, each.height + 2 * GUTTER});
  std::vector<Pixels> pages;
  for (PageSize size : Pack(items, LARGEST)) pages.emplace_back(size.width, size.height);

  std::string sprites;
  for (size_t i = 0; i < items.size(); i++) {
    const PackItem& place = items[i];
    const Pixels& picture = pictures[i];
    Pixels& page = pages[size_t(place.page)];
    for (int y = 0; y < picture.height; y++)
      std::memcpy(page.At(place.x + GUTTER, place.y + GUTTER + y), picture.At(0, y), size_t(picture.width) * 4);
    std::string name = drawings[i].stem();
    char line[400];
    std::snprintf(
        line, sizeof line,
        R"(%s{"key": "%s/%s", "textureName": "%s", "page": %d, "rect": {"x": %d, "y": %d, "width": %d, "height": %d}, "pivot": {"x": 0.5, "y": 0.5}, "border": {"x": 0, "y": 0, "z": 0, "w": 0}})",
        i ? ",\n  " : "", atlas.c_str(), KeyOf(name).c_str(), name.c_str(), place.page, place.x + GUTTER, place.y + GUTTER,
        picture.width, picture.height);
    sprites += line;
  }
  WriteFile(output / (atlas + ".json"), {"{\"Items\": [\n  ", sprites, "\n]}\n"});

  fs::path served = files / "config_data/GameData/DLC/Atlas" / atlas;
  fs::create_directories(served);  // Older pages stay: players may still have an older game.
  std::vector<std::string> blocks(pages.size());
  OnAllCores(pages.size(), [&](size_t i) { blocks[i] = Compress(pages[i]); });
  std::string list;
  size_t bytes = 0;
  for (size_t i = 0; i < pages.size(); i++) {
    std::string name = Hex(HashValue(uint64_t(i), drawn));
    WriteFile(served / (name + ".byte"), {blocks[i]});
    bytes += blocks[i].size();
    list += (i ? ", " : "") + ("{\"md5\": \"" + name) + "\", \"size\": {\"x\": " + std::to_string(pages[i].width) +
            ", \"y\": " + std::to_string(pages[i].height) + "}}";
  }
  return "{\"name\": \"" + atlas + "\", \"fileSize\": " + std::to_string(bytes) + ", \"textures\": [" + list + "]}";
}

void WritePng(const fs::path& drawing, const fs::path& file, float scale) {
  Pixels picture = DrawFile(drawing, scale, LARGEST);
  std::vector<uint32_t> rows(size_t(picture.width) * picture.height);
  for (int y = 0; y < picture.height; y++)
    for (int x = 0; x < picture.width; x++) {
      const uint8_t* from = picture.At(x, picture.height - 1 - y);
      rows[size_t(y) * picture.width + x] = uint32_t(from[3]) << 24 | uint32_t(from[0]) << 16 | uint32_t(from[1]) << 8 | from[2];
    }
  cairo_surface_t* surface = cairo_image_surface_create_for_data(reinterpret_cast<uint8_t*>(rows.data()), CAIRO_FORMAT_ARGB32,
                                                                 picture.width, picture.height, picture.width * 4);
  cairo_status_t written = cairo_surface_write_to_png(surface, file.c_str());
  cairo_surface_destroy(surface);
  if (written) throw std::runtime_error("can't write " + file.string());
}
}  // namespace

void CompileDownloads(const fs::path& art, const fs::path& output, const fs::path& cache, const fs::path& files) {
  fs::create_directories(output);
  fs::create_directories(cache);
  std::vector<fs::path> folders;
  for (const auto& entry : fs::directory_iterator(art))
    if (entry.is_directory() && !Drawings(entry.path()).empty()) folders.push_back(entry.path());
  std::sort(folders.begin(), folders.end());
  std::string list;
  for (const fs::path& folder : folders) {
    uint64_t drawn = HashValue(VERSION, Hash(folder.filename().string()));
    for (const fs::path& drawing : Drawings(folder)) drawn = Hash(ReadFile(drawing), Hash(drawing.filename().string(), drawn));
    fs::path note = cache / (folder.filename().string() + ".made");
    std::string made = ReadFile(note), mark = Hex(Hash(output.string(), drawn)) + "\n";
    bool cards = folder.filename() == "CollectionTextures", single = cards || folder.filename() == "CrossPromotion";
    if (!made.starts_with(mark)) {
      if (single) {
        fs::path served = files / "config_data/GameData" / folder.filename();
        fs::create_directories(served);
        for (const fs::path& drawing : Drawings(folder))
          WritePng(drawing, served / drawing.stem().concat(".png"), cards ? 1.25f : 1);
        made = mark;
      } else {
        made = mark + CompileAtlas(folder, output, files, drawn);
      }
      WriteFile(note, {made});
      std::printf("art: %s to download\n", folder.filename().c_str());
    }
    if (!single) list += (list.empty() ? "" : ",\n  ") + made.substr(mark.size());
  }
  std::string all = "{\"Items\": [\n  " + list + "\n]}\n";
  if (ReadFile(output / "Atlases.json") != all) WriteFile(output / "Atlases.json", {all});
}
