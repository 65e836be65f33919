// BallPalette.cpp: the balls, covers and halves of crystals that a designer can paint with.
#include "tools/editor/BallPalette.h"

#include "engine/animation/Tween.h"
#include "engine/core/Log.h"
#include "engine/render/Atlas.h"
#include "engine/ui/Graphic.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "tools/editor/EHint.h"

// Builds the palette once from the templates of the game, then keeps one selection, which Paint
// applies to a ball. The lists ballConfigs and coverConfigs are completed before their items are
// made, because an item keeps only its kind and an index. Neither list may be reordered or
// shortened after that. A click on an item goes up to Select, which replaces the selection;
// SelectBall replaces it with a copied ball that has no item.
FIELDS_OF(EBallConfig, type, clearType, icon)
FIELDS_OF(ECoverConfig, type, icon)
FIELDS_OF(EPaletteItem, back, icon)
FIELDS_OF(BallPalette, icons, coverConfigs, unknown, ball, cover, half, normalColor, selectedColor)

void EPaletteItem::OnPointerClick(PointerEvent& event) {
  if (event.Primary()) GetInParents<BallPalette>()->Select(this);
}

void BallPalette::Awake() { InitBallList(); }

void BallPalette::InitBallList() {
  FindBalls();
  AddBallItems();
  AddCoverItems();
  AddCrystalItems();
  for (const auto& like : {ball, cover, half}) like->SetActive(false);  // They are only templates.
}

// Lists all balls that the game has a template for. Some come in several colors or groups, with an entry for each.
void BallPalette::FindBalls() {
  const RollixGlobalConfig& game = *RollixGlobalConfig::I;
  for (const EnumInfo::Member& member : NamesOf(BallStyle()).members) {
    auto style = BallStyle(member.value);
    if (!game.BallTemplate(style)) continue;
    if (IsColor(style)) {
      // A plain color has the same value in both fields, and AddBallItems then leaves out the
      // second word.
      ballConfigs.push_back({style, style, Atlas::Find("Balls/Icon_" + NameOf(style))});
    } else if (style == BallStyle::Diamonds) {
      // Here clearType carries the color: the position in the sprite list is cast to a BallStyle.
      // So the sprites have to be in the order of the colors in that enum. A color without any
      // sprite makes at(0) throw.
      for (int color = 0; color < int(game.spritesDiamondBalls.size()); color++)
        ballConfigs.push_back({style, BallStyle(color), game.spritesDiamondBalls[size_t(color)].sprites.at(0)});
    } else if (style == BallStyle::Sprite) {
      for (int color = 0; color < int(game.propellerBodySprites.size()); color++)
        ballConfigs.push_back({style, BallStyle(color), game.propellerBodySprites[size_t(color)]});
      ballConfigs.push_back({style, style, icons.Get(style, unknown)});  // This one gets a random color.
    } else if (style == BallStyle::Random) {
      // Random balls of one group that lie beside each other get the same color.
      for (int group : {0, 1}) ballConfigs.push_back({style, BallStyle(group), icons.Get(style, unknown)});
    } else if (style != BallStyle::Crystall) {  // Crystals are painted by halves, see below.
      ballConfigs.push_back({style, style, icons.Get(style, unknown)});
    }
  }
}

void BallPalette::AddBallItems() {
  for (int i = 0; i < int(ballConfigs.size()); i++) {
    const EBallConfig& config = ballConfigs[size_t(i)];
    std::string word = NameOf(config.type);
    // For Random balls clearType stands for a group and not for a color, so it gets words of its
    // own. Other entries with two different values name both, style first.
    if (config.type == BallStyle::Random) word += config.clearType == BallStyle::Orange ? ", group A" : ", group B";
    else if (config.type != config.clearType) word += ", " + NameOf(config.clearType);
    AddItem(ball, ePaint::Ball, i, config.icon, word);
  }
}

void BallPalette::AddCoverItems() {
  const RollixGlobalConfig& game = *RollixGlobalConfig::I;
  // Covers without a template have to go before the loop below hands out indexes; later, items
  // would point to the wrong cover.
  std::erase_if(coverConfigs, [&](const ECoverConfig& config) { return !game.ObstacleTemplate(config.type); });
  for (int i = 0; i < int(coverConfigs.size()); i++)
    AddItem(cover, ePaint::Cover, i, coverConfigs[size_t(i)].icon, NameOf(coverConfigs[size_t(i)].type));
}

void BallPalette::AddCrystalItems() {
  // Crystals have no list of entries, so the index of these items is the color itself. A color
  // without a picture still gets an item, with an empty sprite.
  for (ePaint side : {ePaint::LeftHalf, ePaint::RightHalf})
    for (int color = 0; color < COLOR_COUNT; color++)
      AddItem(half, side, color, HalfOf(side == ePaint::RightHalf, color),
              "Crystal, " + std::string(side == ePaint::RightHalf ? "back " : "front ") + NameOf(BallStyle(color)));
}

void BallPalette::AddItem(const Ref<EPaletteItem>& like, ePaint kind, int index, const Res<Sprite>& icon, const std::string& word) {
  // The copy gets the same parent as its template, so the place of each template in the layout
  // decides where its kind of item appears.
  auto* item = Instantiate(like->object, like->object->Parent())->Get<EPaletteItem>();
  item->object->name = word;
  item->kind = kind;
  item->index = index;
  item->icon->SetSprite(icon);
  item->back->SetColor(normalColor);
  item->object->GetOrAdd<EHint>()->text = word;
}

Res<Sprite> BallPalette::HalfOf(bool isRight, int color) {
  const RollixGlobalConfig& game = *RollixGlobalConfig::I;
  const auto& halves = isRight ? game.crytalRight : game.crytalLeft;
  // Callers may pass a value from a ball's data unchecked: negative or too large ones give no
  // picture.
  return color >= 0 && color < int(halves.size()) ? halves[size_t(color)] : nullptr;
}

// ---- Choosing

void BallPalette::DeselectAllBallUI() {
  // After SelectBall something is selected although no item is, hence the check.
  if (selectedItem) selectedItem->back->SetColor(normalColor);
  selectedItem = nullptr;
  selected = ePaint::Nothing;
}

void BallPalette::Select(EPaletteItem* item) {
  // Has to be read before DeselectAllBallUI clears selectedItem, or a second click would select
  // the item again instead of deselecting it.
  const bool wasSelected = selectedItem.Get() == item;
  DeselectAllBallUI();
  // A quick second click can come while the last pulse still runs. Without the reset, the new one
  // would start from a size in between and return to that.
  Tweens::Kill(item->icon->object);
  item->icon->object->SetLocalScale(1);
  // Two loops with Yoyo grow the icon to 1.05 and bring it back to 1.
  Tweens::Scale(item->icon->object, 1.05f, 0.1f).SetLoops(2, eLoopType::Yoyo);
  if (wasSelected) return;
  selectedItem = item;
  selected = item->kind;
  item->back->SetColor(selectedColor);
}

void BallPalette::SelectBall(const FixedBallInfo& ball) {
  DeselectAllBallUI();
  picked = ball;
  selected = ePaint::Picked;
}

const EBallConfig* BallPalette::SelectedBall() const {
  // The pointer leads into ballConfigs, so it holds only as long as that list isn't changed.
  return selected == ePaint::Ball && selectedItem ? &ballConfigs[size_t(selectedItem->index)] : nullptr;
}

bool BallPalette::Paint(FixedBallInfo& to) const {
  // Ball and Cover each change their own part and leave the other, so a designer can paint a ball
  // first and then put a cover on it.
  switch (selected) {
    case ePaint::Nothing: return false;
    case ePaint::Ball:
      to.style = SelectedBall()->type;
      to.clearStyle = SelectedBall()->clearType;
      break;
    case ePaint::Cover: to.obstacle = coverConfigs[size_t(selectedItem->index)].type; break;
    case ePaint::LeftHalf:
    case ePaint::RightHalf:
      // A ball without both colors starts with zeros, so the half that isn't painted yet has color
      // 0. A ball that has them keeps its other half.
      if (to.extraParams.size() < 2) to.extraParams.assign(4, 0);
      to.style = to.clearStyle = BallStyle::Crystall;
      // The comparison serves as the index: 0 is the left half, 1 the right one. Painting the
      // right half with color 3 on a new crystal gives 0, 3, 0, 0.
      to.extraParams[selected == ePaint::RightHalf] = selectedItem->index;
      break;
    case ePaint::Picked:
      to.style = picked.style;
      to.clearStyle = picked.clearStyle;
      to.obstacle = picked.obstacle;
      break;
  }
  return true;
}

// ---- Pictures

Res<Sprite> BallPalette::IconOf(BallStyle style, BallStyle clearStyle) const {
  // An entry that matches in both values wins at once. Otherwise the first entry of the same style
  // lends its picture, so a warning comes only for a style that the palette lacks.
  const EBallConfig* best = nullptr;
  for (const EBallConfig& config : ballConfigs) {
    if (config.type != style) continue;
    if (config.clearType == clearStyle) return config.icon;
    if (!best) best = &config;
  }
  if (best) return best->icon;
  Log::Warning("Not fount " + NameOf(style) + " - " + NameOf(clearStyle));
  return nullptr;
}

Res<Sprite> BallPalette::IconOf(ExtraObstacleType cover) const {
  for (const ECoverConfig& config : coverConfigs)
    if (config.type == cover) return config.icon;
  Log::Warning("Not fount obstacle" + NameOf(cover));
  return nullptr;
}
