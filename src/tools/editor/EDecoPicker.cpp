// EDecoPicker.cpp: offers the pictures of one kind, and puts the one that was clicked on the map.
#include "tools/editor/EDecoPicker.h"

#include "engine/core/Text.h"
#include "engine/render/Atlas.h"
#include "engine/ui/InputField.h"
#include "tools/cheats/GameMenuCheat.h"
#include "tools/editor/EHint.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/LevelFiles.h"
#include "tools/pathtool/EditPathManager.h"
#include "tools/pathtool/MoveableManager.h"

ENUM_NAMES(eDeco)
FIELDS_OF(EBgItemUICellView, picture)
FIELDS_OF(EDecoPicker, kind, cell, Optional(inputLayer), Optional(inputWidth))
METHODS_OF(EDecoPicker, OnLower, OnHigher, ApplyMulti)

namespace {
constexpr const char* FOLDERS[] = {"MapBgItems/", "MapBgs/", "MapLines/", "Path/Bridge_", "Path/Tunnel_"};
}  // namespace

void EBgItemUICellView::OnPointerClick(PointerEvent& event) {
  if (event.Primary()) GetInParents<EDecoPicker>()->OnItemClicked(path);
}

void EDecoPicker::Awake() {
  std::string folder = FOLDERS[int(kind)];
  for (const std::string& name : Atlas::Names(folder)) {
    if (name.starts_with("MapBgItems/Shape_")) continue;  // These shapes are drawn for the paths of one level.
    auto* made = Instantiate(cell->object, cell->object->Parent())->Get<EBgItemUICellView>();
    made->path = name.substr(folder.size());
    made->object->name = made->path;
    made->picture->SetSprite(Atlas::Find(name));
    made->object->GetOrAdd<EHint>()->text = Text::Replace(made->path, "_", " ");
  }
  cell->object->SetActive(false);
  if (inputLayer) inputLayer->onChanged.Add(this, &EDecoPicker::OnLayerTyped);
  if (!inputWidth) return;
  inputWidth->onChanged.Add(this, &EDecoPicker::OnWidthTyped);
  inputWidth->onEndEdit.Add(this, &EDecoPicker::ShowWidth);
}

void EDecoPicker::OnEnable() {
  Listen(MoveableManager::OnSelectedChanged, &EDecoPicker::ShowLayer);
  Listen(Tool().OnReloaded, &EDecoPicker::ShowWidth);
  ShowLayer();
  ShowWidth();
}

std::string* EDecoPicker::FieldOf(eDeco kind, LevelConfig& level) {
  switch (kind) {
    case eDeco::Things: return nullptr;
    case eDeco::Grounds: return &level.customBg;
    case eDeco::Lines: return &level.customLine;
    case eDeco::Bridges: return &level.customBridge;
    case eDeco::Tunnels: return &level.customTreeHole;
  }
  return nullptr;
}

void EDecoPicker::OnItemClicked(const std::string& path) {
  if (!Tool().isEditing) return GameMenuCheat::I->Tell("Edit the map first: F2", true);
  Tool().BackupPathData();
  if (std::string* field = FieldOf(kind, Tool().level)) *field = path;
  else Tool().level.mapItems.emplace_back().spriteName = path;
  Tool().Reload();
  if (kind == eDeco::Things) MoveableManager::I->Select(eThing::MapItem, int(Tool().level.mapItems.size()) - 1);
}

// ---- Layer of the chosen thing, width of the lines

void EDecoPicker::ShowLayer() {
  if (inputLayer && MoveableManager::I) inputLayer->SetText(std::to_string(MoveableManager::I->GetOrderInLayer()), false);
}
void EDecoPicker::ShiftLayer(int by) {
  MoveableManager::I->SetOrderInLayer(MoveableManager::I->GetOrderInLayer() + by);
  ShowLayer();
}
void EDecoPicker::OnLayerTyped(const std::string& text) {
  if (auto layer = Text::ToInt(text); layer && std::abs(*layer) < 1000) MoveableManager::I->SetOrderInLayer(int(*layer));
}

void EDecoPicker::ShowWidth() {
  if (inputWidth && !inputWidth->Focused()) inputWidth->SetText(Text::Number(Tool().level.customLineSize, "0.##"), false);
}
void EDecoPicker::OnWidthTyped(const std::string& text) {
  auto width = Text::ToFloat(text);
  if (!width || *width < 0 || *width > 5 || !Tool().isEditing || !inputWidth->Focused()) return;
  Tool().BackupPathData();
  Tool().level.customLineSize = float(*width);
  Tool().Reload();
}

// ---- Many levels

// Does the level have anything that would show a picture of this kind?
static bool HasPlaceFor(eDeco kind, const LevelConfig& level) {
  std::string_view adornment;
  if (kind == eDeco::Bridges) adornment = "Bridge";
  else if (kind == eDeco::Tunnels) adornment = "TreeHole";
  else return true;
  return std::ranges::any_of(level.adornmentInfos,
                             [&](const AdornmentInfo& info) { return NameOf(info.style).starts_with(adornment); });
}

void EDecoPicker::ApplyMulti() {
  std::string* chosen = FieldOf(kind, Tool().level);
  auto range = GameMenuCheat::I->CaptureRange();
  if (!range || !chosen || !Tool().isEditing) return;
  Action<> apply = Do(this, [this, range, value = *chosen] {
    const LevelFiles::BatchResult result = LevelFiles::RunBatch([&] {
      int changed = 0;
      for (int index : LevelFiles::OwnIndexesIn(*range)) {
        LevelConfig level = LevelFiles::Load(LevelFiles::OwnPath(index));
        if (!HasPlaceFor(kind, level)) continue;
        *FieldOf(kind, level) = value;
        changed += LevelFiles::Replace(LevelFiles::OwnPath(index), level);
      }
      return "Put on in " + LevelFiles::CountInWords(changed);
    });
    GameMenuCheat::I->Tell(result.message, !result.isWhole);
  });
  GameMenuCheat::I->question->Ask(
      Text::Format("Shall {0} wear \"{1}\" too?", LevelFiles::RangeInWords(*range), *chosen) + LevelFiles::WAY_BACK,
      {{"Do it", apply}, {"Cancel", {}}});
}
