// Graphic.h: what is seen of the interface: base of pictures and texts. Each fills the rectangle of its object.
#pragma once
#include "engine/render/Renderer.h"
#include "engine/ui/Layout.h"

class Mesh;
class Sprite;
class Texture;
enum class eFill : int;
struct Fill;

class Graphic : public Renderer {
  FIELDS(Graphic)
  // Touches end here rather than at what lies behind. Where a layout doesn't say it, that is so if a component beside it
  // takes touches.
  bool catchesTouches = true;
  Color stateTint;  // is multiplied with the color; set by a button that is pressed or switched off

  // True if a point of its own space belongs to it. Asked only for points inside its rectangle.
  virtual bool Covers(Vec2 point) const { return true; }
  void SetColor(Color to) { color = to; }
  void SetAlpha(float alpha) { color.a = alpha; }
  float Alpha() const { return color.a; }
};

// Sliced: its border keeps its size. Tiled: it repeats. Filled: only a part of it is seen, as in a bar that shows a
// progress.
ENUM(eImageType, Simple, Sliced, Tiled, Filled)

// Image: a picture.
class Image : public Graphic, public ILayoutSize {
  FIELDS(Image)
  Res<Sprite> sprite;                    // none: a plain rectangle
  eImageType type = eImageType::Sliced;  // A sprite without a border looks the same as with Simple.
  bool preserveAspect = false;           // keeps the sprite's shape, unless a border lets it stretch
  float borderScale = 1;                 // of the border, or of the tiles
  // For Filled, as in Fill (SpriteShapes.h).
  eFill fillMethod{};  // Horizontal
  float fillAmount = 1;
  int fillOrigin = 0;
  bool fillClockwise = true;
  Res<Sprite> stateSprite;  // is shown in place of the other; set by a button that is pressed or switched off

  const Res<Sprite>& Shown() const { return stateSprite ? stateSprite : sprite; }
  void SetSprite(const Res<Sprite>& to) { sprite = to; }
  void SetFill(float amount) { fillAmount = amount; }
  // Gives the object the size of the sprite.
  void SetNativeSize();

  void Draw() override;
  float PreferredSize(eAxis axis) const override;

 protected:
  // Adds what is seen to a mesh. False if that is nothing.
  bool AddShape(Mesh& mesh) const;

 private:
  void AddPicture(Mesh& mesh, const Sprite& picture, const Rect& rect, const Fill& fill) const;
};

// RawImage: shows a whole texture, or a part of it that may move.
class RawImage : public Graphic {
  FIELDS(RawImage)
  Res<Texture> texture;
  Rect part = {0, 0, 1, 1};  // of the texture. Beyond 0 to 1 it shows what the texture's eWrap says.

  void Draw() override;
};
