// WordPlaces.h: keeps the texts that appear over a level apart. A text that would lie on another one, or leave the window,
// moves aside, no farther than needed.
//
//   words.Put(text->object, {200, 60}, 50);  // The text is 200 units wide and 60 high, and will rise by 50.
#pragma once
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"

class Object;

class WordPlaces {
 public:
  // Moves a text to its place. It also leaves the rectangles in `keepFree` uncovered. All places are measured from the
  // middle of the text's parent. No other text comes there until this one is switched off.
  void Put(Object* word, Vec2 size, float rise, std::vector<Rect> keepFree = {});

 private:
  struct Word {
    Ref<Object> object;
    Rect covers;  // with the room that it needs to rise
  };
  std::vector<Word> words;
};
