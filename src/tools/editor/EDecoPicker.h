// EDecoPicker.h: a panel with the pictures that a map can have. There is one panel for each kind: things on the ground, grounds,
// lines of paths, bridges and tunnels. A click on a picture puts it on the map. All kinds but things can also be given to many
// levels at once.
#pragma once
#include "engine/input/Pointer.h"

class Image;

ENUM(eDeco, Things, Grounds, Lines, Bridges, Tunnels)

class EBgItemUICellView : public Component, public IPointerClick {
  FIELDS(EBgItemUICellView)
  Ref<Image> picture;
  std::string path;  // The picture's name in the level's file.
  void OnPointerClick(PointerEvent& event) override;
};

class EDecoPicker : public Component {
  FIELDS(EDecoPicker)
  eDeco kind = eDeco::Things;
  Ref<EBgItemUICellView> cell;

  void Awake() override;
  void OnItemClicked(const std::string& path);
  // Gives the map's present picture to all levels of the range that the designer has typed. Levels without a bridge get no look
  // of bridges, and the same holds for tunnels.
  void ApplyMulti();
};
