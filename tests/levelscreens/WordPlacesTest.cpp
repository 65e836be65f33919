// Words over a level lie on no other one, and leave the window nowhere.
#include <gtest/gtest.h>

#include "engine/scene/Object.h"
#include "levelscreens/effects/WordPlaces.h"
#include "support/Bed.h"

TEST(WordPlaces, EachMovesAsideNoFartherThanNeeded) {
  Bed::Start();
  Object* window = Object::Create("Window");
  window->MakeRect();
  window->SetSize({1000, 2000});
  WordPlaces words;
  auto put = [&](Vec2 wanted, std::vector<Rect> things = {}) {
    Object* word = Object::Create("Word", window);
    word->MakeRect();
    word->SetAnchoredPosition(wanted);
    words.Put(word, {200, 60}, 40, std::move(things));
    return word;
  };
  auto expect = [](const Object* word, Vec2 place) {
    EXPECT_NEAR(word->AnchoredPosition().x, place.x, 0.5f);
    EXPECT_NEAR(word->AnchoredPosition().y, place.y, 0.5f);
  };
  Object* first = put({0, 0});
  expect(first, {0, 0});
  expect(put({0, 30}), {0, 100});     // above it: both rise
  expect(put({150, -10}), {200, -10});  // beside it
  expect(put({480, -500}), {400, -500});
  expect(put({-300, 900}), {-300, 680});  // below the bars
  expect(put({0, -300}, {{-50, -350, 100, 100}}), {0, -220});
  first->SetActive(false);
  expect(put({0, -10}), {0, -10});
}
