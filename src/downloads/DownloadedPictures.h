// DownloadedPictures.h: the pages that are in memory, and the pictures on them. The key of a picture is "atlas/name".
#pragma once
#include "downloads/DLCAtlasInfo.h"
#include "engine/core/Map.h"
#include "engine/render/Sprite.h"

class DownloadedPictures {
 public:
  // Cuts the pictures out of a page of the atlas. Those of a ball design go to BallConfig, where balls look for them.
  void AddPage(const DLCAtlasInfo& atlas, size_t page, const Res<Texture>& texture);
  void Add(const std::string& key, const Res<Sprite>& picture) { sprites.Set(key, picture); }

  bool HasPage(const DLCTextureInfo& page) const { return atlasTextures.Contains(page.md5); }
  bool HasPageOf(const std::string& atlasName) const;
  const Res<Sprite>* Find(const std::string& key) const { return sprites.Find(key); }

 private:
  struct AtlasTextureInfo {
    Res<Texture> texture2D;
    std::string atlasName;
  };
  Map<std::string, AtlasTextureInfo> atlasTextures;  // by md5
  Map<std::string, Res<Sprite>> sprites;
};
