// Adornments.h: things that stand on a level's map beside its paths. Designers move them in the level editor, and the level's
// record keeps their places.
#pragma once
#include "gameplay/balls/BaseBall.h"

class BoxCollider;
class Skeleton;
class Sprite;
class SpriteRenderer;
struct DecoInfo;

class BaseMoveable : public Component {
  FIELDS(BaseMoveable)
  // The level editor has moved, turned or scaled it: writes that into the record.
  virtual void Move() {}
  virtual int GetOrderInLayer() const { return 0; }
  virtual void SetOrderInLayer(int layer) {}
};

class BaseAdornment : public BaseMoveable {
  FIELDS(BaseAdornment)
  int infoIndex = -1;  // in the level's record, whose lists may grow
  AdornmentInfo& adornmentInfo() const;
  virtual void Setup(const AdornmentInfo& info, const DecoInfo* config);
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
  Res<Sprite> gallery1, gallery2;  // its pictures in levels among the stars
  void Setup(const AdornmentInfo& info, const DecoInfo* config) override;
};

class AdornmentTreeHole : public AdornmentOverPath {
  FIELDS(AdornmentTreeHole)
  Res<Sprite> gallery1;
  void Move() override;
  void Setup(const AdornmentInfo& info, const DecoInfo* config) override;
};

// A snowman grows with the snow that is thrown at it. When it is full, it counts as collected.
class AdornmentSnowMan : public BaseAdornment {
  FIELDS(AdornmentSnowMan)
  Ref<Skeleton> skeleton;
  Ref<Object> hitFx;
  int animIndex = 5;
  int snowCollected = 0;
  bool isLive = false;

  bool CheckFull() const { return snowCollected >= 12; }
  int GetAnimIndexOnSnowCollected() const { return snowCollected / 3 + 1; }
  void Setup(const AdornmentInfo& info, const DecoInfo* config) override;
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnSubCollect(AdornmentSnowMan* snowMan);
  void OnAnimationEnd();
  SpecialAction finishing;  // It is full, and counts in a moment. The verdict on the level waits for that.
};

class AdornmentSpriteOnly : public BaseAdornment {
  FIELDS(AdornmentSpriteOnly)
  void Setup(const AdornmentInfo& info, const DecoInfo* config) override;
};

class MapItem : public BaseMoveable {
  FIELDS(MapItem)
  int configIndex = -1;  // in the level's record, whose lists may grow
  ::MapItemConfig& MapItemConfig() const;
  void SetData(int index);
  void Fit();  // to the screen
  void Awake() override;
  void Move() override;
  int GetOrderInLayer() const override;
  void SetOrderInLayer(int layer) override;

 private:
  Ref<SpriteRenderer> renderer;
};
