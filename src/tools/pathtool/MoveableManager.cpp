// MoveableManager.cpp: gives handles to the things on a map, and carries out commands on the selected one.
#include "tools/pathtool/MoveableManager.h"

#include "engine/animation/Skeleton.h"
#include "engine/physics/Collider.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Scene.h"
#include "level/bosses/BaseBoss.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/map/Adornments.h"
#include "level/map/MapItem.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"
#include "tools/pathtool/EditBridgePopup.h"
#include "tools/pathtool/EditPathManager.h"

FIELDS_OF(MoveableManager, handle, frame, bridgePopup)

namespace {
// Puts the figure of a boss on the map. The session itself shows bosses only while a level is played. Returns nullptr if the game
// has no such boss.
Object* ShowBoss(const BossInfos& info, Vec3 place, float opacity = 1) {
  const Ref<Object>* kind = RollixGlobalConfig::I->bossDict.Find(info.style);
  if (!kind || !*kind) return nullptr;
  Object* shown = GamePoolManager::OtherPool()->Spawn(*kind, place);
  shown->SetLocalScale((*kind)->LocalScale());
  Skeleton* figure = shown->Get<BaseBoss>()->figure;
  figure->SetActive(true);
  figure->Play(BaseBoss::idle, true);
  // The game sets this group's color when a boss begins to fight. So a boss that takes this pooled figure isn't faint.
  figure->object->GetOrAdd<SortingGroup>()->color = Color().WithAlpha(opacity);
  return shown;
}

// The rectangle that the thing covers on the map. Small things count as large enough to be pressed.
Rect AreaOf(Object* target) {
  constexpr float LEAST = 0.4f;  // Units of the world.
  Rect area = {target->Position().x, target->Position().y, 0, 0};
  if (auto* boss = target->Get<BaseBoss>()) {
    const Vec2 middle = Vec2(target->Position()) + boss->box->offset;
    area = {middle.x - boss->box->size.x / 2, middle.y - boss->box->size.y / 2, boss->box->size.x, boss->box->size.y};
  } else if (auto* picture = target->GetInChildren<SpriteRenderer>()) {
    area = picture->Bounds();
  }
  const Vec2 middle = area.Center();
  const Vec2 size = {std::max(area.width, LEAST), std::max(area.height, LEAST)};
  return {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
}
}  // namespace

// ---- All handles

void MoveableManager::Awake() {
  ManualSingletonMono::Awake();
  handle->object->SetActive(false);
  frame->object->SetActive(false);
  bridgePopup->Show(nullptr);
}

void MoveableManager::Add(size_t& count, const MapThing& thing, Object* target) {
  if (count == handles.size()) handles.push_back(Instantiate(handle->object, object)->Get<MoveableControl>());
  MoveableControl* control = handles[count++];
  control->thing = thing;
  control->target = target;
  control->object->SetPosition(target->Position());
  auto* box = control->Get<BoxCollider>();
  box->size = AreaOf(target).Size();
  control->object->SetActive(true);
  box->Refresh();
}

void MoveableManager::Setup(bool on) {
  // Handles are used again for other things, so the selection is remembered by what it was.
  std::optional<MapThing> selectedThing;
  if (selected) selectedThing = selected->thing;

  size_t count = 0;
  if (on) {
    for (MapItem* item : FindAll<MapItem>()) Add(count, {eThing::MapItem, item->configIndex}, item->object);
    for (BaseAdornment* adornment : FindAll<BaseAdornment>())
      Add(count, {eThing::Adornment, adornment->infoIndex}, adornment->object);
    const auto& guns = RollixController::I->gunHolders;
    for (int i = 0; i < int(guns.size()); i++) Add(count, {eThing::Gun, i}, guns[size_t(i)]);
    AddBosses(count);
  }
  for (size_t i = count; i < handles.size(); i++) handles[i]->object->SetActive(false);
  if (selectedThing) Select(*selectedThing);
}

// Shows each boss, and fainter copies of it at the places where it appears after a hit.
void MoveableManager::AddBosses(size_t& count) {
  constexpr float FAINT = 0.5f;
  const std::vector<BossInfos>& bosses = Tool().level.bossInfos;
  for (int i = 0; i < int(bosses.size()); i++) {
    const BossInfos& boss = bosses[size_t(i)];
    if (Object* shown = ShowBoss(boss, boss.GetPosition())) Add(count, {eThing::Boss, i}, shown);
    for (int place = 0; place < int(boss.places.size()); place++)
      if (Object* shown = ShowBoss(boss, boss.places[size_t(place)].GetPosition(), FAINT))
        Add(count, {eThing::BossPlace, i, place}, shown);
  }
}

// ---- The selected thing

void MoveableManager::Select(const MapThing& thing) {
  MoveableControl* found = nullptr;
  for (MoveableControl* control : handles)
    if (control->ActiveInTree() && control->thing == thing) found = control;
  Select(found);
}

void MoveableManager::Select(MoveableControl* control) {
  selected = control;
  if (control) Tool().ChooseNone();
  bridgePopup->Show(control ? control->target->Get<AdornmentBrigde>() : nullptr);
  OnSelectedChanged();
}

void MoveableManager::Update() {
  const bool isShown = selected && selected->target && Tool().isEditing;
  if (frame->object->ActiveSelf() != isShown) frame->object->SetActive(isShown);
  if (!isShown) return;
  selected->object->SetPosition(selected->target->Position());
  const Rect area = AreaOf(selected->target);
  frame->points = {area.Min(), {area.x, area.Top()}, area.Max(), {area.Right(), area.y}};
}

void MoveableManager::Delete() {
  if (!selected) return;
  const MapThing thing = selected->thing;
  if (thing.kind == eThing::Gun && Tool().level.towerInfos.size() < 2) return Tool().OnProblem("A level needs a place for the gun");
  Select(nullptr);
  Tool().Change([thing](LevelConfig& level) { thing.Erase(level); });
}

void MoveableManager::Double() {
  if (!selected) return;
  const MapThing thing = selected->thing;
  if (thing.IsBoss()) return AddPlace();
  if (thing.kind != eThing::MapItem) return;
  Tool().Change([thing](LevelConfig& level) {
    const MapItemConfig copy = level.mapItems.at(size_t(thing.index));
    level.mapItems.push_back(copy);
  });
  Select({eThing::MapItem, int(Tool().level.mapItems.size()) - 1});
}

// The new place lies below the last place of that boss, and is selected, so that the designer can drag it.
void MoveableManager::AddPlace() {
  static constexpr Vec3 ASIDE = {0, -1.5f, 0};
  if (Tool().level.bossInfos.empty()) return Tool().OnProblem("This level has no boss");
  const int index = selected && selected->thing.IsBoss() ? selected->thing.index : 0;
  Tool().Change([index](LevelConfig& level) {
    BossInfos& boss = level.bossInfos.at(size_t(index));
    const Vec3 last = boss.places.empty() ? boss.GetPosition() : boss.places.back().GetPosition();
    boss.places.emplace_back().SetPosition(last + ASIDE);
  });
  const int newest = int(Tool().level.bossInfos.at(size_t(index)).places.size()) - 1;
  Select({eThing::BossPlace, index, newest});
}

int MoveableManager::GetOrderInLayer() const {
  const int* layer = selected ? selected->thing.Layer(Tool().level) : nullptr;
  return layer ? *layer : 0;
}

void MoveableManager::SetOrderInLayer(int layer) {
  int* written = selected ? selected->thing.Layer(Tool().level) : nullptr;
  if (!written || *written == layer) return;
  Tool().BackupPathData();
  *written = layer;
  if (auto* picture = selected->target->GetInChildren<SpriteRenderer>()) picture->sortingOrder = layer;
}
