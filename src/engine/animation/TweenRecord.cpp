/*
 * Keeps tween and sequence records in a pool and hands them out by handle. Make takes a free
 * record or adds one, End only marks a record and its parts as ended, and RemoveEnded puts them
 * back into the pool later. Pointers stay valid throughout, but after RemoveEnded one may lead to
 * another tween, which a Handle notices by its generation.
 */
#include "engine/animation/TweenRecord.h"

#include <deque>

#include "engine/core/Clock.h"

namespace {
std::deque<TweenRecord> allRecords;  // They never move.
std::vector<TweenRecord*> freeRecords;
std::vector<TweenRecord*> outermostRecords;
bool hasAnyEnded = false;  // or become a part, since the last RemoveEnded

// The parts must go first, since the reset empties the list that leads to them. A handle with slot
// 3 and generation 1 finds nothing once the record has generation 2.
void FreeRecord(TweenRecord* record) {
  for (TweenRecord* part : record->parts) FreeRecord(part);
  std::vector<TweenRecord*> parts = std::move(record->parts);
  parts.clear();
  const uint32_t slot = record->slot, generation = record->generation;
  *record = TweenRecord();
  record->parts = std::move(parts);  // keeps its memory
  record->slot = slot;
  record->generation = generation + 1;
  freeRecords.push_back(record);
}

// Calls don't count, so a sequence with only calls left is ended by EndIfNothingMoves.
bool DoesAnythingMove(const TweenRecord& record) {
  if (!record.isAlive || record.kind == TweenRecord::eKind::Call) return false;
  if (record.kind != TweenRecord::eKind::Sequence) return true;
  return std::ranges::any_of(record.parts, [](const TweenRecord* part) { return DoesAnythingMove(*part); });
}
}  // namespace

double TweenRecord::Now() const { return realTime ? Clock::RealTime() : Clock::Time(); }

TweenRecord& TweenRecords::Make(Record::eKind kind, double duration) {
  if (freeRecords.empty()) {
    Record& added = allRecords.emplace_back();
    added.slot = uint32_t(allRecords.size());  // 0 means none.
    freeRecords.push_back(&added);
  }
  Record& record = *freeRecords.back();
  freeRecords.pop_back();
  record.isAlive = true;
  record.kind = kind;
  record.duration = duration;
  record.begin = record.Now();
  outermostRecords.push_back(&record);
  return record;
}

TweenRecord* TweenRecords::Find(Handle handle) {
  if (handle.slot == 0) return nullptr;
  Record& record = allRecords[handle.slot - 1];
  const bool hasEnded = !record.isAlive || (record.isPart && record.isOver);
  return record.generation == handle.generation && !hasEnded ? &record : nullptr;
}

std::vector<TweenRecord*>& TweenRecords::Outermost() { return outermostRecords; }

void TweenRecords::End(Record& record, eEnd how) {
  if (!record.isAlive) return;
  // Set before the kill call, so that an End from within it returns at once.
  record.isAlive = false;
  hasAnyEnded = true;
  if (how == eEnd::CallsOnKill && record.calls) record.calls->kill();
  for (size_t i = 0; i < record.parts.size(); i++) End(*record.parts[i], how);  // The call may have added parts.
}

void TweenRecords::EndIfNothingMoves(Record* sequence) {
  if (!sequence || DoesAnythingMove(*sequence)) return;
  End(*sequence);
  EndIfNothingMoves(sequence->parent);
}

void TweenRecords::OnBecamePart(Record& record) {
  record.isPart = true;
  hasAnyEnded = true;
}

void TweenRecords::RemoveEnded() {
  if (!hasAnyEnded) return;
  hasAnyEnded = false;
  // Parts leave first: they are freed with their sequence.
  std::erase_if(outermostRecords, [](const Record* record) { return record->isPart; });
  // A part still listed here would lose its isPart when its sequence is freed, and then be freed
  // twice: two tweens would share one record.
  std::erase_if(outermostRecords, [](Record* record) {
    if (record->isAlive) return false;
    FreeRecord(record);
    return true;
  });
}
