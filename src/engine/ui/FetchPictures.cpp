/*
 * Walks the widgets below a menu and hands the textures of its pictures to Pages, before they are
 * drawn.
 */
#include "engine/ui/FetchPictures.h"

#include "engine/pictures/Pages.h"
#include "engine/pictures/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

static Res<Texture> TextureOf(Graphic* graphic) {
  if (auto* image = ComponentAs<Image>(graphic)) return image->sprite ? image->sprite->texture : nullptr;
  auto* rawImage = ComponentAs<RawImage>(graphic);
  // Other graphics, such as texts, give null here and are passed over.
  return rawImage ? rawImage->texture : nullptr;
}

// The areas beside the home, for example, are parts whose canvas is switched off.
static bool IsOnHiddenPart(const Graphic* graphic, const Object* menu) {
  const Canvas* canvas = Canvas::Of(graphic->object);
  // The menu's own canvas doesn't count, since the menu may still be switched off while its
  // pictures are fetched.
  return canvas && !canvas->Enabled() && canvas->object != menu;
}

void FetchPictures(const Object* menu) {
  for (const Object* part : menu->Children())
    for (Graphic* graphic : part->GetAllInChildren<Graphic>()) {
      const Res<Texture> texture = TextureOf(graphic);
      if (texture && !IsOnHiddenPart(graphic, menu)) Pages::Fetch(texture);
    }
}
