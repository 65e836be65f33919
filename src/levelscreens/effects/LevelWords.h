// LevelWords.h: texts that rise over a level where something has happened there: points, the names of tokens, and praise.
// They keep off each other, and cover neither the gun nor what the player has to read.
#pragma once
#include "engine/scene/Pool.h"
#include "levelscreens/effects/WordPlaces.h"

class BaseGun;
class CanvasGroup;
class Label;
struct ScoreTextInfo;

class LevelWords : public Component {
  FIELDS(LevelWords)
  Ref<Object> scoreTextContainer;  // the parent of all these texts
  Ref<Label> scoreTextObj;  // the template of points and names
  Ref<CanvasGroup> warning;  // another text, which stays readable

  void Awake() override;
  void Clear() { pool->DespawnAll(); }

  // Shows one of these texts, and takes it off the list. To be called once a frame, so that each text knows the place of the
  // one before.
  void ShowNext(std::vector<ScoreTextInfo>& waiting);
  void ShowCombo(Vec3 position, int combo);
  void ShowGapClear(Vec3 position);
  void ShowAceClear(Vec3 position);

  // The gun whose shot has caused something there. In a match that is the nearer one of the two.
  static BaseGun* GunNear(Vec3 position);

 private:
  void ShowPoints(const ScoreTextInfo& info);
  Object* Float(const Ref<Object>& text, Vec3 position, Vec2 size);
  // Texts of this size need this place, and room to rise.
  void Place(Object* word, Vec2 size, float rise);

  Ref<Pool> pool;
  Ref<Object> shownCombo;  // the latest combo text. The next one takes its place.
  Ref<Label> shownToken;  // the latest text about a token
  WordPlaces places;
};
