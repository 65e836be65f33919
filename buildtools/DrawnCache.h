// DrawnCache.h: keeps drawn pictures in files, so that only changed ones are drawn again. Several checkouts may share the
// folder.
#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>

#include "Picture.h"

class DrawnCache {
 public:
  explicit DrawnCache(const std::filesystem::path& folder);

  // All functions may be called from several threads at once. `key` is Picture::key.
  std::optional<PictureSize> Find(uint64_t key) const;  // None if the cache doesn't have the picture.
  void Keep(uint64_t key, const DrawnPicture& drawn) const;
  Pixels Read(uint64_t key) const;

  // Deletes what nobody has asked for in a month.
  void DropOld() const;

 private:
  std::filesystem::path FileOf(uint64_t key) const;
  const std::filesystem::path folder;
};
