// TweenSequence.h: the parts of a sequence. Each is a tween, a call or another sequence, and begins at its own time.
#pragma once
#include <vector>

#include "engine/tweens/Tween.h"

struct TweenRecord;

// With which value a part begins when its sequence runs once more: with the same one, or with what it finds by then.
enum class eStartValue : uint8_t { Same, ReadAgain };

class TweenSequence {
 public:
  // `own` is the record of the sequence itself.
  explicit TweenSequence(TweenRecord& own) : own(own) {}

  // Takes in a part, which begins at this time. Nothing happens if there is none, since it has ended, or if it belongs to a
  // sequence already.
  void Put(TweenRecord* part, double time);
  // Behind everything that is in it so far.
  void Append(TweenRecord* part);
  // Together with what was appended last.
  void Join(TweenRecord* part) { Put(part, lastAppended); }
  void AppendInterval(double seconds);
  // A part lasts longer than before, and so may the sequences around it.
  void MakeRoomFor(const TweenRecord& part);

  // By their beginnings.
  const std::vector<TweenRecord*>& Parts() const { return parts; }
  // In seconds from the start of the present run.
  double Position() const { return position; }
  // Moves all parts to such a position, forwards or backwards, with the calls that lie between.
  void MoveTo(double newPosition);
  // Puts all parts back to their beginnings, for another run.
  void Rewind(eStartValue startValue);

 private:
  void MoveForwards(double to);
  void MoveBackwards(double to);

  TweenRecord& own;
  std::vector<TweenRecord*> parts;
  double position = 0;
  double lastAppended = 0;  // where that part begins
};
