// BallPalette.cpp: the balls, covers and halves of crystals that a designer can paint with.
#include "tools/ballrows/BallPalette.h"

#include "engine/core/Log.h"
#include "engine/pictures/Atlas.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"
#include "level/balls/BallStyle.h"
#include "level/config/RollixGlobalConfig.h"
#include "tools/editor/EHint.h"

FIELDS_OF(EBallConfig, type, clearType, icon)
FIELDS_OF(ECoverConfig, type, icon)
FIELDS_OF(EPaletteItem, back, icon)
FIELDS_OF(BallPalette, icons, coverConfigs, unknown, ball, cover, half, normalColor, selectedColor)

void EPaletteItem::OnPointerClick(PointerEvent& event) {
  // The item only reports the click. The palette decides, as it alone knows which item was
  // selected before.
  if (event.Primary()) GetInParents<BallPalette>()->Select(this);
}

// ---- What it offers

// Some balls come in several colors or groups, with an entry for each.
void BallPalette::FindBalls() {
  const RollixGlobalConfig& game = *RollixGlobalConfig::I;
  for (const EnumInfo::Member& member : NamesOf(BallStyle()).members) {
    const auto style = BallStyle(member.value);
    const std::string name = NameOf(style);
    // The index of a picture doubles as its color: picture 2 belongs to BallStyle(2). So the
    // game's pictures must stand in the order of the colors in BallStyle.
    auto addColored = [&](int color, const Res<Sprite>& icon) {
      ballConfigs.push_back({style, BallStyle(color), icon, name + ", " + NameOf(BallStyle(color))});
    };
    if (!game.BallTemplate(style)) continue;
    if (IsColor(style)) {
      ballConfigs.push_back({style, style, Atlas::Find("Balls/Icon_" + name), name});
    } else if (style == BallStyle::Diamonds) {
      for (int color = 0; color < int(game.spritesDiamondBalls.size()); color++)
        addColored(color, game.spritesDiamondBalls[size_t(color)].sprites.at(0));
    } else if (style == BallStyle::Sprite) {
      for (int color = 0; color < int(game.propellerBodySprites.size()); color++)
        addColored(color, game.propellerBodySprites[size_t(color)]);
      // Its clearType is its own style, which tells it apart from the colored entries above.
      ballConfigs.push_back({style, style, icons.Get(style, unknown), name});  // This one gets a random color.
    } else if (style == BallStyle::Random) {
      // Random balls of one group that lie beside each other get the same color. Levels number the groups from 0.
      ballConfigs.push_back({style, BallStyle(0), icons.Get(style, unknown), name + ", group A"});
      ballConfigs.push_back({style, BallStyle(1), icons.Get(style, unknown), name + ", group B"});
    } else if (style != BallStyle::Crystall) {  // Crystals are painted by halves, see below.
      ballConfigs.push_back({style, style, icons.Get(style, unknown), name});
    }
  }
}

void BallPalette::InitBallList() {
  // The list must be complete before the loop below. The brushes and item->ball keep the addresses
  // of its entries, and a later push_back could move them.
  FindBalls();
  for (const EBallConfig& config : ballConfigs) {
    EPaletteItem* item = AddItem(ball, config.icon, config.words, [&config](FixedBallInfo& painted) {
      painted.style = config.type;
      painted.clearStyle = config.clearType;
    });
    item->ball = &config;
  }
  // Covers that the game has no template for are dropped from the list itself, so IconOf doesn't
  // find them either.
  std::erase_if(coverConfigs, [](const ECoverConfig& config) { return !RollixGlobalConfig::I->ObstacleTemplate(config.type); });
  // A cover's brush sets nothing but the obstacle, so the ball below keeps its style and color.
  for (const ECoverConfig& config : coverConfigs)
    AddItem(cover, config.icon, NameOf(config.type), [type = config.type](FixedBallInfo& painted) { painted.obstacle = type; });
  for (eCrystalHalf side : {eCrystalHalf::Left, eCrystalHalf::Right})
    for (int color = 0; color < COLOR_COUNT; color++) AddCrystalHalf(side, color);
  // Hidden only after the copies are made, because AddItem doesn't switch its copies on.
  for (const auto& like : {ball, cover, half}) like->SetActive(false);  // They are only templates.
}

void BallPalette::AddCrystalHalf(eCrystalHalf side, int color) {
  constexpr size_t NUMBERS_OF_CRYSTAL = 4;
  const std::string place = side == eCrystalHalf::Left ? "front " : "back ";
  AddItem(half, HalfOf(side, color), "Crystal, " + place + NameOf(BallStyle(color)), [side, color](FixedBallInfo& painted) {
    // A ball without numbers for both halves starts with four zeros: painting color 3 on its left
    // half gives 3, 0, 0, 0. A crystal that has them keeps its other half.
    if (painted.extraParams.size() < 2) painted.extraParams.assign(NUMBERS_OF_CRYSTAL, 0);
    painted.style = painted.clearStyle = BallStyle::Crystall;
    painted.extraParams[size_t(side)] = color;
  });
}

EPaletteItem* BallPalette::AddItem(const Ref<EPaletteItem>& like, const Res<Sprite>& icon, const std::string& words,
                                   EPaletteItem::Brush paint) {
  // The copy goes under the template's parent, so balls, covers and halves each land in the part
  // of the layout where their template lies.
  auto* item = Instantiate(like->object, like->object->Parent())->Get<EPaletteItem>();
  item->object->name = words;
  item->paint = std::move(paint);
  item->icon->SetSprite(icon);
  item->back->SetColor(normalColor);
  item->object->GetOrAdd<EHint>()->text = words;
  return item;
}

// ---- Choosing

void BallPalette::DeselectAllBallUI() {
  // After a copy was picked with SelectBall, no item is lit, but there is still a brush to drop.
  if (selectedItem) selectedItem->back->SetColor(normalColor);
  selectedItem = nullptr;
  brush = nullptr;
}

void BallPalette::Select(EPaletteItem* item) {
  // Must be read before DeselectAllBallUI, which empties selectedItem. Otherwise a second click
  // would select the item again instead of leaving it deselected.
  const bool wasSelected = selectedItem.Get() == item;
  DeselectAllBallUI();
  // A click may come while the last pulse still runs. Stopping it and going back to 1 keeps the
  // item from staying enlarged.
  Tweens::Kill(item->icon->object);
  item->icon->object->SetLocalScale(1);
  // Two loops of 0.1 seconds: up to 1.05 and back to 1.
  Tweens::Scale(item->icon->object, 1.05f, 0.1f).SetLoops(2, eLoopType::Yoyo);
  if (wasSelected) return;
  selectedItem = item;
  brush = item->paint;
  item->back->SetColor(selectedColor);
}

void BallPalette::SelectBall(const FixedBallInfo& picked) {
  // No item is selected for a copied ball, so SelectedBall returns nullptr: clicks paint the copy,
  // but Shift + click asks for a ball of the palette, and adding to a row gives an orange one.
  DeselectAllBallUI();
  // The brush holds its own copy, so it paints the same even after the picked ball was changed or
  // removed.
  brush = [picked](FixedBallInfo& painted) {
    painted.style = picked.style;
    painted.clearStyle = picked.clearStyle;
    painted.obstacle = picked.obstacle;
    painted.extraParams = picked.extraParams;  // Such as the halves of a crystal.
  };
}

void BallPalette::Paint(FixedBallInfo& painted) const {
  if (brush) brush(painted);
}

// ---- Pictures

Res<Sprite> BallPalette::HalfOf(eCrystalHalf side, int color) {
  const RollixGlobalConfig& game = *RollixGlobalConfig::I;
  const auto& halves = side == eCrystalHalf::Right ? game.crytalRight : game.crytalLeft;
  return color >= 0 && color < int(halves.size()) ? halves[size_t(color)] : nullptr;
}

Res<Sprite> BallPalette::IconOf(BallStyle style, BallStyle clearStyle) const {
  // The first entry of the right style, in case none has the right color or group as well. A
  // random ball of group 2, for example, matches neither group A (0) nor B (1) and gets the
  // picture of group A, without a warning.
  const EBallConfig* best = nullptr;
  for (const EBallConfig& config : ballConfigs) {
    if (config.type != style) continue;
    if (config.clearType == clearStyle) return config.icon;
    if (!best) best = &config;
  }
  if (best) return best->icon;
  // Reached only if no entry has this style. That is so for crystals, which FindBalls leaves out;
  // their pictures come from HalfOf.
  Log::Warning("Not fount " + NameOf(style) + " - " + NameOf(clearStyle));
  return nullptr;
}

Res<Sprite> BallPalette::IconOf(ExtraObstacleType wanted) const {
  for (const ECoverConfig& config : coverConfigs)
    if (config.type == wanted) return config.icon;
  Log::Warning("Not fount obstacle" + NameOf(wanted));
  return nullptr;
}
