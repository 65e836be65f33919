// EDecoPicker.h: the pictures that a map can wear. A click puts one on the map; all but things can also be given to many levels.
#pragma once
#include "engine/ui/Pointer.h"

class Image;
class InputField;
struct LevelConfig;

ENUM(eDeco, Things, Grounds, Lines, Bridges, Tunnels)

class EBgItemUICellView : public Component, public IPointerClick {
  FIELDS(EBgItemUICellView)
  Ref<Image> picture;
  std::string path;  // as the record names it
  void OnPointerClick(PointerEvent& event) override;
};

class EDecoPicker : public Component {
  FIELDS(EDecoPicker)
  eDeco kind = eDeco::Things;
  Ref<EBgItemUICellView> cell;
  Ref<InputField> inputLayer;  // of the chosen thing
  Ref<InputField> inputWidth;  // of the lines

  void Awake() override;
  void OnEnable() override;
  void OnItemClicked(const std::string& path);
  void OnLower() { ShiftLayer(-1); }
  void OnHigher() { ShiftLayer(1); }
  // To all levels of the range that the panel's box holds, as far as they have something to wear it.
  void ApplyMulti();

 private:
  // The record's field for this kind.
  static std::string* FieldOf(eDeco kind, LevelConfig& level);
  void ShiftLayer(int by);
  void ShowLayer();
  void ShowWidth();
  void OnLayerTyped(const std::string& text);
  void OnWidthTyped(const std::string& text);
};
