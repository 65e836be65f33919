#include "engine/ui/FetchPictures.h"

#include "engine/render/Pages.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"

void FetchPictures(const Object* menu) {
  for (const Object* part : menu->Children())
    for (const Image* image : part->GetAllInChildren<Image>())
      if (image->sprite) Pages::Fetch(image->sprite->texture);
}
