// WordPlaces.cpp: finds the nearest free place for a text.
#include "levelscreens/effects/WordPlaces.h"

#include <limits>

#include "engine/scene/Object.h"

static bool IsInside(const Rect& rect, Vec2 place) {
  constexpr float TOLERANCE = 0.1f;  // Texts may touch.
  const bool isInWidth = place.x > rect.x + TOLERANCE && place.x < rect.Right() - TOLERANCE;
  const bool isInHeight = place.y > rect.y + TOLERANCE && place.y < rect.Top() - TOLERANCE;
  return isInWidth && isInHeight;
}

// The nearest place to `wanted` where a text lies inside of `window` and on none of the `others`. `room` is what the text
// covers if it stands at {0, 0}.
static Vec2 NearestFree(Vec2 wanted, const Rect& room, const Rect& window, const std::vector<Rect>& others) {
  const Vec2 lowest = window.Min() - room.Min();
  const Vec2 highest = window.Max() - room.Max();
  const Vec2 inWindow = {std::max(lowest.x, std::min(wanted.x, highest.x)), std::max(lowest.y, std::min(wanted.y, highest.y))};

  // For each of the others: the places at which the text would lie on it. The nearest free place is at the edge of such a
  // rectangle, or in a corner between two of them. So only their edges have to be tried.
  std::vector<Rect> forbidden;
  std::vector<float> triedX = {inWindow.x};
  std::vector<float> triedY = {inWindow.y};
  for (const Rect& other : others) {
    const Rect places = {other.x - room.Right(), other.y - room.Top(), other.width + room.width, other.height + room.height};
    forbidden.push_back(places);
    triedX.insert(triedX.end(), {places.x, places.Right()});
    triedY.insert(triedY.end(), {places.y, places.Top()});
  }

  Vec2 best = inWindow;
  float shortestWay = std::numeric_limits<float>::max();
  for (float x : triedX) {
    for (float y : triedY) {
      const Vec2 place = {x, y};
      const float way = (place - wanted).Length();
      const bool isInWindow = x >= lowest.x && x <= highest.x && y >= lowest.y && y <= highest.y;
      if (way >= shortestWay || !isInWindow) continue;
      const bool isFree = std::ranges::none_of(forbidden, [place](const Rect& rect) { return IsInside(rect, place); });
      if (!isFree) continue;
      best = place;
      shortestWay = way;
    }
  }
  return best;
}

void WordPlaces::Put(Object* word, Vec2 size, float rise, std::vector<Rect> keepFree) {
  constexpr float HEIGHT_OF_BARS = 250;  // at the top of the screen
  std::erase_if(words,
                [word](const Word& other) { return !other.object || other.object == word || !other.object->ActiveInTree(); });
  for (const Word& other : words) keepFree.push_back(other.covers);
  const Vec2 screen = word->Parent()->Size();
  const Rect window = {-screen.x / 2, -screen.y / 2, screen.x, screen.y - HEIGHT_OF_BARS};
  const Rect room = {-size.x / 2, -size.y / 2, size.x, size.y + rise};
  const Vec2 place = NearestFree(word->AnchoredPosition(), room, window, keepFree);
  word->SetAnchoredPosition(place);
  words.push_back({word, {place.x + room.x, place.y + room.y, room.width, room.height}});
}
