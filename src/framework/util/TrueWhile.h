// TrueWhile.h: sets a flag as long as this object exists, also if the function is left early or by an exception.
//
//   const TrueWhile updating(isUpdating);
//
// The flag must outlive the object. So it may be a member of the class whose function holds the object, but not where that
// function is a routine that can outlast the class.
#pragma once

class TrueWhile {
 public:
  explicit TrueWhile(bool& flag) : flag(flag) { flag = true; }
  ~TrueWhile() { flag = false; }
  TrueWhile(const TrueWhile&) = delete;

 private:
  bool& flag;
};
