#include "menus/main/MessageMenu.h"

#include <algorithm>

#include "engine/animation/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "menus/main/MainMenu.h"

ENUM_NAMES(eMessageText)
FIELDS_OF(MessageMenu, Rect, TextMessage)

void MessageMenu::Show(eMessageText type, const std::vector<std::string>& paramValues) {
  auto* open = dynamic_cast<MessageMenu*>(BaseMenu::GetMenu(identifier));
  if (open && open->ActiveInTree()) open->ShowMessage(type, paramValues);
  else BaseMenu::Show(identifier, {type, paramValues}, {.isPlaySound = false});
}

void MessageMenu::Awake() { originAnchor = Rect->AnchoredPosition(); }

void MessageMenu::Init(const MenuParams& initParams) {
  ShowMessage(initParams.Get<eMessageText>(0), initParams.Get<std::vector<std::string>>(1));
}

// How far above the screen's lower edge: the lowest place on the page in which nothing is pressed, else right above the tabs.
static float FindRoom(const Object* menu, Vec2 size) {
  constexpr float ABOVE_TABS = 206, HIGHEST = 640, STEP = 20;
  BaseUIMenu* page = CanvasManager::GetCurrentMenuByLayer(eUILayer::Menu);
  if (!page) return ABOVE_TABS;
  Rect screen = menu->WorldBounds();
  float unit = screen.height / menu->Size().y, tabs = screen.y + ABOVE_TABS * unit;
  std::vector<Rect> taken;
  auto add = [&](const Component* widget) {
    if (Rect bounds = widget->object->WorldBounds(); bounds.Center().y > tabs) taken.push_back(bounds);
  };
  std::ranges::for_each(page->object->GetAllInChildren<Pressable>(), add);
  std::ranges::for_each(page->object->GetAllInChildren<InputField>(), add);
  for (float height = ABOVE_TABS; height < HIGHEST; height += STEP) {
    Rect place(screen.Center().x - size.x * unit / 2, screen.y + height * unit, size.x * unit, size.y * unit);
    if (std::ranges::none_of(taken, [&](const Rect& other) { return other.Overlaps(place); })) return height;
  }
  return ABOVE_TABS;
}

void MessageMenu::ShowMessage(eMessageText type, const std::vector<std::string>& paramValues) {
  TermValues values;
  for (size_t i = 0; i < paramValues.size(); i++) values.Set("ValueMessage" + std::to_string(i + 1), paramValues[i]);
  TextMessage->SetTerm("Message" + NameOf(type) + "_Name", values);

  Tweens::Kill(Rect.Get());
  CanvasGroup* group = Rect->Get<CanvasGroup>();
  Tweens::Kill(group);
  // It ends where nothing is used: on the top bar while a popup is open, whose panel may begin right below; at home above the button to
  // the next level; else on the page, where it has room.
  constexpr float WAY = 200, TO_TOP_BAR = 230, ABOVE_LEVEL = 740;
  float end = MainMenu::IsHomeInFront() ? ABOVE_LEVEL : FindRoom(object, Rect->Size());
  float start = CanvasManager::IsPopupShown() ? originAnchor.y + TO_TOP_BAR : end - WAY + Rect->Size().y / 2 - object->Size().y;
  Rect->SetAnchoredPosition({originAnchor.x, start});
  group->alpha = 1;
  Tweens::MoveAnchoredY(Rect, start + WAY, 1).SetEase(eEase::InOutSine).SetRealTime();
  crLeave.Stop();
  crLeave = StartRoutine(CRLeave());
}

// Not by a tween alone: who goes to another screen meanwhile ends them all.
Routine MessageMenu::CRLeave() {
  constexpr float FADING = 0.5f;
  co_await RealSeconds(2);
  Tweens::Fade(Rect->Get<CanvasGroup>(), 0, FADING).SetEase(eEase::Linear).SetRealTime();
  co_await RealSeconds(FADING);
  BaseMenu::Hide(identifier, {.isPlaySound = false});
}
