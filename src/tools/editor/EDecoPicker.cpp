// EDecoPicker.cpp: offers the pictures of one kind, and puts the one that was clicked on the map.
#include "tools/editor/EDecoPicker.h"

#include "engine/core/Text.h"
#include "engine/pictures/Atlas.h"
#include "engine/ui/Graphic.h"
#include "level/session/RollixController.h"
#include "tools/cheats/GameMenuCheat.h"
#include "tools/cheats/MapPictures.h"
#include "tools/editor/EHint.h"
#include "tools/editor/EQuestion.h"
#include "tools/levelfiles/LevelFiles.h"
#include "tools/pathtool/EditPathManager.h"
#include "tools/pathtool/MoveableManager.h"

ENUM_NAMES(eDeco)
FIELDS_OF(EBgItemUICellView, picture)
FIELDS_OF(EDecoPicker, kind, cell)
METHODS_OF(EDecoPicker, ApplyMulti)

namespace {
// All that differs between the kinds.
struct DecoKind {
  const char* folder;  // The beginning of its pictures' names.
  // The field of a level that holds the picture. Things have none, since a map has many of them.
  std::string* (*field)(LevelConfig& level);
  // Only a level with an adornment whose style begins so would show the picture. Empty if all levels do.
  const char* neededAdornment = "";

  bool IsShownIn(const LevelConfig& level) const {
    const std::string_view needed = neededAdornment;
    return needed.empty() || std::ranges::any_of(level.adornmentInfos,
                                                 [&](const AdornmentInfo& info) { return NameOf(info.style).starts_with(needed); });
  }
};

const DecoKind& Describe(eDeco kind) {
  static const Map<eDeco, DecoKind> kinds = {
      {eDeco::Things, {"MapBgItems/", nullptr}},
      {eDeco::Grounds, {"MapBgs/", [](LevelConfig& level) { return &level.customBg; }}},
      {eDeco::Lines, {"MapLines/", [](LevelConfig& level) { return &level.customLine; }}},
      {eDeco::Bridges, {"Path/Bridge_", [](LevelConfig& level) { return &level.customBridge; }, "Bridge"}},
      {eDeco::Tunnels, {"Path/Tunnel_", [](LevelConfig& level) { return &level.customTreeHole; }, "TreeHole"}}};
  return kinds.At(kind);
}
}  // namespace

void EBgItemUICellView::OnPointerClick(PointerEvent& event) {
  if (event.Primary()) GetInParents<EDecoPicker>()->OnItemClicked(path);
}

void EDecoPicker::Awake() {
  const std::string folder = Describe(kind).folder;
  for (const std::string& name : Atlas::Names(folder)) {
    if (name.starts_with("MapBgItems/Shape_")) continue;  // These shapes are drawn for the paths of one level.
    auto* made = Instantiate(cell->object, cell->object->Parent())->Get<EBgItemUICellView>();
    made->path = name.substr(folder.size());
    made->object->name = made->path;
    made->picture->SetSprite(Atlas::Find(name));
    made->object->GetOrAdd<EHint>()->text = Text::Replace(made->path, "_", " ");
  }
  cell->object->SetActive(false);
}

void EDecoPicker::OnItemClicked(const std::string& path) {
  if (!Tool().isEditing) return GameMenuCheat::I->Warn("Edit the map first: F2");
  const DecoKind& deco = Describe(kind);
  Tool().Change([&](LevelConfig& level) {
    if (deco.field) *deco.field(level) = path;
    else level.mapItems.emplace_back().spriteName = path;
  });
  if (!deco.field) MoveableManager::I->Select({eThing::MapItem, int(Tool().level.mapItems.size()) - 1});
}

// ---- Many levels

// The open level is left out: it has the picture already, and its file gets it with the next save.
static LevelFiles::BatchResult PutOnInMany(const DecoKind& deco, const std::string& picture, LevelRange range, int openLevel) {
  return LevelFiles::RunBatch([&] {
    const int changed = LevelFiles::ChangeEach(range, [&](int levelIndex, LevelConfig& level) {
      if (levelIndex != openLevel && deco.IsShownIn(level)) *deco.field(level) = picture;
    });
    return "Put on in " + LevelFiles::CountInWords(changed);
  });
}

void EDecoPicker::ApplyMulti() {
  GameMenuCheat& panel = *GameMenuCheat::I;
  const DecoKind& deco = Describe(kind);
  if (!Tool().isEditing || !deco.field) return;
  const std::optional<LevelRange> range = panel.Get<MapPictures>()->CaptureRange();
  if (!range) return;
  const std::string picture = *deco.field(Tool().level);
  Action<> apply = Do(this, [&deco, picture, range] {
    const LevelFiles::BatchResult result = PutOnInMany(deco, picture, *range, Session()->LevelIndex - 1);
    if (result.isWhole) GameMenuCheat::I->Tell(result.message);
    else GameMenuCheat::I->Warn(result.message);
  });
  panel.question->Ask(Text::Format("Shall {0} wear \"{1}\" too?", range->InWords(), picture) + LevelFiles::WAY_BACK,
                      {{"Do it", apply}, {"Cancel", {}}});
}
