// BallList.h: a list of balls in a level, as a row of the level editor shows it. The row shows the head of the chain first, but files
// list the tail first. So position 0 is the last entry of the list.
//
// There are three kinds of such lists: chains, the colors of a path, and the gun's first balls. Through this class a row changes
// all of them in the same way. Only balls of a chain have a cover, and a color of their own beside their style. For the others
// FixedBallInfo holds the style alone.
#pragma once
#include <memory>

#include "level/config/LevelConfig.h"

struct EBallConfig;

class BallList {
 public:
  // nullptr if there is no list of balls.
  static std::unique_ptr<BallList> At(const ValuePlace& place);
  virtual ~BallList() = default;

  virtual int Count() const = 0;
  virtual FixedBallInfo Get(int position) const = 0;  // Without a ball there, an empty one.
  virtual void Set(int position, const FixedBallInfo& ball) = 0;
  // Inserts the ball that is chosen in the palette, so that it stands at this position. nullptr stands for an orange one.
  virtual void Insert(int position, const EBallConfig* chosen) = 0;
  virtual void Remove(int position) = 0;
  virtual void Clear() = 0;

  // ---- The system's clipboard
  virtual void Copy() const = 0;
  virtual bool CanPaste() const = 0;
  virtual void Paste() = 0;
};
