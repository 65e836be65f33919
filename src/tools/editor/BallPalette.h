// BallPalette.h: what the next click on a ball paints: a ball, a cover, half a crystal, or a copy of a ball that was picked.
//
// Its balls are all that the game has a template for. Pictures that templates don't tell are authored in its layout.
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
  int index = 0;  // in the palette's list of this kind
  void OnPointerClick(PointerEvent& event) override;
};

class BallPalette : public Component {
  FIELDS(BallPalette)
  Map<BallStyle, Res<Sprite>> icons;
  std::vector<ECoverConfig> coverConfigs;
  Res<Sprite> unknown;            // of balls without a picture
  Ref<EPaletteItem> ball, cover, half;
  Color normalColor, selectedColor;
  std::vector<EBallConfig> ballConfigs;

  void Awake() override;
  void Select(EPaletteItem* item);
  void SelectBall(const FixedBallInfo& ball);  // picks a copy of it
  void DeselectAllBallUI();

  ePaint Selected() const { return selected; }
  // The chosen ball; none when something else is chosen, or nothing.
  const EBallConfig* SelectedBall() const;
  // Paints a ball with what is chosen. False when there is nothing to paint with.
  bool Paint(FixedBallInfo& ball) const;

  // None, and a log line, when the palette has no such ball or cover.
  Res<Sprite> IconOf(BallStyle style, BallStyle clearStyle) const;
  Res<Sprite> IconOf(ExtraObstacleType cover) const;
  static Res<Sprite> HalfOf(bool isRight, int color);  // of a crystal; none for one that takes its colour by chance

 private:
  void AddItem(const Ref<EPaletteItem>& like, ePaint kind, int index, const Res<Sprite>& icon, const std::string& word);
  void InitBallList();
  Ref<EPaletteItem> selectedItem;
  ePaint selected = ePaint::Nothing;
  FixedBallInfo picked;
};
