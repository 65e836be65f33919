#include "menus/main/MessageMenu.h"

#include <algorithm>

#include "engine/core/DeviceInfo.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/util/ReadingTime.h"
#include "menus/main/MainMenu.h"
#include "services/server/LostConnection.h"

ENUM_NAMES(eMessageText)
FIELDS_OF(MessageMenu, Rect, TextMessage)

void MessageMenu::Show(eMessageText type, const std::vector<std::string>& paramValues) {
  const bool isNetworkToBlame = type == eMessageText::ErrorAPI && !DeviceInfo::Online();
  if (isNetworkToBlame) type = eMessageText::ConnectProblem;
  auto* open = dynamic_cast<MessageMenu*>(BaseMenu::GetMenu(identifier));
  if (open && open->ActiveInTree()) open->ShowMessage(type, paramValues);
  else BaseMenu::Show(identifier, {type, paramValues}, {.isPlaySound = false});
}

void MessageMenu::Awake() { originAnchor = Rect->AnchoredPosition(); }

void MessageMenu::Init(const MenuParams& initParams) {
  ShowMessage(initParams.Get<eMessageText>(0), initParams.Get<std::vector<std::string>>(1));
}

constexpr float HEIGHT_OF_TABS = 206;  // at the lower edge of the main menu, in units

// Everything on a page that the player can tap or write in, above the tabs.
static std::vector<Rect> UsedPlaces(const BaseUIMenu* page, float upperEdgeOfTabs) {
  std::vector<Rect> places;
  const auto add = [&](const Component* widget) {
    const Rect bounds = widget->object->WorldBounds();
    if (bounds.Center().y > upperEdgeOfTabs) places.push_back(bounds);
  };
  std::ranges::for_each(page->object->GetAllInChildren<Pressable>(), add);
  std::ranges::for_each(page->object->GetAllInChildren<InputField>(), add);
  return places;
}

// Where a message of this size covers nothing that the player can use: its height above the screen's lower edge, in units.
// The lowest such place is taken. If there is none, the message stands right above the tabs.
static float FindRoom(const Object* menu, Vec2 size) {
  constexpr float HIGHEST = 640, STEP = 20;
  const BaseUIMenu* page = CanvasManager::GetCurrentMenuByLayer(eUILayer::Menu);
  if (!page) return HEIGHT_OF_TABS;
  const Rect screen = menu->WorldBounds();
  const float unit = screen.height / menu->Size().y;  // in the world
  const std::vector<Rect> usedPlaces = UsedPlaces(page, screen.y + HEIGHT_OF_TABS * unit);
  for (float height = HEIGHT_OF_TABS; height < HIGHEST; height += STEP) {
    const Rect place(screen.Center().x - size.x * unit / 2, screen.y + height * unit, size.x * unit, size.y * unit);
    const bool isFree = std::ranges::none_of(usedPlaces, [&](const Rect& used) { return used.Overlaps(place); });
    if (isFree) return height;
  }
  return HEIGHT_OF_TABS;
}

void MessageMenu::ShowMessage(eMessageText type, const std::vector<std::string>& paramValues) {
  TermValues values;
  for (size_t i = 0; i < paramValues.size(); i++) values.Set("ValueMessage" + std::to_string(i + 1), paramValues[i]);
  const std::string term = "Message" + NameOf(type) + "_Name";
  TextMessage->SetTerm(type == eMessageText::ConnectProblem ? LostConnection::TermOf(term) : term, values);

  Tweens::Kill(Rect.Get());
  CanvasGroup* group = Rect->Get<CanvasGroup>();
  Tweens::Kill(group);
  group->alpha = 1;
  const float start = StartOfWay();
  Rect->SetAnchoredPosition({originAnchor.x, start});
  Tweens::MoveAnchoredY(Rect, start + WAY, 1).SetEase(eEase::InOutSine).SetRealTime();
  crLeave.Stop();
  crLeave = StartRoutine(CRLeave());
}

// The message ends where it covers nothing that the player can use. While a popup is open, that is the bar at the top,
// because the popup may begin right below it. At home it is above the button that plays on. Any other page is searched for
// room.
float MessageMenu::StartOfWay() const {
  constexpr float FROM_ORIGIN_TO_TOP_BAR = 230, ABOVE_PLAY_BUTTON = 740;
  if (CanvasManager::IsPopupShown()) return originAnchor.y + FROM_ORIGIN_TO_TOP_BAR;
  const float end = MainMenu::IsHomeInFront() ? ABOVE_PLAY_BUTTON : FindRoom(object, Rect->Size());
  return end - WAY + Rect->Size().y / 2 - object->Size().y;
}

// Doesn't wait for the tween: if the player goes to another screen meanwhile, all tweens end.
Routine MessageMenu::CRLeave() {
  constexpr double SHORTEST_SECONDS = 2;
  constexpr float FADING_SECONDS = 0.5f;
  co_await RealSeconds(std::max(SHORTEST_SECONDS, ReadingTime::Of(TextMessage->Shown())));
  Tweens::Fade(Rect->Get<CanvasGroup>(), 0, FADING_SECONDS).SetEase(eEase::Linear).SetRealTime();
  co_await RealSeconds(FADING_SECONDS);
  BaseMenu::Hide(identifier, {.isPlaySound = false});
}
