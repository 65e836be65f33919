#include "menus/popups/FreePlace.h"

#include "engine/core/Clock.h"
#include "engine/input/Pointer.h"
#include "engine/lists/Masks.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseUIMenu.h"
#include "framework/menus/CanvasManager.h"
#include "level/guns/BaseGun.h"
#include "level/session/RollixController.h"
#include "menus/main/TopPanelMain.h"

FIELDS_OF(FreePlace)

namespace {
constexpr float FAINTEST = 0.1f;  // What is less opaque isn't seen.

// Something to read or to tap.
struct Thing {
  Rect place;
  float weight;  // how bad it is to hide it
};

Rect Common(const Rect& a, const Rect& b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(0.0f, std::min(a.Right(), b.Right()) - x), std::max(0.0f, std::min(a.Top(), b.Top()) - y)};
}
float Area(const Rect& rect) { return rect.width * rect.height; }

// What the player sees on the screen, from the front to the back. What lies behind a popup's dim background doesn't count.
class ThingsInFront {
 public:
  ThingsInFront(const Rect& screen, const Object* line) : screen(screen), line(line) {
    const bool isLevelSeen = Add(CanvasManager::UIRectTrans(), screen) && RollixController::IsInstanceValid();
    if (isLevelSeen) AddLevel();
  }

  // How much of all this a line at this place would hide.
  float HiddenBy(const Rect& place) const {
    float hidden = 0;
    for (const Thing& thing : things) {
      const float hiddenPart = Area(Common(place, thing.place)) / std::min(Area(place), Area(thing.place));
      hidden += thing.weight * std::min(1.0f, hiddenPart / PART_THAT_MATTERS);
    }
    return hidden;
  }

 private:
  static constexpr float BUTTON = 3, TEXT = 1, PICTURE = 0.1f, GUN = 3, BALL = 0.3f, OTHER_LINE = 3;
  static constexpr float SCROLLED = 0.7f;  // The player can move the content of a list away from the line.
  static constexpr float TOP_BAR = 0.1f;   // Coins and stars are always there, so the player misses them least for a moment.
  static constexpr float PART_THAT_MATTERS = 0.25f;  // If this part of a thing is hidden, it is as bad as if all of it were.

  // `view`: the part of the screen to which masks confine the object. Returns false if nothing behind the object is seen.
  bool Add(Object* object, Rect view) {
    const bool isSeen = object != line && object->ActiveInTree() && !object->Ending() && object->HasRect() &&
                        object->World().Determinant() != 0;
    if (!isSeen) return true;
    if (object->Get<FreePlace>()) {  // Another line, which may still be fading in.
      Add(object->WorldBounds(), OTHER_LINE);
      return true;
    }
    const auto* menu = object->Get<BaseUIMenu>();
    const auto* group = object->Get<CanvasGroup>();
    if ((menu && menu->IsClosing()) || (group && group->alpha < FAINTEST)) return true;

    const size_t thingsBefore = things.size();
    const int buttonsBefore = buttons;
    const auto* mask = object->Get<RectMask>();
    const Rect viewBelow = mask ? Common(view, mask->WorldRect()) : view;
    for (size_t i = object->Children().size(); i-- > 0;)
      if (!Add(object->Children()[i], viewBelow)) return false;
    const float part = mask ? SCROLLED : object->Get<TopPanelMain>() ? TOP_BAR : 1;
    for (size_t i = thingsBefore; i < things.size(); i++) things[i].weight *= part;
    return AddItself(object, view, buttons > buttonsBefore);
  }

  // A row with buttons can often be tapped as a whole, too. Then only these buttons and its texts must be seen.
  bool AddItself(Object* object, const Rect& view, bool hasButtons) {
    constexpr float PART_OF_BACKGROUNDS = 0.95f, LARGEST_BUTTON = 0.3f;  // of the screen
    const Rect place = Common(object->WorldBounds(), view);
    const auto* graphic = object->Get<Graphic>();
    const bool catchesTouches = graphic && graphic->Running() && graphic->catchesTouches &&
                                CanvasGroup::EffectOn(object).blocksTouches;
    if (catchesTouches && Area(place) > PART_OF_BACKGROUNDS * Area(screen)) return false;

    const bool isPicture = graphic && graphic->Running() && graphic->Alpha() > FAINTEST &&
                           Area(place) < LARGEST_BUTTON * Area(screen);
    if (isPicture) Add(place, PICTURE);
    const bool isButton = !hasButtons && object->Get<IPointerClick>() && Area(place) < LARGEST_BUTTON * Area(screen);
    if (isButton) {
      Add(place, BUTTON);
      buttons++;
    }
    auto* label = object->Get<Label>();
    const bool hasText = label && label->Running() && label->Alpha() > FAINTEST && !label->Shown().empty();
    if (hasText) Add(Common(object->World().ApplyRect(label->Arranged().Bounds()), view), TEXT);
    return true;
  }

  void AddLevel() {
    constexpr float BALL_SIZE = 80, GUN_SIZE = 260;  // units of the screen
    const float unit = screen.width / CanvasManager::UIRectTrans()->Size().x;
    const auto addAt = [&](Vec2 middle, float size, float weight) {
      Add(Common({middle.x - size * unit / 2, middle.y - size * unit / 2, size * unit, size * unit}, screen), weight);
    };
    for (const Vec3& ball : Session()->GetAllActiveBallPositions()) addAt(ball, BALL_SIZE, BALL);
    if (const BaseGun* gun = Session()->CurrentGun()) addAt(gun->object->Position(), GUN_SIZE, GUN);
  }

  void Add(const Rect& place, float weight) {
    if (Area(place) > 0) things.push_back({place, weight});
  }

  Rect screen;
  const Object* line;
  std::vector<Thing> things;
  int buttons = 0;  // among them
};
}  // namespace

void FreePlace::OnEnable() {
  MoveTo(BestHeight(std::nullopt));
  wanted = next = height;
  Get<CanvasGroup>()->alpha = 1;
  lookedAt = Clock::RealTime();
}

// The line leaves its place only for one that has been the best twice in a row, so that it doesn't run after things that move.
void FreePlace::Update() {
  constexpr double SECONDS_BETWEEN_LOOKS = 0.2;
  if (Clock::RealTime() - lookedAt > SECONDS_BETWEEN_LOOKS) {
    lookedAt = Clock::RealTime();
    const float best = BestHeight(next);
    if (best == wanted) next = best;
    wanted = best;
  }
  FadeOver();
}

// On its way the line would cross what it must not hide. So it fades, and appears again at the next place.
void FreePlace::FadeOver() {
  constexpr float SECONDS_TO_FADE = 0.12f;
  const float step = Clock::RealDeltaTime() / SECONDS_TO_FADE;
  float& alpha = Get<CanvasGroup>()->alpha;
  if (height == next) alpha = std::min(1.0f, alpha + step);
  else if (alpha > 0) alpha = std::max(0.0f, alpha - step);
  else MoveTo(next);
}

// Where the line hides least; among equal places the lowest. `present`: the height that it has, which it keeps unless another one is
// clearly better.
float FreePlace::BestHeight(std::optional<float> present) const {
  constexpr float STEP = 20, LOWER_MARGIN = 24, UPPER_MARGIN = 8, COST_OF_HEIGHT = 0.3f, WORTH_MOVING = 0.4f;
  const Object* area = object->Parent();
  const Rect screen = area->WorldBounds();
  const float unit = screen.width / area->Size().x;  // in the world
  const ThingsInFront things(screen, object);
  const Vec2 size = object->Size();
  const auto costAt = [&](float lowerEdge) {
    const Rect place = {screen.Center().x - size.x * unit / 2, screen.y + lowerEdge * unit, size.x * unit, size.y * unit};
    return things.HiddenBy(place) + COST_OF_HEIGHT * lowerEdge / area->Size().y;
  };

  float best = present.value_or(LOWER_MARGIN);
  float least = costAt(best) - (present ? WORTH_MOVING : 0);
  const float highest = area->Size().y - size.y - UPPER_MARGIN;
  for (float tried = LOWER_MARGIN; tried < highest + STEP; tried += STEP) {
    const float place = std::min(tried, highest);
    const float cost = costAt(place);
    if (cost >= least) continue;
    best = place;
    least = cost;
  }
  return best;
}

void FreePlace::MoveTo(float lowerEdge) {
  height = lowerEdge;
  object->SetAnchoredPosition({0, lowerEdge + object->Size().y / 2});
}
