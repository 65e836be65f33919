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
constexpr int LAYERS = 4;
constexpr float KEY_PAUSE = 0.15f;  // seconds in which further keys are ignored

std::string DefaultDataPath = "UI/";
bool sOnlyShowTopPopup = false;

Map<std::string, MenuList> UICached;  // closed ones by identifier, the one closed last at the end
MenuList OpenedUIStack[LAYERS];       // by layer, the top one at the end

Ref<Canvas> _UICanvas;
Ref<Object> _UIRectTrans, _AdsRectTrans, sPopupBG, sSystemLoadingPopup;

MenuList& Opened(eUILayer layer) { return OpenedUIStack[int(layer)]; }

Object* FillParent(Object* made) {
  made->SetAnchors({0, 0}, {1, 1});
  made->SetOffsets({}, {});
  return made;
}

BaseUIMenu* Make(const std::string& identifier) {
  Object* layout = Layouts::Load(DefaultDataPath + identifier);
  auto* original = layout ? layout->Get<BaseUIMenu>() : nullptr;
  if (!original) throw std::runtime_error("there is no menu \"" + DefaultDataPath + identifier + "\"");
  BaseUIMenu* menu = Instantiate(original, _UIRectTrans->Child(int(original->UILayer)));
  menu->UIIdentifier = identifier;
  return menu;
}

void Begin(BaseUIMenu* menu, const MenuParams& initParams) {
  menu->timesOpened++;
  menu->closing = nullptr;
  Pointer::Mute(menu->object, false);
  if (initParams.Is<Again>(0)) {
    if (auto* again = dynamic_cast<IInitAgain*>(menu)) return again->InitAgain();
    return menu->Init(menu->openedWith);
  }
  menu->openedWith = initParams;
  menu->Init(initParams);
}

void PlayOnBackground(const char* state) {
  if (Animator* animator = sPopupBG ? sPopupBG->Get<Animator>() : nullptr) animator->Play(state);
}
}  // namespace

// ---- Set-up

void CanvasManager::Awake() {
  UICached.Clear();
  for (MenuList& list : OpenedUIStack) list.clear();
  _UICanvas = Get<Canvas>();
  _UIRectTrans = FillParent(Object::CreateRect("UI", object));
  _AdsRectTrans = FillParent(Object::CreateRect("Ads", object));
  for (const EnumInfo::Member& layer : NamesOf(eUILayer()).members) FillParent(Object::CreateRect(layer.name, _UIRectTrans));
  _UIRectTrans->Child(int(eUILayer::Popup))->Add<UpdateCanvasSafeSize>();
  if (BGPopupTemplate) {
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

Task<Ref<BaseUIMenu>> CanvasManager::PushAsync(std::string identifier, MenuParams initParams) {
  co_await TryCacheUIAsync(identifier, false);
  co_return PushNoneCache(identifier, initParams);
}

BaseUIMenu* CanvasManager::TryCacheUI(const std::string& identifier) {
  MenuList& cached = UICached[identifier];
  std::erase_if(cached, [](const Ref<BaseUIMenu>& menu) { return !menu; });
  if (!cached.empty()) return nullptr;
  BaseUIMenu* menu = Make(identifier);
  UICached[identifier].push_back(menu);  // looked up anew: the menu may have cached others while it woke
  return menu;
}

Task<Ref<BaseUIMenu>> CanvasManager::TryCacheUIAsync(std::string identifier, bool deactive) {
  co_await NextFrame();
  BaseUIMenu* menu = TryCacheUI(identifier);
  if (menu && deactive) menu->SetActive(false);
  co_return menu;
}

BaseUIMenu* CanvasManager::PushNoneCache(const std::string& identifier, const MenuParams& initParams) {
  MenuList* cached = UICached.Find(identifier);
  if (!cached || cached->empty()) throw std::runtime_error("no instance of \"" + identifier + "\" is ready");
  Ref<BaseUIMenu> menu = cached->back();
  cached->pop_back();
  eUILayer layer = menu->UILayer;
  if (layer == eUILayer::Menu && IsPopupShown()) PopAllLayer(eUILayer::Popup);

  menu->SetActive(true);
  if (!isPreparing) FetchPictures(menu->object);
  menu->object->SetAsLast();
  BaseUIMenu* below = GetCurrentMenuByLayer(layer);
  Opened(layer).push_back(menu);
  if (layer == eUILayer::Popup && sOnlyShowTopPopup) {
    if (below) {
      below->SetActive(false);
    } else if (sPopupBG) {
      sPopupBG->SetActive(true);
      PlayOnBackground("BackgroundScale");
    }
  }
  Begin(menu, initParams);
  menu->ResetActiveTime();
  EventOnMenuPushed(menu);
  return menu;
}

void CanvasManager::AddUIToCache(BaseUIMenu* menu) {
  if (menu->UIIdentifier.empty()) menu->UIIdentifier = menu->object->name;
  UICached[menu->UIIdentifier].push_back(menu);
  menu->SetActive(false);
}

// ---- Closing

bool CanvasManager::PopSelf(BaseUIMenu* menu, bool destroy) {
  eUILayer layer = menu->UILayer;
  MenuList& opened = Opened(layer);
  auto place = std::find(opened.begin(), opened.end(), Ref(menu));
  if (place == opened.end()) return false;
  Ref<BaseUIMenu> below = opened.size() > 1 ? opened[opened.size() - 2] : nullptr;
  if (layer == eUILayer::Popup && sOnlyShowTopPopup && below) below->ShowWithoutInit();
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

bool CanvasManager::Pop(const std::string& identifier) {
  BaseUIMenu* menu = IsSpecificUIShown(identifier);
  return menu && PopSelf(menu);
}

void CanvasManager::PopTop(eUILayer layer) {
  if (BaseUIMenu* menu = GetCurrentMenuByLayer(layer)) menu->Pop();
}

void CanvasManager::PopAllLayer(eUILayer layer) {
  MenuList opened = Opened(layer);
  for (size_t i = opened.size(); i-- > 0;)
    if (opened[i]) opened[i]->Pop();
}

void CanvasManager::StartHidePopup() {
  const MenuList& popups = Opened(eUILayer::Popup);
  if (sOnlyShowTopPopup && popups.size() > 1) popups[popups.size() - 2]->ShowWithoutInit();
  if (popups.size() == 1) PlayOnBackground("BackgroundHide");
}

void CanvasManager::RemoveFromCache(const std::string& identifier) {
  Ref<BaseUIMenu> menu = GetMenu(identifier);
  if (!menu) return;
  if (menu->Running()) menu->Pop();
  UICached.Remove(identifier);
  for (MenuList& opened : OpenedUIStack) std::erase(opened, menu);
  if (menu) Destroy(menu->object);
}

void CanvasManager::DestroyAllUICanDestroy() {
  std::vector<std::string> emptied;
  for (auto& [identifier, cached] : UICached) {
    size_t before = cached.size();
    std::erase_if(cached, [](const Ref<BaseUIMenu>& menu) {
      if (!menu) return true;
      const MenuList& opened = Opened(menu->UILayer);
      if (!menu->CanDestroy || std::find(opened.begin(), opened.end(), menu) != opened.end()) return false;
      Destroy(menu->object);
      return true;
    });
    if (cached.empty() && before) emptied.push_back(identifier);
  }
  for (const std::string& identifier : emptied) UICached.Remove(identifier);
}

void CanvasManager::ForgetMenus() {
  PopAllLayer(eUILayer::Popup);
  PopAllLayer(eUILayer::Menu);
  for (auto& [identifier, closed] : std::exchange(UICached, {}))
    for (const Ref<BaseUIMenu>& menu : closed)
      if (menu) Destroy(menu->object);
}

// ---- Layouts that change while the game runs

void CanvasManager::OnLayoutChanged(std::string name) {
  if (!name.starts_with(DefaultDataPath)) return;
  std::string identifier = name.substr(DefaultDataPath.size());
  MenuList closed = UICached.Get(identifier);
  UICached.Remove(identifier);
  for (const Ref<BaseUIMenu>& menu : closed)
    if (menu) Destroy(menu->object);
  for (BaseUIMenu* menu : GetAllOpenedUI())
    if (menu->UIIdentifier == identifier) Reopen(menu);
}

// The old one goes first: it may be the only one of its type that the game knows.
void CanvasManager::Reopen(BaseUIMenu* old) {
  std::string identifier = old->UIIdentifier;
  MenuParams initParams = old->openedWith;
  int sibling = old->object->SiblingIndex();
  const MenuList& before = Opened(old->UILayer);
  auto place = std::find(before.begin(), before.end(), Ref(old)) - before.begin();
  DestroyNow(old->object);

  BaseUIMenu* menu = Make(identifier);
  menu->object->SetSiblingIndex(sibling);
  menu->SetActive(true);
  MenuList& opened = Opened(menu->UILayer);
  std::erase_if(opened, [](const Ref<BaseUIMenu>& each) { return !each; });
  opened.insert(opened.begin() + std::min(place, std::ssize(opened)), menu);
  Begin(menu, initParams);
}

// ---- Queries

BaseUIMenu* CanvasManager::GetMenu(const std::string& identifier) {
  if (BaseUIMenu* shown = IsSpecificUIShown(identifier)) return shown;
  const MenuList* cached = UICached.Find(identifier);
  return cached && !cached->empty() ? cached->back().Get() : nullptr;
}

BaseUIMenu* CanvasManager::IsSpecificUIShown(const std::string& identifier) {
  for (const MenuList& opened : OpenedUIStack)
    for (const Ref<BaseUIMenu>& menu : opened)
      if (menu && menu->UIIdentifier == identifier) return menu;
  return nullptr;
}

bool CanvasManager::IsPopupShown() { return GetCurrentMenuByLayer(eUILayer::Popup) != nullptr; }

BaseUIMenu* CanvasManager::GetCurrentMenu(eUILayer topLayer) {
  for (int layer = int(topLayer); layer >= 0; layer--)
    if (BaseUIMenu* menu = GetCurrentMenuByLayer(eUILayer(layer))) return menu;
  return nullptr;
}

BaseUIMenu* CanvasManager::GetCurrentMenuByLayer(eUILayer layer) {
  return GetUIStackCount(layer) ? Opened(layer).back().Get() : nullptr;
}

int CanvasManager::GetUIStackCount(eUILayer layer) {
  std::erase_if(Opened(layer), [](const Ref<BaseUIMenu>& menu) { return !menu; });  // destroyed by others
  return int(Opened(layer).size());
}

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
float CanvasManager::ScreenScale() { return _UICanvas ? _UICanvas->RootSize().y / 1080 : 1; }

// ---- Each frame

static BaseUIMenu* MenuForKeys() {
  std::vector<BaseUIMenu*> open = CanvasManager::GetAllOpenedUI();
  auto top = std::find_if(open.rbegin(), open.rend(), [](BaseUIMenu* menu) { return !dynamic_cast<IOverlay*>(menu); });
  return top == open.rend() ? nullptr : *top;
}

void CanvasManager::Update() {
  if (BaseUIMenu* menu = GetCurrentMenuByLayer(eUILayer::Menu)) menu->UpdateActiveTime(Clock::RealDeltaTime());
  if (IsSystemLoadingScreenShowing() || !focused || !Input::AnyKeyDown() || Clock::RealTime() < nextKeyTime) return;
  nextKeyTime = Clock::RealTime() + KEY_PAUSE;
  BaseUIMenu* menu = MenuForKeys();
  if (!menu || menu->IsClosing()) return;
  auto pressed = [](eKey key) { return Input::KeyDown(key) || Input::KeyHeld(key); };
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

static void LeaveStrip(Object* area, bool top, int height) {
  float side = _UIRectTrans->OffsetMin().x;
  area->SetOffsets({side, top ? 0 : float(height)}, {side, top ? -float(height) : 0});
  float free = _UIRectTrans->Size().y;
  Vec2 min = _AdsRectTrans->OffsetMin(), max = _AdsRectTrans->OffsetMax();
  _AdsRectTrans->SetOffsets({min.x, top ? free : 0}, {max.x, top ? 0 : -free});
}

void CanvasManager::SetAdsBannerSize(bool top, int height) { LeaveStrip(_UIRectTrans, top, height); }
void CanvasManager::SetAdsBannerSize(bool top, int height, eUILayer layer) {
  LeaveStrip(_UIRectTrans->Child(int(layer)), top, height);
}
void CanvasManager::SetAdsBannerSizeByRatio(bool top, float ratioByWidth) {
  SetAdsBannerSize(top, int(std::ceil(_AdsRectTrans->Size().x * ratioByWidth)));
}
void CanvasManager::SetBannerBackgroundColor(Color color) { _AdsRectTrans->GetOrAdd<Image>()->color = color; }
void CanvasManager::SetBannerBackgroundSprite(const Res<Sprite>& sprite) { _AdsRectTrans->GetOrAdd<Image>()->sprite = sprite; }

// ---- Above everything

void CanvasManager::ShowSystemLoadingPopup(bool show) {
  if (!sSystemLoadingPopup) {
    sSystemLoadingPopup = FillParent(Object::CreateRect("SystemLoadingPopup", _UICanvas->object));
    sSystemLoadingPopup->Add<SystemLoadingPopup>();
  }
  if (sSystemLoadingPopup->Get<SelfFade>()) SelfFade::Turn(sSystemLoadingPopup, show);
  else sSystemLoadingPopup->SetActive(show);
}

bool CanvasManager::IsSystemLoadingScreenShowing() {
  if (!sSystemLoadingPopup || !sSystemLoadingPopup->ActiveSelf()) return false;
  const auto* fade = sSystemLoadingPopup->Get<SelfFade>();
  return !fade || !fade->IsLeaving();
}
void CanvasManager::SetSystemLoadingPopup(Object* overlay) {
  if (sSystemLoadingPopup) Destroy(sSystemLoadingPopup);
  sSystemLoadingPopup = overlay;
}

void CanvasManager::OpenSystemPopupInfo(const std::string& title, const std::string& message, const std::string& ok,
                                        Action<> callback) {
  Push(SystemDialog::identifier, {title, message, ok, callback});
}

void CanvasManager::OpenSystemPopupConfirm(const std::string& title, const std::string& message, const std::string& yes,
                                           const std::string& no, Action<bool> callback) {
  Push(SystemDialog::identifier, {title, message, yes, no, callback});
}
