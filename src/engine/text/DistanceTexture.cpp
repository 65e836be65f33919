/*
 * Brings distances to the driver from one of two sources: an array in memory that SetPart can
 * change, or a file that is mapped only while SendToDriver runs.
 */
#include "engine/text/DistanceTexture.h"

#include "engine/core/Log.h"
#include "engine/pictures/DriverTexture.h"
#include "engine/pictures/PageMemory.h"

DistanceTexture::DistanceTexture(int width, int height) : Texture(width, height), distances(size_t(width) * size_t(height)) {}

DistanceTexture::DistanceTexture(const std::string& file, int width, int height) : Texture(width, height), file(file) {
  name = file;
}

uint32_t DistanceTexture::SendToDriver() const {
  const uint32_t texture = DriverTexture::NewDistances(Width(), Height());
  if (file.empty()) {
    DriverTexture::SetDistances(0, 0, Width(), Height(), distances.data());
    return texture;
  }
  const MappedFile mapped(file);
  // A file that is too short is not sent, as the driver would read past its end; the texture is
  // still returned.
  const bool isWhole = mapped.Size() >= size_t(Width()) * size_t(Height());
  if (isWhole) DriverTexture::SetDistances(0, 0, Width(), Height(), mapped.Data());
  else Log::Error("A picture page is missing or cut off: " + file);
  return texture;
}

void DistanceTexture::SetPart(Int2 place, Int2 size, const uint8_t* part) {
  for (int y = 0; y < size.y; y++) {
    const size_t to = size_t(place.y + y) * size_t(Width()) + size_t(place.x);
    std::copy_n(part + size_t(y) * size_t(size.x), size_t(size.x), &distances.at(to));
  }
  // Until the first upload the array is enough, because SendToDriver later sends all of it.
  if (!IsInDriver()) return;
  DriverTexture::Use(Use());
  DriverTexture::SetDistances(place.x, place.y, size.x, size.y, part);
  RenewStamp();
}
