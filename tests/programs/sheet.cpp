// sheet: draws menus on one picture, each at the shapes of a phone, a long phone and a tablet.
//
//   sheet [--out sheet.png] [--language de] [NAME…]        all of assets/UI, or those whose names begin so: sheet UI/Popup
//
// Menus are opened with the parameters that their layouts give as an example: sample="Sure?;5". Many menus go on further
// pictures: sheet-2.png … It also tells which texts are hard to read.
#include "support/Sheet.h"

#include <iostream>

#include "engine/data/Layouts.h"
#include "engine/data/Resources.h"
#include "engine/data/Scenes.h"
#include "engine/data/Terms.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "framework/ui/BaseUIMenu.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"
#include "support/TextFaults.h"

namespace {
constexpr Int2 SHAPES[] = {{360, 640}, {295, 640}, {480, 640}};  // 9:16, 9:19.5, 3:4
constexpr size_t IN_ROW = 9, ON_PAGE = 36;
const Vec2 AWAY = {100000, 0};  // from everything that the game draws

void Open(Object* object) {
  auto* menu = object->Get<BaseUIMenu>();
  if (!menu) return;
  std::vector<MenuParam> parameters;
  for (const std::string& text : menu->sample) parameters.push_back(MenuParam::Written(text));
  Guarded(object->name.c_str(), [&] { menu->Init(parameters.empty() ? MenuParams() : MenuParams(parameters)); });
}

Res<Texture> Draw(const Object* layout, Int2 size) {
  Camera* camera = Object::Create("Camera")->Add<Camera>();
  camera->object->SetPosition(AWAY);
  camera->targetTexture = Texture::Target(size.x, size.y);
  camera->backgroundColor = Color::Hex(0x3a5a78);
  Object* canvas = Object::Create("Canvas");
  canvas->SetActive(false);
  canvas->Add<Canvas>()->camera = camera;
  // As in the game: what fits a phone fits tablets too.
  canvas->Add<CanvasScaler>()->match = size.y * 9 < size.x * 16 ? 1 : 0;
  canvas->SetActive(true);
  Ref<Object> menu = Instantiate(layout, canvas);  // some parts go by themselves
  menu->SetActive(true);
  Open(menu);
  Bed::Run(1);  // what moves in has arrived
  Camera::DrawAll();
  for (const std::string& fault : menu ? TextFaults(menu) : std::vector<std::string>())
    std::cout << layout->name << " " << size.x << "x" << size.y << ": " << fault << std::endl;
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
        for (Int2 shape : SHAPES)
          pictures.push_back({shape == SHAPES[0] ? name : "", Draw(layout, shape), {float(shape.x), float(shape.y)}});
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
