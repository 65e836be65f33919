// WordPlaces.h: keeps the words over a level apart. Each stands where it was called out, unless it would lie on another one or leave
// the window; then it moves aside, no farther than needed.
//
//   words.Put(text->object, {200, 60}, 50);  // so large, and it will rise by 50
#pragma once
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"

class Object;

class WordPlaces {
 public:
  // It stands in its parent, and is placed from the middle of that, as are the `things` that it leaves in sight. Its room is its own
  // until it is switched off.
  void Put(Object* word, Vec2 size, float rise, std::vector<Rect> things = {});

 private:
  struct Word {
    Ref<Object> object;
    Rect covers;
  };
  std::vector<Word> words;
};
