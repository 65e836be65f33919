// sheet: draws menus on one picture, each at the shapes of a phone, a long phone and a tablet.
//
//   sheet [--out sheet.png] [NAME…]        all of assets/UI, or those whose names begin so: sheet UI/Popup
//
// Many menus go on further pictures: sheet-2.png …
#include <iostream>

#include "engine/data/Files.h"
#include "engine/data/Layouts.h"
#include "engine/data/Resources.h"
#include "engine/data/Scenes.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "support/Bed.h"

namespace {
constexpr Int2 SHAPES[] = {{360, 640}, {295, 640}, {480, 640}};  // 9:16, 9:19.5, 3:4
constexpr int GAP = 20, TITLE = 40, MENU_WIDTH = 360 + 295 + 480 + 4 * GAP, MENU_HEIGHT = 640 + TITLE + GAP;
constexpr int COLUMNS = 3, ROWS = 4;
const Vec2 AWAY = {100000, 0};  // from everything that the game draws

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
  Object* menu = Instantiate(layout, canvas);
  menu->SetActive(true);
  Bed::Run(1);  // what moves in has arrived
  Camera::DrawAll();
  Res<Texture> drawn = camera->targetTexture;
  DestroyNow(canvas);
  DestroyNow(camera->object);
  return drawn;
}

void AddMenu(Object* page, const std::string& name, int place) {
  const Object* layout = Layouts::Load(name);
  if (!layout) return;
  Vec2 corner(float(place % COLUMNS * MENU_WIDTH + GAP), -float(place / COLUMNS * MENU_HEIGHT));
  auto put = [&](Object* object, Vec2 at, Vec2 size) {
    object->SetAnchors({0, 1}, {0, 1});
    object->SetPivot({0, 1});
    object->SetSize(size);
    object->SetAnchoredPosition(at);
  };
  auto* title = Object::CreateRect("Title", page)->Add<Label>();
  title->text = name;
  title->fontSize = 24;
  title->align = eTextAlign::Left;
  title->font = Resources::Load<Font>("Text");
  put(title->object, corner, {float(MENU_WIDTH), float(TITLE)});
  corner.y -= float(TITLE);
  for (Int2 shape : SHAPES) {
    auto* picture = Object::CreateRect("Picture", page)->Add<RawImage>();
    picture->texture = Draw(layout, shape);
    put(picture->object, corner, {float(shape.x), float(shape.y)});
    corner.x += float(shape.x + GAP);
  }
}

void DrawPage(const std::vector<std::string>& names, const std::string& file) {
  int rows = (int(names.size()) + COLUMNS - 1) / COLUMNS, columns = std::min(COLUMNS, int(names.size()));
  Camera* camera = Object::Create("PageCamera")->Add<Camera>();
  camera->object->SetPosition(-AWAY);
  camera->backgroundColor = Color::Hex(0x20242c);
  camera->depth = -1000;
  Object* page = Object::Create("Page");
  page->SetActive(false);
  page->Add<Canvas>()->camera = camera;
  page->Add<CanvasScaler>()->mode = eCanvasScale::ConstantPixelSize;
  page->SetActive(true);
  for (size_t i = 0; i < names.size(); i++) AddMenu(page, names[i], int(i));
  camera->targetTexture = Texture::Target(columns * MENU_WIDTH + GAP, rows * MENU_HEIGHT);
  Bed::Frames(2);
  Camera::DrawAll();
  std::string png = camera->targetTexture->ToPng();
  DestroyNow(page);
  DestroyNow(camera->object);
  if (png.empty() || !Files::Write(file, png)) throw BedError("can't write " + file);
  std::cout << file << std::endl;
}
}  // namespace

int main(int count, char** arguments) {
  std::string out = "sheet.png";
  std::vector<std::string> wanted, names;
  for (int i = 1; i < count; i++) {
    if (std::string(arguments[i]) == "--out" && i + 1 < count) out = arguments[++i];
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
    constexpr size_t ON_PAGE = COLUMNS * ROWS;
    for (size_t first = 0; first < names.size(); first += ON_PAGE) {
      std::vector<std::string> page(names.begin() + long(first), names.begin() + long(std::min(first + ON_PAGE, names.size())));
      std::string file = out;
      if (first) file.insert(file.rfind('.') == std::string::npos ? file.size() : file.rfind('.'), "-" + std::to_string(first / ON_PAGE + 1));
      DrawPage(page, file);
    }
  } catch (const std::exception& error) {
    std::cerr << error.what() << std::endl;
    return 1;
  }
}
