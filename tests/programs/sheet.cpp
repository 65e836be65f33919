// sheet: draws menus on one picture, each at the shapes of a phone, a long phone with a camera in its screen, a tablet, and a wide
// window.
//
//   sheet [--out sheet.png] [--language de] [NAME…]        all menus of assets/UI, or those whose names begin with NAME, as in
//                                                          sheet UI/Popup
//
// Each menu is opened with the parameters that its layout gives as an example: sample="Sure?;5". If one picture is too small for
// all menus, the others are on sheet-2.png and so on. The program also prints which texts are hard to read, and which backgrounds
// end before an edge of the screen.
#include "support/Sheet.h"

#include <iostream>

#include "engine/data/Resources.h"
#include "engine/data/Terms.h"
#include "engine/layouts/Layouts.h"
#include "engine/layouts/Scenes.h"
#include "engine/pictures/Sprite.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/SafeArea.h"
#include "framework/menus/BaseUIMenu.h"
#include "framework/screen/ScreenShape.h"
#include "framework/screen/UpdateCanvasSafeSize.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"
#include "support/TextFaults.h"

namespace {
constexpr struct Shape {
  Int2 size;
  int hole;  // How far the camera reaches down into the screen, in pixels.
} SHAPES[] = {{{360, 640}, 0}, {{360, 880}, 32}, {{480, 640}, 0}, {{1120, 480}, 0}};  // 9:16, 9:22, 3:4, 21:9
constexpr Color BARE = Color::Hex(0x3a5a78);                       // Shows where a menu has drawn nothing.
constexpr size_t IN_ROW = 8, ON_PAGE = 32;
const Vec2 AWAY = {100000, 0};  // Far from everything that the game draws.

void Open(Object* object) {
  auto* menu = object->Get<BaseUIMenu>();
  if (!menu) return;
  std::vector<MenuParam> parameters;
  for (const std::string& text : menu->sample) parameters.push_back(MenuParam::Written(text));
  Guarded(object->name.c_str(), [&] { menu->Init(parameters.empty() ? MenuParams() : MenuParams(parameters)); });
}

// Names the edges of the screen that a background doesn't reach. A menu has a background if it fills the screen from one edge
// to the opposite one. Then the other two edges must be filled, too.
std::vector<std::string> EdgeFaults(const Texture& drawn) {
  std::vector<uint8_t> pixels = drawn.Read();
  if (pixels.empty()) return {};
  int width = drawn.Width(), height = drawn.Height();
  auto isBare = [&](int x, int y) {
    const uint8_t* pixel = &pixels[size_t(y * width + x) * 4];
    return Color::Hex(uint32_t(pixel[0] << 16 | pixel[1] << 8 | pixel[2])) == BARE;
  };
  auto isRowFull = [&](int y) {
    for (int x = 0; x < width; x++)
      if (isBare(x, y)) return false;
    return true;
  };
  auto isColumnFull = [&](int x) {
    for (int y = 0; y < height; y++)
      if (isBare(x, y)) return false;
    return true;
  };
  std::vector<std::string> faults;
  if (isRowFull(height / 4) && isRowFull(height / 2) && isRowFull(height * 3 / 4)) {
    if (!isRowFull(height - 1)) faults.push_back("its background ends below the upper edge");
    if (!isRowFull(0)) faults.push_back("its background ends above the lower edge");
  }
  if (isColumnFull(width / 4) && isColumnFull(width / 2) && isColumnFull(width * 3 / 4) &&
      !(isColumnFull(0) && isColumnFull(width - 1)))
    faults.push_back("its background ends beside the edges");
  return faults;
}

void ShowHole(Object* canvas, int pixels) {
  auto* hole = Object::CreateRect("Hole", canvas)->Add<Image>();
  hole->sprite = Resources::Load<Sprite>("Common/Circle");
  hole->color = Color::Hex(0x000000);
  float size = float(pixels) / canvas->Get<Canvas>()->ScaleFactor();
  hole->object->SetAnchors({0.5f, 1}, {0.5f, 1});
  hole->object->SetSize(Vec2(size, size) * 0.6f);
  hole->object->SetAnchoredPosition({0, -size / 2});
  auto* above = hole->object->Add<Canvas>();
  above->overrideSorting = true;
  above->sortingOrder = 30000;
}

Res<Texture> Draw(const Object* layout, const Shape& shape) {
  Int2 size = shape.size;
  SafeArea::insets = {0, 0, 0, float(shape.hole) / float(size.y) * SharedHelper::GetGameResolution().y};
  Camera* camera = Object::Create("Camera")->Add<Camera>();
  camera->object->SetPosition(AWAY);
  camera->targetTexture = Texture::Target(size.x, size.y);
  camera->backgroundColor = BARE;
  Object* canvas = Object::Create("Canvas");
  canvas->SetActive(false);
  canvas->Add<Canvas>()->camera = camera;
  // Scales as the canvas of the game does, so that what fits a phone fits tablets, too.
  canvas->Add<CanvasScaler>()->match = size.y * 9 < size.x * 16 ? 1 : 0;
  canvas->SetActive(true);
  // Screens leave room for the camera themselves. Popups, and parts of screens, need a layer that ends below the camera.
  Object* layer = Object::CreateRect("Layer", canvas);
  layer->SetAnchors({0, 0}, {1, 1});
  layer->SetOffsets({}, {});
  auto* kind = layout->Get<BaseUIMenu>();
  if (!kind || kind->UILayer == eUILayer::Popup) layer->Add<UpdateCanvasSafeSize>();
  Ref<Object> menu = Instantiate(layout, layer);  // Null once the menu has removed itself, as some do.
  menu->SetActive(true);
  Open(menu);
  Bed::Run(1);  // Until all parts that move in have arrived.
  Camera::DrawAll();
  std::vector<std::string> faults = kind ? EdgeFaults(*camera->targetTexture) : std::vector<std::string>();
  if (menu) std::ranges::move(TextFaults(menu), std::back_inserter(faults));
  for (const std::string& fault : faults) std::cout << layout->name << " " << size.x << "x" << size.y << ": " << fault << std::endl;
  if (shape.hole) {
    ShowHole(canvas, shape.hole);
    Camera::DrawAll();
  }
  Res<Texture> drawn = camera->targetTexture;
  DestroyNow(canvas);
  DestroyNow(camera->object);
  return drawn;
}
}  // namespace

int main(int count, char** arguments) {
  std::string out = "sheet.png", language = "en";
  std::vector<std::string> wanted, names;
  for (int i = 1; i < count; i++) {
    if (std::string(arguments[i]) == "--out" && i + 1 < count) out = arguments[++i];
    else if (std::string(arguments[i]) == "--language" && i + 1 < count) language = arguments[++i];
    else wanted.push_back(arguments[i]);
  }
  if (wanted.empty()) wanted = {"UI/"};
  for (const std::string& start : wanted)
    for (const std::string& name : Resources::Names(start, ".xml"))
      if (!name.starts_with("UI/Parts/") || start.starts_with("UI/Parts")) names.push_back(name);
  if (names.empty()) {
    std::cerr << "there are no such menus" << std::endl;
    return 1;
  }
  try {
    Bed::Start({.scene = Scenes::FIRST});
    AutoPlayer::WaitForStart();
    Terms::SetLanguage(language);
    std::vector<SheetPicture> pictures;
    for (const std::string& name : names)
      if (const Object* layout = Layouts::Load(name))
        for (const Shape& shape : SHAPES)
          pictures.push_back({&shape == SHAPES ? name : "", Draw(layout, shape), {float(shape.size.x), float(shape.size.y)}});
    for (size_t first = 0; first < pictures.size(); first += ON_PAGE) {
      std::string file = out;
      if (first) file.insert(std::min(file.rfind('.'), file.size()), "-" + std::to_string(first / ON_PAGE + 1));
      DrawSheet({pictures.begin() + long(first), pictures.begin() + long(std::min(first + ON_PAGE, pictures.size()))}, IN_ROW,
                file);
      std::cout << file << std::endl;
    }
  } catch (const std::exception& error) {
    std::cerr << error.what() << std::endl;
    return 1;
  }
}
