// CanvasManager.cpp: the stack of open menus and the store of closed ones, keys, and the strip for the banner.
#include "framework/ui/CanvasManager.h"

#include "engine/animation/Animator.h"
#include "engine/core/Clock.h"
#include "engine/data/Layouts.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FetchPictures.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "framework/ui/IOverlay.h"
#include "framework/ui/MenuAgain.h"
#include "framework/ui/SelfFade.h"
#include "framework/ui/SystemDialog.h"
#include "framework/ui/SystemLoadingPopup.h"
#include "framework/ui/UpdateCanvasSafeSize.h"

FIELDS_OF(CanvasManager, Optional(BGPopupTemplate))

namespace {
using MenuList = std::vector<Ref<BaseUIMenu>>;
// Must equal the number of members of eUILayer, since their values index OpenedUIStack: Background
// is 0 and AlwaysOnTop is 3.
constexpr int LAYERS = 4;  // of eUILayer

std::string DefaultDataPath = "UI/";
// While this is false, opening and closing leave the popups below and the dim background as they
// are.
bool sOnlyShowTopPopup = false;

Map<std::string, MenuList> UICached;  // closed menus by identifier, the one that was closed last at the end
// Opening moves a menu from UICached to the list of its layer, and closing moves it back.
MenuList OpenedUIStack[LAYERS];       // open menus by layer, the top one at the end

Ref<Canvas> _UICanvas;
Ref<Object> _UIRectTrans, _AdsRectTrans, sPopupBG, sSystemLoadingPopup;

MenuList& Opened(eUILayer layer) { return OpenedUIStack[int(layer)]; }

Object* FillParent(Object* made) {
  made->SetAnchors({0, 0}, {1, 1});
  made->SetOffsets({}, {});
  return made;
}

// Throws if the layout is missing or holds no BaseUIMenu. The parent is found by the layer's
// number, so the children of _UIRectTrans must stay in the order of eUILayer. The identifier is
// set here because closing files the menu under it.
BaseUIMenu* Make(const std::string& identifier) {
  Object* layout = Layouts::Load(DefaultDataPath + identifier);
  auto* original = layout ? layout->Get<BaseUIMenu>() : nullptr;
  if (!original) throw std::runtime_error("there is no menu \"" + DefaultDataPath + identifier + "\"");
  BaseUIMenu* menu = Instantiate(original, _UIRectTrans->Child(int(original->UILayer)));
  menu->UIIdentifier = identifier;
  return menu;
}

// Prepares a menu that is just opening, and gives it its parameters.
void Begin(BaseUIMenu* menu, const MenuParams& initParams) {
  menu->timesOpened++;
  // An instance from the store may still carry the marks of its last closing; without these two
  // lines it would take neither keys nor touches.
  menu->closing = nullptr;
  Pointer::Mute(menu->object, false);
  // Again as the first parameter asks for the state of the last opening. A menu with IInitAgain
  // restores itself; others get their old parameters once more. openedWith is not overwritten by
  // the marker, so this can be repeated.
  const bool comesBack = initParams.Is<Again>(0);
  if (comesBack) {
    if (auto* again = dynamic_cast<IInitAgain*>(menu)) return again->InitAgain();
    return menu->Init(menu->openedWith);
  }
  menu->openedWith = initParams;
  menu->Init(initParams);
}

// Does nothing if there is no background or it has no Animator, so callers need not check.
void PlayOnBackground(const char* state) {
  Animator* animator = sPopupBG ? sPopupBG->Get<Animator>() : nullptr;
  if (animator) animator->Play(state);
}
}  // namespace

// ---- Set-up

void CanvasManager::Awake() {
  // The lists are static and outlive a manager, so entries of an earlier one are dropped first.
  UICached.Clear();
  for (MenuList& list : OpenedUIStack) list.clear();
  _UICanvas = Get<Canvas>();
  _UIRectTrans = FillParent(Object::CreateRect("UI", object));
  _AdsRectTrans = FillParent(Object::CreateRect("Ads", object));
  // One child for each layer, in the order of the enum: later siblings are drawn above earlier
  // ones, and Child(int(layer)) finds them again.
  for (const EnumInfo::Member& layer : NamesOf(eUILayer()).members) FillParent(Object::CreateRect(layer.name, _UIRectTrans));
  _UIRectTrans->Child(int(eUILayer::Popup))->Add<UpdateCanvasSafeSize>();
  if (BGPopupTemplate) {
    // A child of the popup layer itself, so that it can lie between two popups.
    sPopupBG = Instantiate(BGPopupTemplate.Get(), _UIRectTrans->Child(int(eUILayer::Popup)));
    sPopupBG->SetActive(false);
  }
  Layouts::OnChanged.Add(this, &CanvasManager::OnLayoutChanged);
}

BaseUIMenu* CanvasManager::Init(const std::string& dataPath, const std::string& defaultMenuIdentifier, bool onlyShowTopPopup) {
  DefaultDataPath = dataPath;
  sOnlyShowTopPopup = onlyShowTopPopup;
  return defaultMenuIdentifier.empty() ? nullptr : Push(defaultMenuIdentifier);
}

// Leaves sOnlyShowTopPopup as it was. Unlike Init, it does not skip an empty identifier, so it
// needs a real one.
Task<Ref<BaseUIMenu>> CanvasManager::InitAsync(std::string dataPath, std::string defaultMenuIdentifier) {
  DefaultDataPath = dataPath;
  return PushAsync(defaultMenuIdentifier, MenuParams());
}

void CanvasManager::SetRenderCamera(Camera* camera) { _UICanvas->camera = camera; }

// ---- Opening

BaseUIMenu* CanvasManager::Push(const std::string& identifier, const MenuParams& initParams) {
  TryCacheUI(identifier);
  return PushNoneCache(identifier, initParams);
}

// Takes its parameters by value, because the coroutine goes on after the caller's own strings may
// be gone.
Task<Ref<BaseUIMenu>> CanvasManager::PushAsync(std::string identifier, MenuParams initParams) {
  co_await TryCacheUIAsync(identifier, false);
  co_return PushNoneCache(identifier, initParams);
}

// Makes sure that a closed instance is ready, and returns it only if it was made just now; null
// means that one was waiting already. An open instance is not in the store, so pushing the same
// identifier again makes a second one.
BaseUIMenu* CanvasManager::TryCacheUI(const std::string& identifier) {
  MenuList& cached = UICached[identifier];
  std::erase_if(cached, [](const Ref<BaseUIMenu>& menu) { return !menu; });
  if (!cached.empty()) return nullptr;
  BaseUIMenu* menu = Make(identifier);
  UICached[identifier].push_back(menu);  // Not `cached`: the menu may have loaded others as it woke, which moves the lists.
  return menu;
}

Task<Ref<BaseUIMenu>> CanvasManager::TryCacheUIAsync(std::string identifier, bool deactive) {
  // The frame passes even if an instance is ready, so the result never comes within the call
  // itself.
  co_await NextFrame();
  BaseUIMenu* menu = TryCacheUI(identifier);
  if (menu && deactive) menu->SetActive(false);
  co_return menu;
}

// Needs a closed instance in the store, which Push and PushAsync see to, and throws otherwise. The
// instance closed last is used first.
BaseUIMenu* CanvasManager::PushNoneCache(const std::string& identifier, const MenuParams& initParams) {
  MenuList* cached = UICached.Find(identifier);
  if (!cached || cached->empty()) throw std::runtime_error("no instance of \"" + identifier + "\" is ready");
  Ref<BaseUIMenu> menu = cached->back();
  // Taken out before anything else runs: closing the popups below adds to UICached, which can move
  // its lists, so `cached` is not used after this.
  cached->pop_back();
  eUILayer layer = menu->UILayer;
  // A new menu on the layer Menu would otherwise open underneath popups that belong to the one
  // before.
  if (layer == eUILayer::Menu && IsPopupShown()) PopAllLayer(eUILayer::Popup);

  menu->SetActive(true);
  if (!isPreparing) FetchPictures(menu->object);
  menu->object->SetAsLast();
  // Read before the push, since afterwards the top of the layer is the new menu itself.
  BaseUIMenu* below = GetCurrentMenuByLayer(layer);
  Opened(layer).push_back(menu);
  if (layer == eUILayer::Popup && sOnlyShowTopPopup) {
    // Only the first popup brings up the background. A second one finds it there already and just
    // hides the popup below.
    if (below) {
      below->SetActive(false);
    } else if (sPopupBG) {
      sPopupBG->SetActive(true);
      PlayOnBackground("BackgroundScale");
    }
  }
  // The menu is active and on its stack by now, so its Init can already find it as open, and may
  // open others above it.
  Begin(menu, initParams);
  menu->ResetActiveTime();
  EventOnMenuPushed(menu);
  return menu;
}

// Takes in a menu that was not made by Make, such as one placed in the scene. Its object's name
// serves as identifier if it has none, and a later Push of that name then loads nothing.
void CanvasManager::AddUIToCache(BaseUIMenu* menu) {
  if (menu->UIIdentifier.empty()) menu->UIIdentifier = menu->object->name;
  UICached[menu->UIIdentifier].push_back(menu);
  menu->SetActive(false);
}

// ---- Closing

bool CanvasManager::PopSelf(BaseUIMenu* menu, bool destroy) {
  eUILayer layer = menu->UILayer;
  MenuList& opened = Opened(layer);
  const bool isOpen = std::ranges::count(opened, Ref(menu)) > 0;
  if (!isOpen) return false;
  // The second from the end: with popups A, B and C open, closing C brings back B. With a single
  // one there is none, and the background goes too.
  Ref<BaseUIMenu> below = opened.size() > 1 ? opened[opened.size() - 2] : nullptr;
  if (layer == eUILayer::Popup && sOnlyShowTopPopup && below) below->ShowWithoutInit();
  // Reported while the menu still has its place on the stack and its active time.
  if (menu->TrackMenu && layer == eUILayer::Menu) OnTimedMenuCloses(*menu);
  std::erase(opened, Ref(menu));
  if (layer == eUILayer::Popup && sOnlyShowTopPopup && !below && sPopupBG) sPopupBG->SetActive(false);
  if (destroy) {
    Destroy(menu->object);
  } else {
    menu->SetActive(false);
    UICached[menu->UIIdentifier].push_back(menu);
  }
  EventOnMenuPopped(menu);
  return true;
}

// Reaches PopSelf directly, so closing work in a menu's own Pop is skipped; PopTop and PopAllLayer
// do run it.
bool CanvasManager::Pop(const std::string& identifier) {
  BaseUIMenu* menu = IsSpecificUIShown(identifier);
  return menu && PopSelf(menu);
}

void CanvasManager::PopTop(eUILayer layer) {
  if (BaseUIMenu* menu = GetCurrentMenuByLayer(layer)) menu->Pop();
}

void CanvasManager::PopAllLayer(eUILayer layer) {
  const MenuList opened = Opened(layer);  // A copy, since each menu leaves the list.
  // From the top down: three menus are visited as 2, 1, 0, and an empty list ends at once although
  // size_t has no negative values. An entry may be null by its turn, if closing another menu
  // destroyed it.
  for (size_t i = opened.size(); i-- > 0;)
    if (opened[i]) opened[i]->Pop();
}

// For the start of a hide animation, while the top popup is still on the stack: the popup below
// shows already, and the background fades only if no other popup remains. PopSelf does the actual
// closing later.
void CanvasManager::StartHidePopup() {
  const MenuList& popups = Opened(eUILayer::Popup);
  if (sOnlyShowTopPopup && popups.size() > 1) popups[popups.size() - 2]->ShowWithoutInit();
  if (popups.size() == 1) PlayOnBackground("BackgroundHide");
}

void CanvasManager::RemoveFromCache(const std::string& identifier) {
  Ref<BaseUIMenu> menu = GetMenu(identifier);
  if (!menu) return;
  // Closing normally puts the menu back into the store, so the store is cleared after this, not
  // before.
  if (menu->Running()) menu->Pop();
  UICached.Remove(identifier);
  for (MenuList& opened : OpenedUIStack) std::erase(opened, menu);
  // Checked anew, since the menu's Pop may have destroyed it.
  if (menu) Destroy(menu->object);
}

void CanvasManager::DestroyAllUICanDestroy() {
  std::vector<std::string> emptied;
  for (auto& [identifier, cached] : UICached) {
    // Tells a list that this pass empties from one that was empty before, which stays.
    const bool hadMenus = !cached.empty();
    std::erase_if(cached, [](const Ref<BaseUIMenu>& menu) {
      if (!menu) return true;
      const bool isOpen = std::ranges::count(Opened(menu->UILayer), menu) > 0;
      if (!menu->CanDestroy || isOpen) return false;
      Destroy(menu->object);
      return true;
    });
    if (hadMenus && cached.empty()) emptied.push_back(identifier);
  }
  // Removed only after the loop, because taking entries out of the map while walking through it
  // would upset the iteration.
  for (const std::string& identifier : emptied) UICached.Remove(identifier);
}

// Closes popups and menus first, so that those that close at once land in the store and are
// destroyed with the rest. Open menus on Background and AlwaysOnTop stay.
void CanvasManager::ForgetMenus() {
  PopAllLayer(eUILayer::Popup);
  PopAllLayer(eUILayer::Menu);
  // The store is emptied before the first menu is destroyed, so nothing can fetch one of them from
  // it and the loop walks a list that no one else changes.
  const auto forgotten = std::move(UICached);
  UICached = {};
  for (const auto& [identifier, closed] : forgotten)
    for (const Ref<BaseUIMenu>& menu : closed)
      if (menu) Destroy(menu->object);
}

// ---- Layouts that change while the game runs

void CanvasManager::OnLayoutChanged(std::string name) {
  if (!name.starts_with(DefaultDataPath)) return;
  // With the path "UI/", the layout "UI/Popup/ShopPopup" gives "Popup/ShopPopup". Layouts outside
  // the path are no menus of this store.
  std::string identifier = name.substr(DefaultDataPath.size());
  MenuList closed = UICached.Get(identifier);
  UICached.Remove(identifier);
  // Closed instances need no replacement: the next Push makes one from the new layout.
  for (const Ref<BaseUIMenu>& menu : closed)
    if (menu) Destroy(menu->object);
  // GetAllOpenedUI returns a list of its own, so Reopen may change the stacks during the loop.
  for (BaseUIMenu* menu : GetAllOpenedUI())
    if (menu->UIIdentifier == identifier) Reopen(menu);
}

// Makes an open menu anew from its layout, in the same place. The old one is destroyed first, because some menus register
// themselves as the only one of their type.
void CanvasManager::Reopen(BaseUIMenu* old) {
  // All that is needed later is copied now, since the old menu is gone after DestroyNow.
  const std::string identifier = old->UIIdentifier;
  const MenuParams initParams = old->openedWith;
  const int sibling = old->object->SiblingIndex();
  const MenuList& openedBefore = Opened(old->UILayer);
  const auto place = std::ranges::find(openedBefore, Ref(old)) - openedBefore.begin();
  DestroyNow(old->object);

  BaseUIMenu* menu = Make(identifier);
  menu->object->SetSiblingIndex(sibling);
  menu->SetActive(true);
  MenuList& opened = Opened(menu->UILayer);
  // Drops the entry of the old menu, which has become null, before the new one takes its place.
  std::erase_if(opened, [](const Ref<BaseUIMenu>& each) { return !each; });
  // Capped at the end of the list, as the new layout may name another layer: place 2 in a layer
  // with one menu becomes 1.
  opened.insert(opened.begin() + std::min(place, std::ssize(opened)), menu);
  // openedWith never holds the marker Again, so the menu gets real parameters here.
  Begin(menu, initParams);
}

// ---- Queries

BaseUIMenu* CanvasManager::GetMenu(const std::string& identifier) {
  if (BaseUIMenu* shown = IsSpecificUIShown(identifier)) return shown;
  const MenuList* cached = UICached.Find(identifier);
  return cached && !cached->empty() ? cached->back().Get() : nullptr;
}

// Searches from the lowest layer up, so of two open instances with one identifier it finds the
// lower.
BaseUIMenu* CanvasManager::IsSpecificUIShown(const std::string& identifier) {
  for (const MenuList& opened : OpenedUIStack)
    for (const Ref<BaseUIMenu>& menu : opened)
      if (menu && menu->UIIdentifier == identifier) return menu;
  return nullptr;
}

bool CanvasManager::IsPopupShown() { return GetCurrentMenuByLayer(eUILayer::Popup) != nullptr; }

// Starts at topLayer and goes down, so menus on higher layers are not considered.
BaseUIMenu* CanvasManager::GetCurrentMenu(eUILayer topLayer) {
  for (int layer = int(topLayer); layer >= 0; layer--)
    if (BaseUIMenu* menu = GetCurrentMenuByLayer(eUILayer(layer))) return menu;
  return nullptr;
}

BaseUIMenu* CanvasManager::GetCurrentMenuByLayer(eUILayer layer) {
  // Counting first also clears out destroyed menus, so back() is neither called on an empty list
  // nor given a dead entry.
  return GetUIStackCount(layer) ? Opened(layer).back().Get() : nullptr;
}

int CanvasManager::GetUIStackCount(eUILayer layer) {
  // Forgets menus that were destroyed, not closed.
  std::erase_if(Opened(layer), [](const Ref<BaseUIMenu>& menu) { return !menu; });
  return int(Opened(layer).size());
}

// Ordered from the lowest menu to the highest; MenuForKeys relies on this when it searches from
// the end.
std::vector<BaseUIMenu*> CanvasManager::GetAllOpenedUI() {
  std::vector<BaseUIMenu*> all;
  for (const MenuList& opened : OpenedUIStack)
    for (const Ref<BaseUIMenu>& menu : opened)
      if (menu) all.push_back(menu);
  return all;
}

Canvas* CanvasManager::UICanvas() { return _UICanvas; }
Object* CanvasManager::UIRectTrans() { return _UIRectTrans; }
Object* CanvasManager::AdsRectTrans() { return _AdsRectTrans; }
// A root height of 2160 gives 2. Before there is a canvas, the scale is 1.
float CanvasManager::ScreenScale() { return _UICanvas ? _UICanvas->RootSize().y / 1080 : 1; }

// ---- Each frame

// The highest menu that isn't an overlay.
static BaseUIMenu* MenuForKeys() {
  const std::vector<BaseUIMenu*> open = CanvasManager::GetAllOpenedUI();
  const auto top = std::find_if(open.rbegin(), open.rend(), [](BaseUIMenu* menu) { return !dynamic_cast<IOverlay*>(menu); });
  return top == open.rend() ? nullptr : *top;
}

void CanvasManager::Update() {
  constexpr float SECONDS_BETWEEN_KEYS = 0.15f;
  // Counts on while popups cover the menu, since only its own layer is looked at, and in real
  // time, so a paused game counts too.
  if (BaseUIMenu* menu = GetCurrentMenuByLayer(eUILayer::Menu)) menu->UpdateActiveTime(Clock::RealDeltaTime());
  const bool takesKeys = focused && !IsSystemLoadingScreenShowing() && Clock::RealTime() >= nextKeyTime;
  if (!takesKeys || !Input::AnyKeyDown()) return;
  // The wait starts even if no menu takes the key. After a key at 10.00 seconds, the next is taken
  // from 10.15 on.
  nextKeyTime = Clock::RealTime() + SECONDS_BETWEEN_KEYS;
  BaseUIMenu* menu = MenuForKeys();
  // A menu on its way out still blocks the keys, so they do not fall through to the one below it.
  if (!menu || menu->IsClosing()) return;
  auto pressed = [](eKey key) { return Input::KeyDown(key) || Input::KeyHeld(key); };
  // Only one handler runs per frame, and Escape goes before Return.
  if (pressed(eKey::Escape)) menu->HandleSafeChoice();
  else if (pressed(eKey::Return)) menu->HandleNextChoice();
  else menu->HandleOtherKeys();
}

void CanvasManager::DisableTouch() {
  if (_UICanvas) _UICanvas->receivesTouches = false;
}
void CanvasManager::EnableTouch() {
  if (_UICanvas) _UICanvas->receivesTouches = true;
}

// ---- Banner

// Makes the area lower by `height`, at its top or at its bottom, and lets the strip for the banner fill the rest of the
// screen.
static void LeaveStrip(Object* area, bool isAtTop, int height) {
  const float side = _UIRectTrans->OffsetMin().x;
  const float bottom = isAtTop ? 0 : float(height), top = isAtTop ? -float(height) : 0;
  area->SetOffsets({side, bottom}, {side, top});
  // Measured after the offsets were set, since the strip is worked out from the new height. On a
  // screen 1080 high with 100 left at the top, the menus are 980 high and the strip reaches from
  // 980 up to the upper edge; at the bottom, its upper edge is set 980 below that of the screen.
  const float heightOfMenus = _UIRectTrans->Size().y;
  const Vec2 min = _AdsRectTrans->OffsetMin(), max = _AdsRectTrans->OffsetMax();
  _AdsRectTrans->SetOffsets({min.x, isAtTop ? heightOfMenus : 0}, {max.x, isAtTop ? 0 : -heightOfMenus});
}

void CanvasManager::SetAdsBannerSize(bool top, int height) { LeaveStrip(_UIRectTrans, top, height); }
void CanvasManager::SetAdsBannerSize(bool top, int height, eUILayer layer) {
  LeaveStrip(_UIRectTrans->Child(int(layer)), top, height);
}
void CanvasManager::SetAdsBannerSizeByRatio(bool top, float ratioByWidth) {
  // Rounded up, so the strip is not lower than the ratio asks for: a width of 1000 at 0.0625 gives
  // 62.5 and so 63.
  SetAdsBannerSize(top, int(std::ceil(_AdsRectTrans->Size().x * ratioByWidth)));
}
// Colour and sprite go to the same Image, which whichever call comes first adds.
void CanvasManager::SetBannerBackgroundColor(Color color) { _AdsRectTrans->GetOrAdd<Image>()->color = color; }
void CanvasManager::SetBannerBackgroundSprite(const Res<Sprite>& sprite) { _AdsRectTrans->GetOrAdd<Image>()->sprite = sprite; }

// ---- Above everything

void CanvasManager::ShowSystemLoadingPopup(bool show) {
  // Made at the first call, directly under the canvas and not in a layer, so closing menus does
  // not touch it.
  if (!sSystemLoadingPopup) {
    sSystemLoadingPopup = FillParent(Object::CreateRect("SystemLoadingPopup", _UICanvas->object));
    sSystemLoadingPopup->Add<SystemLoadingPopup>();
  }
  // An overlay with SelfFade is faded in or out; any other is switched at once.
  if (sSystemLoadingPopup->Get<SelfFade>()) SelfFade::Turn(sSystemLoadingPopup, show);
  else sSystemLoadingPopup->SetActive(show);
}

bool CanvasManager::IsSystemLoadingScreenShowing() {
  if (!sSystemLoadingPopup || !sSystemLoadingPopup->ActiveSelf()) return false;
  const auto* fade = sSystemLoadingPopup->Get<SelfFade>();
  // An overlay that is fading out no longer counts, so Update takes keys again before it has
  // vanished.
  return !fade || !fade->IsLeaving();
}
// Destroys the present overlay, so the new one must be another object. After null, the next
// ShowSystemLoadingPopup makes the default one.
void CanvasManager::SetSystemLoadingPopup(Object* overlay) {
  if (sSystemLoadingPopup) Destroy(sSystemLoadingPopup);
  sSystemLoadingPopup = overlay;
}

void CanvasManager::OpenSystemPopupInfo(const std::string& title, const std::string& message, const std::string& ok,
                                        Action<> callback) {
  // Shares its dialog with OpenSystemPopupConfirm, which passes five parameters instead of four
  // and a callback that takes a bool. The order of the parameters matters, as they have no names.
  Push(SystemDialog::identifier, {title, message, ok, callback});
}

void CanvasManager::OpenSystemPopupConfirm(const std::string& title, const std::string& message, const std::string& yes,
                                           const std::string& no, Action<bool> callback) {
  Push(SystemDialog::identifier, {title, message, yes, no, callback});
}
