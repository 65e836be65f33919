/*
 * Finds a place for a word by treating it as a single point: whatever is in the way is enlarged by
 * the word's room, and the nearest point outside all of that wins. Put remembers the room of each
 * word, so that later ones avoid it.
 */
#include "gameplay/interface/WordPlaces.h"

#include <limits>

#include "engine/scene/Object.h"

// The nearest place is either right beside what is in the way, or in a corner between two such things.
static Vec2 NearestFree(Vec2 wanted, const Rect& room, const Rect& window, const std::vector<Rect>& others) {
  // Where its place may be, and where it would lie on others.
  Vec2 least = window.Min() - room.Min(), most = window.Max() - room.Max();
  // The lower limit wins if the room is larger than the window.
  Vec2 inside = {std::max(least.x, std::min(wanted.x, most.x)), std::max(least.y, std::min(wanted.y, most.y))};
  std::vector<Rect> taken;
  std::vector<float> across = {inside.x}, up = {inside.y};
  for (const Rect& other : others) {
    // With a room from -100 to 100, a thing from 50 to 130 blocks places from -50 to 230.
    Rect there = {other.x - room.Right(), other.y - room.Top(), other.width + room.width, other.height + room.height};
    taken.push_back(there);
    across.insert(across.end(), {there.x, there.Right()});
    up.insert(up.end(), {there.y, there.Top()});
  }
  auto isFree = [&](Vec2 place) {
    // Places to try lie right on these edges, so rounding must not make them count as taken.
    constexpr float TOUCH = 0.1f;
    bool isSeen = place.x >= least.x && place.x <= most.x && place.y >= least.y && place.y <= most.y;
    return isSeen && std::ranges::none_of(taken, [place](const Rect& there) {
      return place.x > there.x + TOUCH && place.x < there.Right() - TOUCH && place.y > there.y + TOUCH &&
             place.y < there.Top() - TOUCH;
    });
  };
  Vec2 best = inside;
  float way = std::numeric_limits<float>::max();
  for (float x : across)
    for (float y : up)
      if (float length = (Vec2(x, y) - wanted).Length(); length < way && isFree({x, y})) {
        best = {x, y};
        way = length;
      }
  // If no place is free, this is still the wanted one, moved into the window.
  return best;
}

void WordPlaces::Put(Object* word, Vec2 size, float rise, std::vector<Rect> things) {
  constexpr float BARS = 250;  // at the top
  // The word's own old room goes too, or it would be in its own way.
  std::erase_if(words, [word](const Word& each) { return !each.object || each.object == word || !each.object->ActiveInTree(); });
  for (const Word& other : words) things.push_back(other.covers);
  Vec2 all = word->Parent()->Size();
  // A size of 200 by 60 with a rise of 50 reaches from -30 to 80 in height.
  Rect room = {-size.x / 2, -size.y / 2, size.x, size.y + rise};  // around its place
  Vec2 place = NearestFree(word->AnchoredPosition(), room, {-all.x / 2, -all.y / 2, all.x, all.y - BARS}, things);
  word->SetAnchoredPosition(place);
  words.push_back({word, {place.x + room.x, place.y + room.y, room.width, room.height}});
}
