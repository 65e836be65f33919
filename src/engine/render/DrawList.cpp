#include "engine/render/DrawList.h"

#include "engine/render/Batch.h"
#include "engine/render/SpriteMask.h"

namespace {
struct Item {
  uint64_t key;       // layer, order, depth
  uint32_t sequence;  // of being switched on
  Renderer* renderer;
  bool operator<(const Item& other) const { return key != other.key ? key < other.key : sequence < other.sequence; }
};
std::vector<Item> items;
std::vector<SortingGroup*> groups;
std::vector<SpriteMask*> masks;
uint32_t nextSequence = 0;
int64_t frameNumber = 0;
bool removed = false, masksNeeded = false;

uint64_t KeyOf(const Renderer& renderer) {
  uint64_t order = uint64_t(Clamp(renderer.sortingOrder, -(1 << 23), (1 << 23) - 1) + (1 << 23));
  // Turns a float's bits into a number that sorts alike. Far ones come first.
  float z = -renderer.object->Position().z + 0.0f;
  uint32_t bits;
  std::memcpy(&bits, &z, sizeof bits);
  bits ^= bits >> 31 ? 0xffffffffu : 0x80000000u;
  return uint64_t(renderer.sortingLayer) << 56 | order << 32 | bits;
}

void DrawOne(Renderer* renderer) {
  if (renderer->maskInteraction == eMaskInteraction::None || masks.empty()) {
    Batch::SetWorldMask(Batch::eWorldMask::Ignore);
  } else {
    bool inside = renderer->maskInteraction == eMaskInteraction::VisibleInsideMask;
    Batch::SetWorldMask(inside ? Batch::eWorldMask::Inside : Batch::eWorldMask::Outside);
  }
  Guarded("drawing", [renderer] { renderer->Draw(); });
}

// As one picture: nobody sees through its foremost parts what lies behind them.
void DrawFaded(const std::vector<Renderer*>& members, float alpha) {
  constexpr float COVERS = 0.3f;  // of full opacity
  if (alpha <= 0) return;
  for (size_t i = members.size(); i-- > 0;) {
    Renderer& member = *members[i];
    if (member.object->Ending()) continue;
    float own = std::exchange(member.color.a, member.color.a * alpha);
    Batch::BeginFront(i > 0 ? COVERS * member.color.a : 0);  // the last one, a shadow, may be soft
    DrawOne(&member);
    member.color.a = own;
  }
  Batch::EndFront();
}
}  // namespace

void DrawList::Add(Renderer* renderer) {
  items.push_back({0, nextSequence++, renderer});
  renderer->place = uint32_t(items.size());
  if (auto* group = dynamic_cast<SortingGroup*>(renderer)) groups.push_back(group);
}

void DrawList::Remove(Renderer* renderer) {
  if (!renderer->place) return;
  items[renderer->place - 1].renderer = nullptr;
  renderer->place = 0;
  removed = true;
  std::erase(groups, renderer);
}

void DrawList::AddMask(SpriteMask* mask) { masks.push_back(mask); }
void DrawList::RemoveMask(SpriteMask* mask) { std::erase(masks, mask); }

void DrawList::Sort() {
  frameNumber++;
  if (removed) std::erase_if(items, [](const Item& item) { return !item.renderer; });
  bool changed = removed, sorted = true;
  removed = masksNeeded = false;
  for (size_t i = 0; i < items.size(); i++) {
    Item& item = items[i];
    item.key = KeyOf(*item.renderer);
    if (i > 0 && item < items[i - 1]) sorted = false;
    masksNeeded |= item.renderer->maskInteraction != eMaskInteraction::None;
  }
  // From frame to frame little moves, so mostly there is nothing to do.
  if (!sorted) std::sort(items.begin(), items.end());
  if (changed || !sorted)
    for (size_t i = 0; i < items.size(); i++) items[i].renderer->place = uint32_t(i + 1);

  for (SortingGroup* group : groups) {
    group->members.clear();
    TakeMembers(*group, group->object);
    std::sort(group->members.begin(), group->members.end(),
              [](const Renderer* a, const Renderer* b) { return items[a->place - 1] < items[b->place - 1]; });
  }
}

void DrawList::TakeMembers(SortingGroup& group, Object* object) {
  auto take = [&](Renderer* renderer) {
    renderer->grouped = frameNumber;
    group.members.push_back(renderer);
  };
  for (Component* component : object->Components()) {
    auto* renderer = dynamic_cast<Renderer*>(component);
    if (renderer && renderer != &group && renderer->place) take(renderer);
  }
  for (Object* child : object->Children()) {
    if (!child->ActiveInTree()) continue;
    // A group inside this one is one of its members, and has its own.
    auto* inner = child->Get<SortingGroup>();
    if (inner && inner->place) take(inner);
    else TakeMembers(group, child);
  }
}

void DrawList::Draw(const Rect& view, uint32_t layers) {
  for (SpriteMask* mask : masks) {
    if (!masksNeeded || !mask->sprite || mask->object->Ending()) continue;
    Batch::BeginWorldMask(mask->alphaCutoff);
    Batch::Draw(*mask->sprite, mask->object->World(), Color());
    Batch::EndWorldMask();
  }
  for (const Item& item : items) {
    Renderer* renderer = item.renderer;
    if (!renderer || renderer->grouped == frameNumber || renderer->object->Ending()) continue;
    if (!(layers >> (renderer->object->physicsLayer & 31) & 1) || !renderer->SeenIn(view)) continue;
    DrawOne(renderer);
  }
  Batch::SetWorldMask(Batch::eWorldMask::Ignore);
}

void DrawList::DrawMembers(SortingGroup& group) {
  if (group.color.a < 1) return DrawFaded(group.members, group.color.a);
  for (Renderer* member : group.members)
    if (!member->object->Ending()) DrawOne(member);
}
