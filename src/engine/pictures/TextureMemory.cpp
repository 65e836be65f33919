#include "engine/pictures/TextureMemory.h"

#include <malloc.h>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/pictures/Texture.h"
#include "engine/routines/Worker.h"

namespace {
std::vector<const Texture*>& TexturesInDriver() {
  static auto* textures = new std::vector<const Texture*>();  // never deleted: textures may end after everything else
  return *textures;
}

bool isMemoryToReturn = false;  // A texture was taken from the driver since the last look.

void FreeMemory() {
  constexpr int FRAMES_BETWEEN = 120;
  constexpr size_t MOST_BYTES = size_t(192) << 20;
  constexpr double UNUSED_SECONDS = 20;
  if (Engine::FrameCount() % FRAMES_BETWEEN != 0) return;
  TextureMemory::LetGoUnused(MOST_BYTES, UNUSED_SECONDS);
  if (!isMemoryToReturn) return;
  isMemoryToReturn = false;
  Worker::Run([] { malloc_trim(0); });  // else the heap keeps it for later
}
Engine::Step freeMemory(ePhase::Destroy, &FreeMemory);
}  // namespace

void TextureMemory::Add(const Texture* texture) { TexturesInDriver().push_back(texture); }

void TextureMemory::Remove(const Texture* texture) {
  isMemoryToReturn = true;
  std::erase(TexturesInDriver(), texture);
}

void TextureMemory::LetGoUnused(size_t mostBytes, double unusedSeconds) {
  size_t sum = 0;
  for (const Texture* texture : TexturesInDriver()) sum += texture->BytesInDriver();
  if (sum <= mostBytes) return;
  for (const Texture* texture : std::vector(TexturesInDriver())) {  // a copy, since each takes itself off the list
    const bool isInUse = Clock::RealTime() - texture->UsedAt() < unusedSeconds;
    if (isInUse || !texture->CanBeLetGo()) continue;
    sum -= texture->BytesInDriver();
    texture->LetGo();
    if (sum <= mostBytes) return;
  }
}

void TextureMemory::LetGoAll() {
  for (const Texture* texture : std::vector(TexturesInDriver()))
    if (texture->CanBeLetGo()) texture->LetGo();
}
