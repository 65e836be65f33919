#include "engine/ui/FetchPictures.h"

#include "engine/render/Pages.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

// On a part that is switched off, as the areas beside the home are?
static bool IsHidden(const Graphic* graphic, const Object* menu) {
  const Canvas* canvas = Canvas::Of(graphic->object);
  return canvas && !canvas->Enabled() && canvas->object != menu;
}

void FetchPictures(const Object* menu) {
  for (const Object* part : menu->Children())
    for (Graphic* graphic : part->GetAllInChildren<Graphic>()) {
      auto* image = ComponentAs<Image>(graphic);
      auto* raw = image ? nullptr : ComponentAs<RawImage>(graphic);
      Res<Texture> texture = image && image->sprite ? image->sprite->texture : raw ? raw->texture : nullptr;
      if (texture && !IsHidden(graphic, menu)) Pages::Fetch(texture);
    }
}
