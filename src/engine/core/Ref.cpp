#include "engine/core/Ref.h"

#include <string>

#include "engine/core/Fields.h"

namespace {
std::vector<uint32_t>& FreeSlots() {
  static std::vector<uint32_t> free;
  return free;
}
}  // namespace

Tracked::Tracked() {
  auto& slots = RefTable::Slots();
  // Objects that are made before the table's own initialisation would lose their slot.
  if (slots.empty()) slots.resize(1);
  auto& free = FreeSlots();
  if (free.empty()) {
    handle = {uint32_t(slots.size()), 1};
    slots.push_back({this, 1});
    return;
  }
  handle.slot = free.back();
  free.pop_back();
  handle.generation = slots[handle.slot].generation;
  slots[handle.slot].target = this;
}

Tracked::~Tracked() { Forget(); }

void Tracked::Forget() {
  if (handle.slot == 0) return;
  auto& slots = RefTable::Slots();
  if (handle.slot < slots.size()) {
    slots[handle.slot].target = nullptr;
    slots[handle.slot].generation++;
    FreeSlots().push_back(handle.slot);
  }
  handle = {};
}

MissingReference::MissingReference(const char* type)
    : std::runtime_error("a reference to " + std::string(TypeNameOf(type)) + " is used, but has no target") {}
