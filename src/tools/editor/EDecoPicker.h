// EDecoPicker.h: a panel with the pictures that a map can have. There is one panel for each kind: things on the ground, grounds,
// lines of paths, bridges and tunnels. A click on a picture puts it on the map. All kinds but things can also be given to many
// levels at once.
#pragma once
#include "engine/ui/Pointer.h"

class Image;
class InputField;
struct LevelConfig;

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
  Ref<InputField> inputLayer;  // The layer of the chosen thing.
  Ref<InputField> inputWidth;  // The width of the paths' lines.

  void Awake() override;
  void OnEnable() override;
  void OnItemClicked(const std::string& path);
  void OnLower() { ShiftLayer(-1); }
  void OnHigher() { ShiftLayer(1); }
  // Gives the map's present picture to all levels of the range that the designer has typed. Levels without a bridge get no look
  // of bridges, and the same holds for tunnels.
  void ApplyMulti();

 private:
  // The field of a level that holds the picture of this kind; nullptr for things, of which a map has many.
  static std::string* FieldOf(eDeco kind, LevelConfig& level);
  void ShiftLayer(int by);
  void ShowLayer();
  void ShowWidth();
  void OnLayerTyped(const std::string& text);
  void OnWidthTyped(const std::string& text);
};
