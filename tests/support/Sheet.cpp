// Sheet.cpp: draws pictures and their titles in rows.
#include "support/Sheet.h"

#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "support/Bed.h"

static constexpr float GAP = 20, TITLE = 60;  // TITLE: the height of two lines.

// Anchors and pivot lie in the upper left corner. `place` counts downwards and the canvas upwards,
// hence the minus: a place of (20, 60) becomes (20, -60).
static void Put(Object* object, Vec2 place, Vec2 size) {
  object->SetAnchors({0, 1}, {0, 1});
  object->SetPivot({0, 1});
  object->SetSize(size);
  object->SetAnchoredPosition({place.x, -place.y});
}

// Places everything first, then makes a texture of the size that came out, draws into it and
// writes it as PNG. `inRow` must be at least 1.
void DrawSheet(const std::vector<SheetPicture>& pictures, size_t inRow, const std::string& file) {
  Camera* camera = Object::Create("SheetCamera")->Add<Camera>();
  camera->object->SetPosition(Vec2(-100000, 0));  // Far from everything that the game draws.
  camera->backgroundColor = Color::Hex(0x20242c);
  camera->depth = -1000;
  Object* page = Object::Create("Sheet");
  // The page sleeps until its canvas has the camera and the scale mode.
  page->SetActive(false);
  page->Add<Canvas>()->camera = camera;
  page->Add<CanvasScaler>()->mode = eCanvasScale::ConstantPixelSize;
  page->SetActive(true);

  Vec2 place(GAP, 0), whole;
  float height = 0;
  for (size_t i = 0; i < pictures.size(); i++) {
    // `height` is the greatest height so far, so no picture reaches into the next row. With
    // pictures 200 high, the second row begins at 0 + 200 + 60 + 20 = 280.
    if (i && i % inRow == 0) place = {GAP, place.y + height + TITLE + GAP};
    const SheetPicture& picture = pictures[i];
    auto* title = Object::CreateRect("Title", page)->Add<Label>();
    title->text = picture.title;
    title->fontSize = 24;
    title->minFontSize = 14;
    title->align = eTextAlign::Left;
    title->place = eTextPlace::Bottom;
    title->rich = false;
    title->font = Resources::Load<Font>("Text");
    Put(title->object, place, {picture.size.x, TITLE});
    auto* shown = Object::CreateRect("Picture", page)->Add<RawImage>();
    shown->texture = picture.texture;
    Put(shown->object, place + Vec2(0, TITLE), picture.size);
    place.x += picture.size.x + GAP;
    height = std::max(height, picture.size.y);
    // `place.x` already includes the gap on the right. One picture of 300 by 200 needs a sheet of
    // 340 by 280.
    whole = {std::max(whole.x, place.x), place.y + TITLE + height + GAP};
  }
  camera->targetTexture = Texture::Target(int(whole.x), int(whole.y));
  Bed::Frames(2);
  Camera::DrawAll();
  std::string png = camera->targetTexture->ToPng();
  DestroyNow(page);
  DestroyNow(camera->object);
  // Throws only after page and camera are gone, so a failed write leaves neither of them in the
  // game.
  if (png.empty() || !Files::Write(file, png)) throw BedError("can't write " + file);
}
