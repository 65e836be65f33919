#include "framework/menus/MenuAreas.h"

#include "engine/ui/Canvas.h"
#include "framework/screen/UpdateCanvasSafeSize.h"

static Object* MakeWhole(const std::string& name, Object* parent) {
  Object* area = Object::CreateRect(name, parent);
  area->SetAnchors({0, 0}, {1, 1});
  area->SetOffsets({}, {});
  return area;
}

void MenuAreas::MakeOn(Object* canvasObject) {
  canvas = canvasObject->Get<Canvas>();
  menus = MakeWhole("UI", canvasObject);
  banner = MakeWhole("Ads", canvasObject);
  for (const EnumInfo::Member& layer : NamesOf(eUILayer()).members) MakeWhole(layer.name, menus);
  ForLayer(eUILayer::Popup)->Add<UpdateCanvasSafeSize>();
}
