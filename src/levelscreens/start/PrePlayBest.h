// PrePlayBest.h: how far the player has come in the level whose card is open: stars and score, or what a win at the first try
// would bring.
#pragma once
#include "engine/scene/Component.h"

class Image;
class Label;
class TagHintRewards;

class PrePlayBest : public Component {
  FIELDS(PrePlayBest)
  Ref<Label> scoreText;
  std::vector<Ref<Image>> star;
  Ref<Object> firstTryTag;  // seen before the first try
  Ref<TagHintRewards> tagHintRewards;  // how much more events give for a win at the first try

  static bool IsFirstTry(int levelIndex);
  void Show(int levelIndex, int difficulty);
};
