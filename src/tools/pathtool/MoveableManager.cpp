// MoveableManager.cpp: lets the designer drag, turn, scale, add and delete the things on a map.
#include "tools/pathtool/MoveableManager.h"

#include "engine/animation/Skeleton.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Scene.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/chain/Adornments.h"
#include "gameplay/chain/MapItem.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/LevelBosses.h"
#include "tools/pathtool/EditBridgePopup.h"
#include "tools/pathtool/EditPathManager.h"

FIELDS_OF(MoveableControl)
FIELDS_OF(MoveableManager, handle, frame, bridgePopup)

namespace {
float Step(float value, float step) { return std::nearbyint(value / step) * step; }
bool HasLayer(eThing kind) { return kind == eThing::MapItem || kind == eThing::Adornment; }

// Puts the figure of a boss on the map. The session itself shows bosses only while a level is played.
Object* ShowBoss(const BossInfos& info, Vec3 place, float alpha = 1) {
  const Ref<Object>* kind = RollixGlobalConfig::I->bossDict.Find(info.style);
  if (!kind || !*kind) return nullptr;
  Object* shown = GamePoolManager::OtherPool()->Spawn(*kind, place);
  shown->SetLocalScale((*kind)->LocalScale());
  Skeleton* figure = shown->Get<BaseBoss>()->figure;
  figure->SetActive(true);
  figure->Play(BaseBoss::idle, true);
  for (auto* part : shown->GetAllInChildren<SpriteRenderer>(true)) part->color.a = alpha;
  return shown;
}

// Each boss has a list of places at which it appears after a hit. Handles count the places of all bosses through. This finds the
// boss to which the place with such an index belongs, and the place's index in the list of that boss.
std::pair<BossInfos*, size_t> FindPlace(LevelConfig& level, int index) {
  size_t left = size_t(index);
  for (BossInfos& boss : level.bossInfos) {
    if (left < boss.places.size()) return {&boss, left};
    left -= boss.places.size();
  }
  return {};
}

// The rectangle that the thing covers on the map.
Rect AreaOf(Object* target) {
  constexpr Vec2 LEAST = {0.4f, 0.4f};
  Vec2 size = LEAST, middle = target->Position();
  if (auto* boss = target->Get<BaseBoss>()) {
    size = boss->box->size;
    middle += boss->box->offset;
  } else if (auto* picture = target->GetInChildren<SpriteRenderer>()) {
    return picture->Bounds();
  }
  return Rect(middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y);
}
}  // namespace

// ---- One thing

void MoveableControl::OnWorldPress(Vec2 at) {
  MoveableManager::I->Select(this);
  const bool canTurn = kind == eThing::MapItem || kind == eThing::Adornment;
  const bool canScale = kind == eThing::MapItem;
  mode = Move;
  if (Input::KeyHeld(eKey::R)) mode = canTurn ? Turn : Move;
  else if (Input::KeyHeld(eKey::S)) mode = canScale ? Scale : Move;
  offset = Vec2(target->Position()) - at;
  before = at;
  turned = target->Angle();
  scaled = target->LocalScale().x;
  needBackUp = true;
}

void MoveableControl::OnWorldDrag(Vec2 at) {
  constexpr float DEGREES = -10, GROWTH = 0.4f;  // For each unit of the world that the mouse moves to the right.
  constexpr float SMALLEST = 0.3f, LARGEST = 2;
  const float way = at.x - before.x;
  before = at;
  if (!target) return;
  const bool hasMoved = way != 0 || (at + offset - target->Position()).LengthSquared() >= 1e-10f;
  if (needBackUp && !hasMoved) return;  // A click alone keeps no step for Undo.
  if (needBackUp) Tool().BackupPathData();
  needBackUp = false;
  if (mode == Move) {
    Vec3 place = Vec3(at + offset, target->Position().z);
    target->SetPosition(HandControl::Snaps() ? HandControl::SnapToGrid(place, 0.1f) : place);
  } else if (mode == Turn) {
    turned += way * DEGREES;
    target->SetAngle(HandControl::Snaps() ? Step(turned, 5) : turned);
  } else {
    scaled = Clamp(scaled + way * GROWTH, SMALLEST, LARGEST);
    target->SetLocalScale(HandControl::Snaps() ? Step(scaled, 0.05f) : scaled);
  }
  MoveableManager::I->Write(*this);
}

// ---- All of them

void MoveableManager::Awake() {
  ManualSingletonMono::Awake();
  handle->object->SetActive(false);
  frame->object->SetActive(false);
  bridgePopup->Show(nullptr);
}

void MoveableManager::Add(size_t& count, eThing kind, int index, Object* target) {
  constexpr Vec2 SMALLEST = {0.4f, 0.4f};
  if (count == handles.size()) handles.push_back(Instantiate(handle->object, object)->Get<MoveableControl>());
  MoveableControl* made = handles[count++];
  made->kind = kind;
  made->index = index;
  made->target = target;
  made->object->SetPosition(target->Position());
  Rect seen = AreaOf(target);
  auto* box = made->Get<BoxCollider>();
  box->size = {std::max(seen.width, SMALLEST.x), std::max(seen.height, SMALLEST.y)};
  made->object->SetActive(true);
  box->Refresh();
}

void MoveableManager::Setup(bool on) {
  // Handles are used again for other things, so the selection is remembered by what it was.
  const bool hadSelection = bool(selected);
  const eThing selectedKind = hadSelection ? selected->kind : eThing::MapItem;
  const int selectedIndex = hadSelection ? selected->index : 0;

  size_t count = 0;
  if (on) {
    for (MapItem* item : FindAll<MapItem>()) Add(count, eThing::MapItem, item->configIndex, item->object);
    for (BaseAdornment* adornment : FindAll<BaseAdornment>())
      Add(count, eThing::Adornment, adornment->infoIndex, adornment->object);
    const auto& guns = RollixController::I->gunHolders;
    for (int i = 0; i < int(guns.size()); i++) Add(count, eThing::Gun, i, guns[size_t(i)]);
    AddBosses(count);
  }
  for (size_t i = count; i < handles.size(); i++) handles[i]->object->SetActive(false);
  if (hadSelection) Select(selectedKind, selectedIndex);
}

// Shows each boss, and fainter copies of it at the places where it appears after a hit.
void MoveableManager::AddBosses(size_t& count) {
  constexpr float FAINT = 0.5f;
  const std::vector<BossInfos>& bosses = Tool().level.bossInfos;
  int placeIndex = 0;  // Counts the places of all bosses through.
  for (int i = 0; i < int(bosses.size()); i++) {
    const BossInfos& boss = bosses[size_t(i)];
    if (Object* shown = ShowBoss(boss, boss.GetPosition())) Add(count, eThing::Boss, i, shown);
    for (const LevelPlace& place : boss.places) {
      if (Object* shown = ShowBoss(boss, place.GetPosition(), FAINT)) Add(count, eThing::BossPlace, placeIndex, shown);
      placeIndex++;
    }
  }
}

void MoveableManager::Select(eThing kind, int index) {
  MoveableControl* found = nullptr;
  for (MoveableControl* thing : handles)
    if (thing->ActiveInTree() && thing->kind == kind && thing->index == index) found = thing;
  Select(found);
}

void MoveableManager::Select(MoveableControl* thing) {
  selected = thing;
  if (thing) Tool().ChooseNone();
  bridgePopup->Show(thing ? thing->target->Get<AdornmentBrigde>() : nullptr);
  OnSelectedChanged();
}

void MoveableManager::Update() {
  bool shows = selected && selected->target && Tool().isEditing;
  if (frame->object->ActiveSelf() != shows) frame->object->SetActive(shows);
  if (!shows) return;
  Object* target = selected->target;
  selected->object->SetPosition(target->Position());
  Rect seen = AreaOf(target);
  frame->points = {seen.Min(), {seen.x, seen.Top()}, seen.Max(), {seen.Right(), seen.y}};
  if (EQuestion::IsOpen()) return;
  if (Input::KeyDown(eKey::Delete)) return Delete();
  if (Input::KeyDown(eKey::D) && (Input::KeyHeld(eKey::LeftControl) || Input::KeyHeld(eKey::RightControl))) Double();
}

void MoveableManager::Delete() {
  if (!selected) return;
  LevelConfig& level = Tool().level;
  eThing kind = selected->kind;
  int index = selected->index;
  if (kind == eThing::Gun && level.towerInfos.size() < 2) return Tool().OnProblem("A level needs a place for the gun");
  Tool().BackupPathData();
  switch (kind) {
    case eThing::MapItem: level.mapItems.erase(level.mapItems.begin() + index); break;
    case eThing::Adornment: level.adornmentInfos.erase(level.adornmentInfos.begin() + index); break;
    case eThing::Gun: level.towerInfos.erase(level.towerInfos.begin() + index); break;
    case eThing::Boss:
      level.bossInfos.erase(level.bossInfos.begin() + index);
      LevelBosses::OnRemoved(level);
      break;
    case eThing::BossPlace: {
      auto [boss, place] = FindPlace(level, index);
      boss->places.erase(boss->places.begin() + std::ptrdiff_t(place));
      break;
    }
  }
  selected = nullptr;
  Tool().Reload();
}

void MoveableManager::Double() {
  if (!selected) return;
  if (selected->kind == eThing::Boss || selected->kind == eThing::BossPlace) return AddPlace();
  if (selected->kind != eThing::MapItem) return;
  Tool().BackupPathData();
  std::vector<MapItemConfig>& items = Tool().level.mapItems;
  items.push_back(MapItemConfig(items.at(size_t(selected->index))));
  selected->index = int(items.size()) - 1;  // Reload then selects the copy.
  Tool().Reload();
}

// The new place belongs to the selected boss, or else to the first one. It lies below that boss's last place, and is selected, so
// that the designer can drag it.
void MoveableManager::AddPlace() {
  constexpr Vec3 ASIDE = {0, -1.5f, 0};
  LevelConfig& level = Tool().level;
  if (level.bossInfos.empty()) return Tool().OnProblem("This level has no boss");
  BossInfos* boss = &level.bossInfos.front();
  if (selected && selected->kind == eThing::Boss) boss = &level.bossInfos.at(size_t(selected->index));
  else if (selected && selected->kind == eThing::BossPlace) boss = FindPlace(level, selected->index).first;
  Tool().BackupPathData();
  LevelPlace place;
  place.SetPosition((boss->places.empty() ? boss->GetPosition() : boss->places.back().GetPosition()) + ASIDE);
  boss->places.push_back(place);
  int index = -1;
  for (const BossInfos& each : level.bossInfos) {
    index += int(each.places.size());
    if (&each == boss) break;
  }
  selected = nullptr;
  Tool().Reload();
  Select(eThing::BossPlace, index);
}

void MoveableManager::Write(const MoveableControl& thing) {
  LevelConfig& level = Tool().level;
  const Object* target = thing.target;
  const size_t index = size_t(thing.index);
  switch (thing.kind) {
    case eThing::MapItem: {
      MapItemConfig& item = level.mapItems.at(index);
      item.p = target->Position();
      item.a = target->LocalAngles();
      item.s = target->LocalScale();
      break;
    }
    case eThing::Adornment: {
      AdornmentInfo& info = level.adornmentInfos.at(index);
      info.SetPosition(target->Position());
      info.r = int(std::lround(target->Angle()));
      break;
    }
    case eThing::Gun: level.towerInfos.at(index).SetPosition(target->Position()); break;
    case eThing::Boss: level.bossInfos.at(index).SetPosition(target->Position()); break;
    case eThing::BossPlace: {
      auto [boss, place] = FindPlace(level, thing.index);
      boss->places.at(place).SetPosition(target->Position());
      break;
    }
  }
}

int MoveableManager::GetOrderInLayer() const {
  if (!selected || !HasLayer(selected->kind)) return 0;
  const LevelConfig& level = Tool().level;
  return selected->kind == eThing::MapItem ? level.mapItems.at(size_t(selected->index)).l
                                           : level.adornmentInfos.at(size_t(selected->index)).layer;
}

void MoveableManager::SetOrderInLayer(int layer) {
  if (!selected || !HasLayer(selected->kind) || layer == GetOrderInLayer()) return;
  Tool().BackupPathData();
  LevelConfig& level = Tool().level;
  if (selected->kind == eThing::MapItem) level.mapItems.at(size_t(selected->index)).l = layer;
  else level.adornmentInfos.at(size_t(selected->index)).layer = layer;
  if (auto* picture = selected->target->GetInChildren<SpriteRenderer>()) picture->sortingOrder = layer;
}
