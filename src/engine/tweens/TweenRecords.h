// TweenRecords.h: all tweens, sequences and delayed calls that live. Their records are used again: one that ends gets another
// generation, so that old handles no longer find it.
#pragma once
#include "engine/tweens/TweenRecord.h"

enum class eTweenEnd : uint8_t { CallsOnKill, Silent };

namespace TweenRecords {
TweenRecord& Make(double duration);
// None if it has ended.
TweenRecord* Find(Handle handle);
// Those that are no part of a sequence, in the order in which they were made. Some may have ended, or have become parts,
// since the last RemoveEnded.
const std::vector<TweenRecord*>& Outermost();
// Calls `visit(record)` for all that live now, also for the parts of sequences: each sequence comes before its parts.
template <class F>
void ForEach(F&& visit);

// Its parts end with it. The records stay until RemoveEnded, since somebody may be at work on them.
void End(TweenRecord& record, eTweenEnd how = eTweenEnd::CallsOnKill);
// The same for a tween that is stopped before its time. If it was the only moving part of a sequence, that ends with it. But a
// sequence of which other parts have moved already runs on to its end.
void Stop(TweenRecord& record);
// A record has become part of a sequence, and leaves Outermost with the next RemoveEnded.
void OnBecamePart();
void RemoveEnded();
}  // namespace TweenRecords

template <class F>
void VisitWithParts(TweenRecord& record, F&& visit) {
  if (!record.isAlive) return;
  visit(record);
  if (!record.sequence) return;
  for (size_t i = 0; i < record.sequence->Parts().size(); i++) VisitWithParts(*record.sequence->Parts()[i], visit);
}

template <class F>
void TweenRecords::ForEach(F&& visit) {
  const size_t count = Outermost().size();  // What is made meanwhile isn't meant.
  for (size_t i = 0; i < count; i++)
    if (!Outermost()[i]->parent) VisitWithParts(*Outermost()[i], visit);
}
