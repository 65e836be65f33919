// BallPalette.h: the palette of the level editor. The designer chooses a ball, a cover or half a crystal here, and then clicks on
// balls of the level to paint them with it. A right click on a ball of the level picks a copy of that ball instead.
//
// The palette offers all balls that the game has a template for. Where a template has no picture, the palette's layout names one.
#pragma once
#include <functional>

#include "engine/input/Pointer.h"
#include "level/config/LevelConfig.h"

class Image;
class Sprite;

// A ball that the palette offers.
struct EBallConfig {
  FIELDS(EBallConfig)
  BallStyle type{};
  BallStyle clearType{};  // The color or the group of this ball. The same as `type` if balls of this type don't differ.
  Res<Sprite> icon;
  std::string words;  // For the designer.
};
struct ECoverConfig {
  FIELDS(ECoverConfig)
  ExtraObstacleType type = ExtraObstacleType::None;
  Res<Sprite> icon;
};

// A crystal has two halves with a color each. They are the first two numbers of its extraParams. Designers read "front" and "back".
enum class eCrystalHalf : size_t { Left, Right };

// One of the palette's items.
class EPaletteItem : public Component, public IPointerClick {
  FIELDS(EPaletteItem)
  using Brush = std::function<void(FixedBallInfo& ball)>;
  Ref<Image> back, icon;
  Brush paint;  // Makes a ball of the level look like this item.
  const EBallConfig* ball = nullptr;  // For covers and halves of crystals there is none.
  void OnPointerClick(PointerEvent& event) override;
};

class BallPalette : public Component {
  FIELDS(BallPalette)
  Map<BallStyle, Res<Sprite>> icons;
  std::vector<ECoverConfig> coverConfigs;
  Res<Sprite> unknown;  // For balls without a picture.
  Ref<EPaletteItem> ball, cover, half;  // The templates of the items.
  Color normalColor, selectedColor;
  std::vector<EBallConfig> ballConfigs;  // All balls that it offers.

  void Awake() override { InitBallList(); }
  void Select(EPaletteItem* item);  // A second click on the same item deselects it.
  void SelectBall(const FixedBallInfo& ball);  // From now on clicks paint copies of this ball.
  void DeselectAllBallUI();

  bool HasBrush() const { return bool(brush); }  // Has the designer chosen something to paint with?
  void Paint(FixedBallInfo& ball) const;  // Does nothing without it.
  // The chosen ball of the palette; nullptr if something else is chosen, or nothing.
  const EBallConfig* SelectedBall() const { return selectedItem ? selectedItem->ball : nullptr; }

  // The picture of a ball or a cover. If the palette has none, both return nothing and log a warning.
  Res<Sprite> IconOf(BallStyle style, BallStyle clearStyle) const;
  Res<Sprite> IconOf(ExtraObstacleType cover) const;
  static Res<Sprite> HalfOf(eCrystalHalf half, int color);  // Nothing if the color is random.

 private:
  void InitBallList();
  void FindBalls();
  void AddCrystalHalf(eCrystalHalf half, int color);
  EPaletteItem* AddItem(const Ref<EPaletteItem>& like, const Res<Sprite>& icon, const std::string& words,
                        EPaletteItem::Brush paint);

  EPaletteItem::Brush brush;  // What clicks paint now. Empty if nothing is chosen.
  Ref<EPaletteItem> selectedItem;  // None also while clicks paint copies of a ball.
};
