/*
 * Hands out the records of tweens from a pool and takes them back. Make gives a free record, or
 * adds one, and lists it as outermost. End and Stop only mark records as ended, so code still at
 * work on one keeps a valid pointer. RemoveEnded later drops ended outermost records and parts
 * from the list, and frees the ended ones with all their parts. Each freeing raises the
 * generation, which Find compares with that of the handle.
 */
#include "engine/tweens/TweenRecords.h"

#include <deque>

namespace {
std::deque<TweenRecord> allRecords;  // They never move.
std::vector<TweenRecord*> freeRecords;
std::vector<TweenRecord*> outermostRecords;
bool mustRemoveAny = false;  // One has ended or become a part since the last RemoveEnded.

void FreeRecord(TweenRecord* record) {
  // Parts go first, since clearing the record below destroys the sequence that lists them.
  if (record->sequence)
    for (TweenRecord* part : record->sequence->Parts()) FreeRecord(part);
  // The assignment resets every field, but the slot must go on matching the place in `allRecords`.
  const uint32_t slot = record->slot, generation = record->generation;
  *record = TweenRecord();
  record->slot = slot;
  record->generation = generation + 1;
  freeRecords.push_back(record);
}

// Delayed calls don't count as moving, also within inner sequences. A part at its end still counts
// while it is alive.
bool DoesAnythingMove(const TweenRecord& record) {
  if (!record.isAlive || record.IsCall()) return false;
  if (!record.sequence) return true;
  return std::ranges::any_of(record.sequence->Parts(), [](const TweenRecord* part) { return DoesAnythingMove(*part); });
}
}  // namespace

TweenRecord& TweenRecords::Make(double duration) {
  if (freeRecords.empty()) {
    TweenRecord& added = allRecords.emplace_back();
    added.slot = uint32_t(allRecords.size());  // 0 means none.
    freeRecords.push_back(&added);
  }
  TweenRecord& record = *freeRecords.back();
  freeRecords.pop_back();
  record.isAlive = true;
  record.duration = duration;
  record.begin = record.Now();
  outermostRecords.push_back(&record);
  return record;
}

TweenRecord* TweenRecords::Find(Handle handle) {
  if (handle.slot == 0) return nullptr;
  TweenRecord& record = allRecords[handle.slot - 1];
  // Such a part is still alive, as its sequence may go back or run again, but the game no longer
  // finds it.
  const bool isOverInSequence = record.parent && record.progress == TweenRecord::eProgress::Over;
  const bool lives = record.isAlive && record.generation == handle.generation;
  return lives && !isOverInSequence ? &record : nullptr;
}

const std::vector<TweenRecord*>& TweenRecords::Outermost() { return outermostRecords; }

void TweenRecords::End(TweenRecord& record, eTweenEnd how) {
  if (!record.isAlive) return;
  // Cleared before the kill call, so that a call which ends the same record again returns at once.
  record.isAlive = false;
  mustRemoveAny = true;
  if (how == eTweenEnd::CallsOnKill && record.calls) record.calls->kill();
  if (!record.sequence) return;
  const std::vector<TweenRecord*>& parts = record.sequence->Parts();
  for (size_t i = 0; i < parts.size(); i++) End(*parts[i], how);  // The call may have added parts.
}

void TweenRecords::Stop(TweenRecord& record) {
  End(record);
  TweenRecord* around = record.parent;
  // In a sequence of one tween and one delayed call, stopping the tween leaves nothing that moves,
  // so the sequence ends and the call never comes.
  if (around && !DoesAnythingMove(*around)) Stop(*around);
}

void TweenRecords::OnBecamePart() { mustRemoveAny = true; }

void TweenRecords::RemoveEnded() {
  if (!mustRemoveAny) return;
  mustRemoveAny = false;
  // Parts leave first: they are freed with their sequence.
  std::erase_if(outermostRecords, [](const TweenRecord* record) { return record->parent; });
  std::erase_if(outermostRecords, [](TweenRecord* record) {
    if (record->isAlive) return false;
    FreeRecord(record);
    return true;
  });
}
