#include "engine/render/DrawList.h"

#include "engine/render/Batch.h"
#include "engine/render/SpriteMask.h"

DrawList& DrawList::OfWorld() {
  static DrawList list;
  return list;
}

// ---- The order

// Turns the bits of a number into an integer that sorts alike.
static uint32_t SortableBits(float number) {
  number += 0.0f;  // -0 becomes 0.
  uint32_t bits;
  std::memcpy(&bits, &number, sizeof bits);
  const bool isNegative = bits >> 31;
  return isNegative ? ~bits : bits | 0x80000000u;
}

// 8 bits for the layer, 24 for the order, 32 for the depth. What is drawn earlier has a lower key.
static uint64_t KeyOf(const Renderer& renderer) {
  constexpr int MOST_ORDER = (1 << 23) - 1, LEAST_ORDER = -(1 << 23);
  const uint64_t order = uint64_t(Clamp(renderer.sortingOrder, LEAST_ORDER, MOST_ORDER) - LEAST_ORDER);
  const float nearness = -renderer.object->Position().z;
  return uint64_t(renderer.sortingLayer) << 56 | order << 32 | SortableBits(nearness);
}

void DrawList::Add(Renderer* renderer) {
  items.push_back({0, nextArrival++, renderer});
  renderer->placeInList = uint32_t(items.size());
  if (auto* group = dynamic_cast<SortingGroup*>(renderer)) groups.push_back(group);
}

void DrawList::Remove(Renderer* renderer) {
  if (!renderer->placeInList) return;
  items[renderer->placeInList - 1].renderer = nullptr;
  renderer->placeInList = 0;
  hasGaps = true;
  std::erase(groups, renderer);
}

void DrawList::AddMask(SpriteMask* mask) { masks.push_back(mask); }
void DrawList::RemoveMask(SpriteMask* mask) { std::erase(masks, mask); }

void DrawList::Sort() {
  sortCount++;
  if (hasGaps) std::erase_if(items, [](const Item& item) { return !item.renderer; });
  bool havePlacesChanged = hasGaps;
  hasGaps = false;

  bool isSorted = true;
  isAnyRendererMasked = false;
  for (size_t i = 0; i < items.size(); i++) {
    Item& item = items[i];
    item.key = KeyOf(*item.renderer);
    if (i > 0 && item < items[i - 1]) isSorted = false;
    if (item.renderer->maskInteraction != eMaskInteraction::None) isAnyRendererMasked = true;
  }
  // From frame to frame little moves, so mostly the list is in order already.
  if (!isSorted) {
    std::sort(items.begin(), items.end());
    havePlacesChanged = true;
  }
  if (havePlacesChanged)
    for (size_t i = 0; i < items.size(); i++) items[i].renderer->placeInList = uint32_t(i + 1);
  for (SortingGroup* group : groups) FillGroup(*group);
}

// ---- Sorting groups

void DrawList::FillGroup(SortingGroup& group) {
  group.members.clear();
  TakeMembers(group, group.object);
  std::ranges::sort(group.members,
                    [this](const Renderer* a, const Renderer* b) { return items[a->placeInList - 1] < items[b->placeInList - 1]; });
}

void DrawList::TakeMembers(SortingGroup& group, Object* object) {
  auto take = [&](Renderer* renderer) {
    renderer->takenInSort = sortCount;
    group.members.push_back(renderer);
  };
  for (Component* component : object->Components()) {
    auto* renderer = dynamic_cast<Renderer*>(component);
    if (renderer && renderer != &group && renderer->placeInList) take(renderer);
  }
  for (Object* child : object->Children()) {
    if (!child->ActiveInTree()) continue;
    // A group inside this one is a member as a whole, and takes what lies below it.
    auto* innerGroup = child->Get<SortingGroup>();
    if (innerGroup && innerGroup->placeInList) take(innerGroup);
    else TakeMembers(group, child);
  }
}

void DrawList::DrawMembers(const SortingGroup& group) {
  if (group.color.a < 1) return DrawFaded(group.members, group.color.a);
  for (Renderer* member : group.members)
    if (!member->object->Ending()) DrawOne(*member, member->color);
}

// Draws all members as one half-transparent picture, so that nobody sees through its foremost parts what lies behind them.
void DrawList::DrawFaded(const std::vector<Renderer*>& members, float alpha) {
  constexpr float COVERS_FROM = 0.3f;  // Pixels of a part with less of its alpha hide nothing behind them.
  if (alpha <= 0) return;
  Batch::BeginFront();
  for (size_t i = members.size(); i-- > 0;) {
    Renderer& member = *members[i];
    if (member.object->Ending()) continue;
    const float memberAlpha = member.color.a * alpha;
    const bool isRearmost = i == 0;  // It is mostly a shadow, whose soft edge stays.
    Batch::SetFrontCutoff(isRearmost ? 0 : COVERS_FROM * memberAlpha);
    DrawOne(member, member.color.WithAlpha(memberAlpha));
  }
  Batch::EndFront();
}

// ---- Drawing

void DrawList::DrawOne(Renderer& renderer, Color shown) {
  const bool heedsMasks = renderer.maskInteraction != eMaskInteraction::None && !masks.empty();
  const bool isSeenInside = renderer.maskInteraction == eMaskInteraction::VisibleInsideMask;
  const Batch::eWorldMask mask = isSeenInside ? Batch::eWorldMask::Inside : Batch::eWorldMask::Outside;
  Batch::SetWorldMask(heedsMasks ? mask : Batch::eWorldMask::Ignore);
  renderer.DrawIn(shown);
}

void DrawList::DrawMasks() {
  for (SpriteMask* mask : masks) {
    if (!mask->sprite || mask->object->Ending()) continue;
    Batch::BeginWorldMask(mask->alphaCutoff);
    Batch::Draw(*mask->sprite, mask->object->World(), Color());
    Batch::EndWorldMask();
  }
}

void DrawList::Draw(const Rect& view, uint32_t layers) {
  if (isAnyRendererMasked) DrawMasks();
  const size_t count = items.size();  // Drawing may add more, which are drawn from the next frame on.
  for (size_t i = 0; i < count; i++) {
    Renderer* renderer = items[i].renderer;
    if (!renderer || renderer->object->Ending()) continue;
    const bool isDrawnByGroup = renderer->takenInSort == sortCount;
    const bool isOnLayer = layers >> (renderer->object->physicsLayer & 31) & 1;
    if (!isDrawnByGroup && isOnLayer && renderer->SeenIn(view)) DrawOne(*renderer, renderer->color);
  }
  Batch::SetWorldMask(Batch::eWorldMask::Ignore);
}
