// PageFolder.h: the downloaded pages as files on the device. Each file is named after the page's md5 and the checksum of its bytes.
#pragma once
#include "downloads/DLCAtlasInfo.h"
#include "engine/core/Map.h"
#include "engine/pictures/Texture.h"

class PageFolder {
 public:
  void FindFiles();
  // Was the page's file there when FindFiles looked?
  bool Has(const DLCTextureInfo& page) const { return fileAvailableList.Contains(page.md5); }
  // Gives nothing if the file is missing. A damaged one is deleted, too, so that the page is downloaded again.
  Res<Texture> Read(const DLCTextureInfo& page);
  // Makes a page from the bytes that were downloaded. Its file is written beside the game, for the next run.
  static Res<Texture> Keep(const DLCTextureInfo& page, const std::string& blocks);

 private:
  Map<std::string, std::string> fileAvailableList;  // paths, by md5
};
