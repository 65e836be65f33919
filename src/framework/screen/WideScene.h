// WideScene.h: lets the picture of a scene fill windows that are wider than a phone. The scene itself only grows with the
// height of the window. Beside it, to the window's edges, a second picture is drawn, the side picture. That is as large as
// the scene, lies a little over its edges, and is mirrored each time. Phones never load it. assets/Art/README.md tells how
// to draw side pictures.
//
//   <Image sprite="Home/Area_Shop" with="WideScene" side="Home/Area_Shop_Side" size="1440,2400"/>
//
// A picture that simply goes on, such as a string of flags, is its own side picture: with="WideScene" repeats="true".
//
// If the image keeps the aspect of its picture, the picture covers the whole rectangle of the image. On a phone all of the
// picture is seen; in wider windows the same part of it as on a phone. Without a side picture it covers any window.
#pragma once
#include "engine/render/Renderer.h"

class Sprite;

class WideScene : public Renderer {
  FIELDS(WideScene)
  std::string side;      // the name of the side picture
  bool repeats = false;  // The scene's own picture is drawn again beside it.
  bool mirrored = true;  // Every second copy is mirrored.

  void SetSide(const std::string& name);
  bool HasSide() const { return bool(picture); }
  void OnLoaded() override { SetSide(side); }
  void Start() override { OnRectChange(); }
  void OnRectChange() override;
  void Draw() override;

 private:
  // Begins to load the side picture, if the window needs it.
  void Fetch() const;
  // The picture that is drawn beside the scene. Null if the window isn't wider than the scene.
  const Sprite* Beside() const;
  Res<Sprite> picture;  // the side picture
  Vec3 ownScale;        // the scale in the layout; 0 before Start
};
