#include "engine/tweens/TweenSequence.h"

#include <cassert>

#include "engine/core/Clock.h"
#include "engine/tweens/TweenRecord.h"
#include "engine/tweens/TweenRecords.h"

// ---- Taking in parts

static bool IsAround(const TweenRecord& outer, const TweenRecord* inner) {
  while (inner && inner != &outer) inner = inner->parent;
  return inner != nullptr;
}

void TweenSequence::Put(TweenRecord* part, double time) {
  assert(part != &own);
  const bool isFree = part && !part->parent;
  if (!isFree || IsAround(*part, &own)) return;  // A sequence can't be a part of itself.
  part->parent = &own;
  part->begin = time;
  TweenRecords::OnBecamePart();
  if (part->loops == TweenRecord::ENDLESS) part->loops = 1;  // The sequence would never get past it.
  // A sequence must know how long its parts last. So the way of a part that goes by speed is measured from where things are
  // now.
  const bool isDurationUnknown = part->speedBased && part->movement && part->progress == TweenRecord::eProgress::Waiting;
  if (isDurationUnknown && !part->movement->IsSubjectGone()) part->PrepareMovement();

  const auto next = std::ranges::upper_bound(parts, time, {}, &TweenRecord::begin);
  parts.insert(next, part);
  MakeRoomFor(*part);
}

void TweenSequence::Append(TweenRecord* part) {
  lastAppended = own.duration;
  Put(part, lastAppended);
}

void TweenSequence::AppendInterval(double seconds) {
  own.duration += seconds;
  if (own.parent) own.parent->sequence->MakeRoomFor(own);
}

void TweenSequence::MakeRoomFor(const TweenRecord& part) {
  own.duration = std::max(own.duration, part.begin + part.WholeDuration());
  if (own.parent) own.parent->sequence->MakeRoomFor(own);
}

// ---- Moving them. Each call of the game may end the sequence, or add parts to it.

void TweenSequence::MoveTo(double newPosition) {
  if (newPosition >= position) MoveForwards(newPosition);
  else MoveBackwards(newPosition);
}

// Stops where a part begins, so that parts begin in their order.
void TweenSequence::MoveForwards(double to) {
  while (own.isAlive) {
    double stop = to;
    for (const TweenRecord* part : parts)
      if (part->begin > position && part->begin < stop) stop = part->begin;
    for (size_t i = 0; i < parts.size() && own.isAlive; i++) {
      TweenRecord& part = *parts[i];
      const bool hasBegun = part.begin <= stop + Clock::TOLERANCE;
      const bool isOver = part.progress == TweenRecord::eProgress::Over;
      if (part.isAlive && hasBegun && !isOver) part.MoveTo(stop - part.begin);
    }
    position = stop;
    if (stop == to) return;
  }
}

void TweenSequence::MoveBackwards(double to) {
  for (size_t i = 0; i < parts.size() && own.isAlive; i++) {
    TweenRecord& part = *parts[parts.size() - 1 - i];
    if (part.isAlive) part.GoBackTo(to - part.begin);
  }
  position = to;
}

void TweenSequence::Rewind(eStartValue startValue) {
  for (size_t i = parts.size(); i-- > 0;) parts[i]->Rewind(startValue);
  position = 0;
}
