// DLCAtlasInfo.h: an atlas is a group of pictures that are downloaded together. They lie on one or more pages.
#pragma once
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/types/Fields.h"

// A page of an atlas.
struct DLCTextureInfo {
  FIELDS(DLCTextureInfo)
  std::string md5;  // the name of the page's file, which changes with what is drawn on the page
  Int2 size;        // in pixels

  size_t FileSize() const;  // in bytes
};

struct DLCAtlasInfo {
  FIELDS(DLCAtlasInfo)
  std::string name;
  int64_t fileSize = 0;                  // bytes of all pages together
  std::vector<DLCTextureInfo> textures;  // its pages
};
