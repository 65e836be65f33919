// Adornments.h: what stands on a level's map beside its paths, or over them. The level's record says where.
#pragma once
#include "engine/scene/Component.h"

class Sprite;
class SpriteRenderer;
struct AdornmentInfo;

class BaseAdornment : public Component {
  FIELDS(BaseAdornment)
  int infoIndex = -1;  // in the level's record
  virtual void Setup(const AdornmentInfo& info);
};

// Chains pass below such a thing. It stays above them while a hammer is aimed.
class AdornmentOverPath : public BaseAdornment {
  FIELDS(AdornmentOverPath)
  Ref<SpriteRenderer> render;
  void OnEnable() override;
  // One of them hides what rolls there in this sorting order, so shots pass it.
  static bool Covers(Vec2 place, int layer);

 protected:
  void FitCover();

 private:
  void Lift();
  void Lower();
};

// A bridge covers the lower path where two paths cross.
class AdornmentBrigde : public AdornmentOverPath {
  FIELDS(AdornmentBrigde)
  Res<Sprite> gallery1, gallery2;  // its pictures in levels among the stars: a wide one, and the usual one
  void Setup(const AdornmentInfo& info) override;
};

class AdornmentTreeHole : public AdornmentOverPath {
  FIELDS(AdornmentTreeHole)
  Res<Sprite> gallery1;
  void Setup(const AdornmentInfo& info) override;
};

// A plant, for instance. Its picture belongs to the scenery of the level.
class AdornmentSpriteOnly : public BaseAdornment {
  FIELDS(AdornmentSpriteOnly)
  void Setup(const AdornmentInfo& info) override;
};
