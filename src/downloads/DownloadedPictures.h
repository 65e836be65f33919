// DownloadedPictures.h: the pictures that this device has downloaded. They lie on the pages of atlases. A page is a file on
// the device, and comes into memory when one of its pictures is needed. The key of a picture is "atlas/name".
#pragma once
#include "downloads/DLCAtlasInfo.h"
#include "downloads/PageFolder.h"
#include "engine/core/Map.h"
#include "engine/pictures/Sprite.h"

class DownloadedPictures {
 public:
  // Looks which pages earlier runs have left on the device.
  void FindFiles() { folder.FindFiles(); }

  // ---- Atlases
  // Are all pages of the atlas on the device? This reads none of them.
  bool HasAtlas(const DLCAtlasInfo& atlas) const;
  // Takes all pages that are on the device into memory. Returns false if some must be downloaded.
  [[nodiscard]] bool LoadAtlas(const DLCAtlasInfo& atlas);
  // The same for one page.
  [[nodiscard]] bool LoadAtlasTextureFromSave(const DLCAtlasInfo& atlas, size_t page);
  // Takes a page that was just downloaded into memory, and keeps its file for the next run.
  void KeepPage(const DLCAtlasInfo& atlas, size_t page, const std::string& blocks);
  bool IsInMemory(const DLCTextureInfo& page) const { return atlasTextures.Contains(page.md5); }
  bool IsAnyPageInMemory(const std::string& atlasName) const;

  // ---- Pictures in memory
  void Add(const std::string& key, const Res<Sprite>& picture) { sprites.Set(key, picture); }
  Res<Sprite> Find(const std::string& key) const { return sprites.Get(key); }

 private:
  struct AtlasTextureInfo {
    Res<Texture> texture2D;
    std::string atlasName;
  };
  void AddPage(const DLCAtlasInfo& atlas, size_t page, const Res<Texture>& texture);
  void CutPictures(const DLCAtlasInfo& atlas, size_t page, const Res<Texture>& texture);

  PageFolder folder;
  Map<std::string, AtlasTextureInfo> atlasTextures;  // the pages in memory, by md5
  Map<std::string, Res<Sprite>> sprites;
};
