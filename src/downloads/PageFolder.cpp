// PageFolder.cpp: reads and writes the files of pages. They consist of ASTC blocks, which the graphics driver takes as they
// are.
#include "downloads/PageFolder.h"

#include "engine/core/Log.h"
#include "engine/data/Encoding.h"
#include "engine/files/Files.h"
#include "engine/pictures/Pages.h"

FIELDS_OF(DLCTextureInfo, md5, size)
FIELDS_OF(DLCAtlasInfo, name, fileSize, textures)

static std::string SaveFolder() { return Files::DataFolder() + "DLC/"; }

size_t DLCTextureInfo::FileSize() const {
  constexpr int BLOCK_PIXELS = 8, BLOCK_BYTES = 16;  // Each block holds 8 by 8 pixels.
  const int columns = (size.x + BLOCK_PIXELS - 1) / BLOCK_PIXELS, rows = (size.y + BLOCK_PIXELS - 1) / BLOCK_PIXELS;
  return size_t(columns) * size_t(rows) * BLOCK_BYTES;
}

// "4f0c…-1844….byte": the page's md5, and the checksum of the bytes that were downloaded. Games from before 2 January 2027 left
// the checksum out.
static std::string NameOf(const DLCTextureInfo& page, const std::string& blocks) {
  return page.md5 + "-" + std::to_string(Encoding::Sum(blocks)) + ".byte";
}

void PageFolder::FindFiles() {
  Files::MakeFolder(SaveFolder());
  for (const std::string& file : Files::List(SaveFolder(), true))
    fileAvailableList.Set(file.substr(0, file.find_first_of("-.")), SaveFolder() + file);
}

// A failing disk may have cut the file off, or changed its bytes.
static bool IsSound(const DLCTextureInfo& page, const std::string& path) {
  const std::optional<std::string> blocks = Files::Read(path);
  const bool hasChecksum = path.find('-', SaveFolder().size()) != std::string::npos;
  return blocks && blocks->size() == page.FileSize() && (!hasChecksum || path == SaveFolder() + NameOf(page, *blocks));
}

Res<Texture> PageFolder::Read(const DLCTextureInfo& page) {
  if (!Has(page)) return nullptr;
  const std::string path = fileAvailableList.At(page.md5);
  if (!IsSound(page, path)) {
    Log::Warning("Load texture from save failed: " + path);
    fileAvailableList.Remove(page.md5);
    Files::Delete(path);
    return nullptr;
  }
  return Pages::FromFile(path, page.size.x, page.size.y);
}

Res<Texture> PageFolder::Keep(const DLCTextureInfo& page, const std::string& blocks) {
  const std::string path = SaveFolder() + NameOf(page, blocks);
  Res<Texture> texture = Pages::FromBlocks(path, blocks, page.size.x, page.size.y);
  Files::WriteLater(path, blocks, [texture](bool isWritten) {
    if (isWritten) Pages::OnWritten(texture);
  });
  return texture;
}
