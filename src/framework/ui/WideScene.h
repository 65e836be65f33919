// WideScene.h: in a window wider than a phone a scene grows with the height alone, and beside it a side picture of its own goes on to
// the edges. That is as large as the scene, lies a little over its edges, and is mirrored each time. Phones never load it. How
// side pictures are drawn stands in assets/Art/README.md.
//
//   <Image sprite="Home/Area_Shop" with="WideScene" side="Home/Area_Shop_Side" size="1440,2400"/>
//
// What simply goes on, as a string of flags, is its own side picture: with="WideScene" repeats="true". A picture that keeps its aspect
// also covers its rectangle: on a phone all of it, in wider windows as much of it as a phone has. Without a side picture it covers all
// of any window.
#pragma once
#include "engine/render/Renderer.h"

class Sprite;

class WideScene : public Renderer {
  FIELDS(WideScene)
  std::string side;
  bool repeats = false;
  bool mirrored = true;  // each time

  void SetSide(const std::string& name);
  bool HasSide() const { return bool(picture); }
  void OnLoaded() override { SetSide(side); }
  void Start() override { OnRectChange(); }
  void OnRectChange() override;
  void Draw() override;

 private:
  void Fetch() const;
  const Sprite* Beside() const;  // none where the window is no wider than the scene
  Res<Sprite> picture;
  Vec3 ownScale;  // of a picture that covers; none before Start
};
