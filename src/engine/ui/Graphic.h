// Graphic.h: base of the widgets that are seen: pictures and texts. Their rectangle is their object's.
#pragma once
#include "engine/render/Renderer.h"
#include "engine/ui/Layout.h"

class Mesh;
class Sprite;
class Texture;
enum class eFill : int;

class Graphic : public Renderer {
  FIELDS(Graphic)
  bool catchesTouches = true;  // in layouts: beside a component that takes them, unless told
  Color stateTint;  // set by the button of this graphic while it is pressed or off; multiplies the colour

  // Is this point of its own space part of it? Asked for points inside its rectangle.
  virtual bool Covers(Vec2 point) const { return true; }
  void SetColor(Color to) { color = to; }
  void SetAlpha(float alpha) { color.a = alpha; }
  float Alpha() const { return color.a; }
};

ENUM(eImageType, Simple, Sliced, Tiled, Filled)

class Image : public Graphic, public ILayoutSize {
  FIELDS(Image)
  Res<Sprite> sprite;  // none: a plain rectangle
  eImageType type = eImageType::Sliced;  // without a border the same as Simple
  bool preserveAspect = false;
  float borderScale = 1;                 // of the border of sliced ones and the tiles of tiled ones
  eFill fillMethod{};  // horizontal
  float fillAmount = 1;
  int fillOrigin = 0;
  bool fillClockwise = true;
  Res<Sprite> stateSprite;  // as stateTint: shown in place of the other

  const Res<Sprite>& Shown() const { return stateSprite ? stateSprite : sprite; }
  void SetSprite(const Res<Sprite>& to) { sprite = to; }
  void SetFill(float amount) { fillAmount = amount; }
  // Takes the size of its picture.
  void SetNativeSize();

  void Draw() override;
  float PreferredSize(int axis) const override;

 protected:
  // False when there is nothing to see.
  bool AddShape(Mesh& mesh) const;
};

// RawImage: shows a whole texture, or a part of it that may move.
class RawImage : public Graphic {
  FIELDS(RawImage)
  Res<Texture> texture;
  Rect part = {0, 0, 1, 1};  // of the texture; beyond 0 to 1 it repeats as the texture does

  void Draw() override;
};
