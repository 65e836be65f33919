// CanvasManager.cpp: makes menus from their layouts, opens and closes them.
#include "framework/menus/CanvasManager.h"

#include "engine/core/Clock.h"
#include "engine/input/Pointer.h"
#include "engine/layouts/Layouts.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FetchPictures.h"
#include "engine/ui/Graphic.h"
#include "framework/menus/MenuAreas.h"
#include "framework/menus/MenuStore.h"
#include "framework/menus/OnlyTopPopup.h"
#include "framework/menus/OpenMenus.h"
#include "framework/menus/SystemDialog.h"
#include "framework/menus/SystemLoadingPopup.h"

FIELDS_OF(CanvasManager, Optional(BGPopupTemplate))

namespace {
// Put straight before an identifier, so it must end with its slash: "UI/" and "Popup/ShopPopup"
// give "UI/Popup/ShopPopup". OnLayoutChanged cuts it off again.
std::string DefaultDataPath = "UI/";

MenuStore UICached;  // closed menus
OpenMenus OpenedUIStack;

MenuAreas areas;

// Throws if there is none.
BaseUIMenu* TemplateOf(const std::string& identifier) {
  Object* layout = Layouts::Load(DefaultDataPath + identifier);
  auto* menu = layout ? layout->Get<BaseUIMenu>() : nullptr;
  if (!menu) throw std::runtime_error("there is no menu \"" + DefaultDataPath + identifier + "\"");
  return menu;
}

BaseUIMenu* Make(const std::string& identifier) {
  BaseUIMenu* original = TemplateOf(identifier);
  BaseUIMenu* menu = Instantiate(original, areas.ForLayer(original->UILayer));
  menu->UIIdentifier = identifier;
  return menu;
}
}  // namespace

// ---- Set-up

void CanvasManager::Awake() {
  // Both stores are globals of this file and outlive the canvas object, so a new canvas must not
  // find the old one's menus in them.
  UICached.Clear();
  OpenedUIStack.Clear();
  // Comes before the background and any Push, since ForLayer looks up children of the area made
  // here.
  areas.MakeOn(object);
  if (BGPopupTemplate) {
    Object* background = Instantiate(BGPopupTemplate.Get(), areas.ForLayer(eUILayer::Popup));
    background->SetActive(false);
    OnlyTopPopup::SetBackground(background);
  }
  Layouts::OnChanged.Add(this, &CanvasManager::OnLayoutChanged);
}

BaseUIMenu* CanvasManager::Init(const std::string& dataPath, const std::string& defaultMenuIdentifier, bool onlyShowTopPopup) {
  DefaultDataPath = dataPath;
  OnlyTopPopup::SwitchOn(onlyShowTopPopup);
  return defaultMenuIdentifier.empty() ? nullptr : Push(defaultMenuIdentifier);
}

// Takes its texts by value: a coroutine that has been suspended can't rely on references to what
// its caller held.
Task<Ref<BaseUIMenu>> CanvasManager::InitAsync(std::string dataPath, std::string defaultMenuIdentifier) {
  DefaultDataPath = dataPath;
  if (defaultMenuIdentifier.empty()) co_return nullptr;
  const MenuParams none;
  Ref<BaseUIMenu> menu = co_await PushAsync(defaultMenuIdentifier, none);
  co_return menu;
}

void CanvasManager::SetRenderCamera(Camera* camera) { UICanvas()->camera = camera; }

// ---- Opening

BaseUIMenu* CanvasManager::Push(const std::string& identifier, const MenuParams& initParams) {
  // The result is ignored: null just means that a closed instance waits already, and PushNoneCache
  // takes that one. An open menu isn't in the store, so pushing it a second time makes a second
  // instance.
  TryCacheUI(identifier);
  return PushNoneCache(identifier, initParams);
}

Task<Ref<BaseUIMenu>> CanvasManager::PushAsync(std::string identifier, MenuParams initParams) {
  co_await TryCacheUIAsync(identifier, false);
  co_return PushNoneCache(identifier, initParams);
}

BaseUIMenu* CanvasManager::TryCacheUI(const std::string& identifier) {
  if (UICached.Find(identifier)) return nullptr;
  BaseUIMenu* menu = Make(identifier);
  UICached.Add(menu);
  return menu;
}

Task<Ref<BaseUIMenu>> CanvasManager::TryCacheUIAsync(std::string identifier, bool deactive) {
  co_await NextFrame();
  BaseUIMenu* menu = TryCacheUI(identifier);
  if (menu && deactive) menu->SetActive(false);
  co_return menu;
}

BaseUIMenu* CanvasManager::PushNoneCache(const std::string& identifier, const MenuParams& initParams) {
  Ref<BaseUIMenu> menu = UICached.Take(identifier);
  if (!menu) throw std::runtime_error("no instance of \"" + identifier + "\" is ready");
  eUILayer layer = menu->UILayer;
  if (layer == eUILayer::Menu && IsPopupShown()) PopAllLayer(eUILayer::Popup);

  menu->SetActive(true);
  if (!isPreparing) FetchPictures(menu->object);
  menu->object->SetAsLast();
  // Has to be asked before Add, after which the top would be the new menu itself.
  BaseUIMenu* below = OpenedUIStack.Top(layer);
  // On the stack before Begin, so that Init can already find the menu as open, or close it. The
  // Ref turns null if Init destroys it.
  OpenedUIStack.Add(menu);
  if (layer == eUILayer::Popup) OnlyTopPopup::OnOpened(below);
  menu->Begin(initParams);
  if (!menu) return nullptr;  // It has found nothing to show, and was destroyed.
  menu->ResetActiveTime();
  EventOnMenuPushed(menu);
  return menu;
}

void CanvasManager::AddUIToCache(BaseUIMenu* menu) {
  if (menu->UIIdentifier.empty()) menu->UIIdentifier = menu->object->name;
  UICached.Add(menu);
  menu->SetActive(false);
}

// ---- Closing

bool CanvasManager::PopSelf(BaseUIMenu* menu, bool destroy) {
  const bool isPopup = menu->UILayer == eUILayer::Popup;
  // Asked while the menu is still on the stack, because BelowTop counts from it. Closing a popup
  // further down leaves the top one alone, so OnlyTopPopup isn't told.
  if (isPopup && OpenedUIStack.Top(eUILayer::Popup) == menu) OnlyTopPopup::OnTopCloses(OpenedUIStack.BelowTop(eUILayer::Popup));
  // A menu that isn't open stops here, so popping twice neither stores it twice nor raises the
  // events again.
  if (!OpenedUIStack.Remove(menu)) return false;
  if (menu->TrackMenu && menu->UILayer == eUILayer::Menu) OnTimedMenuCloses(*menu);
  if (isPopup && !IsPopupShown()) OnlyTopPopup::OnAllClosed();
  if (destroy) {
    Destroy(menu->object);
  } else {
    menu->SetActive(false);
    UICached.Add(menu);
  }
  EventOnMenuPopped(menu);
  return true;
}

bool CanvasManager::Pop(const std::string& identifier) {
  BaseUIMenu* menu = IsSpecificUIShown(identifier);
  // PopSelf is called directly, so an override of the menu's Pop doesn't run, unlike in PopTop and
  // PopAllLayer.
  return menu && PopSelf(menu);
}

void CanvasManager::PopTop(eUILayer layer) {
  if (BaseUIMenu* menu = GetCurrentMenuByLayer(layer)) menu->Pop();
}

void CanvasManager::PopAllLayer(eUILayer layer) {
  const OpenMenus::Stack stack = OpenedUIStack.On(layer);  // A copy, since each menu leaves the stack.
  // From the top down: with three menus i is 2, 1, 0, and an empty stack ends the loop before the
  // unsigned i is used. An entry is checked because the end of one menu may destroy another.
  for (size_t i = stack.size(); i-- > 0;)
    if (stack[i]) stack[i]->Pop();
}

void CanvasManager::StartHidePopup() {
  if (IsPopupShown()) OnlyTopPopup::OnTopBeginsToHide(OpenedUIStack.BelowTop(eUILayer::Popup));
}

void CanvasManager::RemoveFromCache(const std::string& identifier) {
  Ref<BaseUIMenu> menu = GetMenu(identifier);
  if (!menu) return;
  if (menu->Running()) menu->Pop();
  // The default Pop moves the menu into the store, so Forget has to follow it, or the store would
  // keep an entry for it.
  UICached.Forget(identifier);
  if (!menu) return;
  // Needed if the menu's own Pop hasn't taken it off the stack yet, as when it closes later.
  OpenedUIStack.Remove(menu);
  Destroy(menu->object);
}

void CanvasManager::DestroyAllUICanDestroy() { UICached.DestroyUnneeded(); }

void CanvasManager::ForgetMenus() {
  PopAllLayer(eUILayer::Popup);
  PopAllLayer(eUILayer::Menu);
  // By default popping puts menus into the store, so this comes last and destroys them along with
  // those closed earlier.
  UICached.DestroyAll();
}

// ---- Layouts that change while the game runs

void CanvasManager::OnLayoutChanged(std::string name) {
  if (!name.starts_with(DefaultDataPath)) return;
  std::string identifier = name.substr(DefaultDataPath.size());
  UICached.Destroy(identifier);
  // GetAllOpenedUI returns a list of its own, so Reopen may change the stack meanwhile.
  for (BaseUIMenu* menu : GetAllOpenedUI())
    if (menu->UIIdentifier == identifier) Reopen(menu);
}

// Makes an open menu anew from its layout, in the same place. The old one is destroyed first, because some menus register
// themselves as the only one of their type.
void CanvasManager::Reopen(BaseUIMenu* old) {
  const std::string identifier = old->UIIdentifier;
  TemplateOf(identifier);  // If the new layout is no menu, this throws, and the old menu stays.
  // The parameters and both places are copied out now, since DestroyNow leaves nothing of the old
  // menu to ask.
  const MenuParams initParams = old->openedWith;
  const int sibling = old->object->SiblingIndex();
  const int place = OpenedUIStack.PlaceOf(old);
  DestroyNow(old->object);

  BaseUIMenu* menu = Make(identifier);
  menu->object->SetSiblingIndex(sibling);
  menu->SetActive(true);
  // Insert and not Push: the menu returns to its former place, no popups are closed, and
  // EventOnMenuPushed isn't raised.
  OpenedUIStack.Insert(menu, place);
  menu->Begin(initParams);
}

// ---- Queries

BaseUIMenu* CanvasManager::GetMenu(const std::string& identifier) {
  if (BaseUIMenu* shown = IsSpecificUIShown(identifier)) return shown;
  return UICached.Find(identifier);
}

BaseUIMenu* CanvasManager::IsSpecificUIShown(const std::string& identifier) { return OpenedUIStack.Find(identifier); }

bool CanvasManager::IsPopupShown() { return GetCurrentMenuByLayer(eUILayer::Popup) != nullptr; }

BaseUIMenu* CanvasManager::GetCurrentMenu(eUILayer topLayer) {
  // The number of a layer is its height: with topLayer Popup the search goes through Popup, Menu
  // and Background, and skips AlwaysOnTop.
  for (int layer = int(topLayer); layer >= 0; layer--)
    if (BaseUIMenu* menu = GetCurrentMenuByLayer(eUILayer(layer))) return menu;
  return nullptr;
}

BaseUIMenu* CanvasManager::GetCurrentMenuByLayer(eUILayer layer) { return OpenedUIStack.Top(layer); }
int CanvasManager::GetUIStackCount(eUILayer layer) { return int(OpenedUIStack.On(layer).size()); }
std::vector<BaseUIMenu*> CanvasManager::GetAllOpenedUI() { return OpenedUIStack.All(); }

Canvas* CanvasManager::UICanvas() { return areas.OwnCanvas(); }
Object* CanvasManager::UIRectTrans() { return areas.ForMenus(); }
Object* CanvasManager::AdsRectTrans() { return areas.ForBanner(); }
float CanvasManager::ScreenScale() {
  constexpr float USUAL_HEIGHT = 1080;
  // A canvas 2160 units high gives 2. Before Awake there is no canvas, and the scale is 1.
  return UICanvas() ? UICanvas()->RootSize().y / USUAL_HEIGHT : 1;
}

// ---- Each frame

void CanvasManager::Update() {
  // Time counts on for the menu under open popups; a menu covered by another one on its own layer
  // gathers none.
  if (BaseUIMenu* menu = GetCurrentMenuByLayer(eUILayer::Menu)) menu->UpdateActiveTime(Clock::RealDeltaTime());
  keys.Update();
}

void CanvasManager::DisableTouch() {
  if (UICanvas()) UICanvas()->receivesTouches = false;
}
void CanvasManager::EnableTouch() {
  if (UICanvas()) UICanvas()->receivesTouches = true;
}

// ---- Banner

void CanvasManager::SetAdsBannerSize(bool top, int height) { areas.SetBannerHeight(UIRectTrans(), top, height); }
void CanvasManager::SetAdsBannerSize(bool top, int height, eUILayer layer) {
  areas.SetBannerHeight(areas.ForLayer(layer), top, height);
}
void CanvasManager::SetAdsBannerSizeByRatio(bool top, float ratioByWidth) { areas.SetBannerHeightByRatio(top, ratioByWidth); }
void CanvasManager::SetBannerBackgroundColor(Color color) { AdsRectTrans()->GetOrAdd<Image>()->color = color; }
void CanvasManager::SetBannerBackgroundSprite(const Res<Sprite>& sprite) { AdsRectTrans()->GetOrAdd<Image>()->sprite = sprite; }

// ---- Above everything

void CanvasManager::ShowSystemLoadingPopup(bool show) { SystemLoadingPopup::Turn(show); }
bool CanvasManager::IsSystemLoadingScreenShowing() { return SystemLoadingPopup::IsShowing(); }

void CanvasManager::OpenSystemPopupInfo(const std::string& title, const std::string& message, const std::string& ok,
                                        Action<> callback) {
  // The place of each value matters: the callback is at 3 here, but at 4 and with a bool in
  // OpenSystemPopupConfirm.
  Push(SystemDialog::identifier, {title, message, ok, callback});
}

void CanvasManager::OpenSystemPopupConfirm(const std::string& title, const std::string& message, const std::string& yes,
                                           const std::string& no, Action<bool> callback) {
  Push(SystemDialog::identifier, {title, message, yes, no, callback});
}
