#include "engine/core/Ref.h"

#include <cassert>
#include <string>

#include "engine/routines/MainThread.h"
#include "engine/types/Fields.h"

namespace {
// What a Tracked has for a handle once it is gone: it never finds anything. An empty handle would not do, since a callback with an empty
// one has no owner, and is called in any case.
constexpr Handle GONE = {0, 1};

// Slots whose targets have been destroyed.
std::vector<uint32_t>& FreeSlots() {
  static std::vector<uint32_t> free;
  return free;
}
}  // namespace

Tracked::Tracked() {
  assert(MainThread::IsThis());
  std::vector<RefTable::Slot>& slots = RefTable::Slots();
  // A global object may be made before the table has been. The first slot must stay empty even then.
  if (slots.empty()) slots.resize(1);
  std::vector<uint32_t>& freeSlots = FreeSlots();
  if (freeSlots.empty()) {
    constexpr uint32_t FIRST_GENERATION = 1;
    handle = {uint32_t(slots.size()), FIRST_GENERATION};
    slots.push_back({this, FIRST_GENERATION});
    return;
  }
  handle.slot = freeSlots.back();
  freeSlots.pop_back();
  handle.generation = slots[handle.slot].generation;
  slots[handle.slot].target = this;
}

Tracked::~Tracked() { Forget(); }

void Tracked::Forget() {
  if (handle == GONE) return;
  assert(MainThread::IsThis());
  std::vector<RefTable::Slot>& slots = RefTable::Slots();
  const bool isTableThere = handle.slot < slots.size();  // it may be gone before a global object is
  if (isTableThere) {
    slots[handle.slot].target = nullptr;
    slots[handle.slot].generation++;  // from now on the old handle finds nothing
    FreeSlots().push_back(handle.slot);
  }
  handle = GONE;
}

MissingReference::MissingReference(const char* prettyTypeName)
    : std::runtime_error("a reference to " + std::string(TypeNameOf(prettyTypeName)) + " is used, but has no target") {}
