// BallPalette.h: the palette of the level editor. The designer chooses a ball, a cover or half a crystal here, and then clicks on
// balls of the level to paint them with it. A right click on a ball of the level picks a copy of that ball instead.
//
// The palette offers all balls that the game has a template for. Where a template has no picture, the palette's layout names one.
#pragma once
#include "engine/ui/Pointer.h"
#include "gameplay/session/LevelConfig.h"

class Image;
class Sprite;

struct EBallConfig {
  FIELDS(EBallConfig)
  BallStyle type{}, clearType{};
  Res<Sprite> icon;
};
struct ECoverConfig {
  FIELDS(ECoverConfig)
  ExtraObstacleType type = ExtraObstacleType::None;
  Res<Sprite> icon;
};

enum class ePaint : int { Nothing, Ball, Cover, LeftHalf, RightHalf, Picked };

// One of the palette's items.
class EPaletteItem : public Component, public IPointerClick {
  FIELDS(EPaletteItem)
  Ref<Image> back, icon;
  ePaint kind = ePaint::Nothing;
  int index = 0;  // In the palette's list of this kind. For halves of crystals it is the color.
  void OnPointerClick(PointerEvent& event) override;
};

class BallPalette : public Component {
  FIELDS(BallPalette)
  Map<BallStyle, Res<Sprite>> icons;
  std::vector<ECoverConfig> coverConfigs;
  Res<Sprite> unknown;            // For balls without a picture.
  Ref<EPaletteItem> ball, cover, half;
  Color normalColor, selectedColor;
  std::vector<EBallConfig> ballConfigs;

  void Awake() override;
  void Select(EPaletteItem* item);             // A second click on the same item deselects it.
  void SelectBall(const FixedBallInfo& ball);  // From now on clicks paint copies of this ball.
  void DeselectAllBallUI();

  ePaint Selected() const { return selected; }
  // The chosen ball of the palette; nullptr if something else is chosen, or nothing.
  const EBallConfig* SelectedBall() const;
  // Paints a ball with what is chosen. Returns false if nothing is.
  bool Paint(FixedBallInfo& ball) const;

  // The picture of a ball or a cover. If the palette has none, both return nothing and log a warning.
  Res<Sprite> IconOf(BallStyle style, BallStyle clearStyle) const;
  Res<Sprite> IconOf(ExtraObstacleType cover) const;
  static Res<Sprite> HalfOf(bool isRight, int color);  // Half a crystal; nothing if its color is random.

 private:
  void AddItem(const Ref<EPaletteItem>& like, ePaint kind, int index, const Res<Sprite>& icon, const std::string& word);
  void InitBallList();
  void FindBalls();
  void AddBallItems();
  void AddCoverItems();
  void AddCrystalItems();
  Ref<EPaletteItem> selectedItem;
  ePaint selected = ePaint::Nothing;
  FixedBallInfo picked;
};
