// Slips.h: how the server names a designer's mistake.
//
// Each check of a file throws what is wrong with an entry. Whoever runs the checks adds the file and the line.
#pragma once
#include <stdexcept>
#include <string>

namespace home {

// What is wrong with an entry.
struct Mistake : std::runtime_error {
  using std::runtime_error::runtime_error;
  std::string place;  // the way to it from the entry, as "items/2"; empty: it is about the whole entry
};

// The mistake is a name that doesn't exist. A program that hears of it can say which names there are.
struct UnknownName : Mistake {
  enum eKind { Reward, Event, Table };
  UnknownName(eKind kind, const std::string& name, const std::string& problem) : Mistake(problem), kind(kind), name(name) {}
  eKind kind;
  std::string name;
};

// Throws the text as a mistake if something isn't right.
inline void Expect(bool isRight, const std::string& otherwise) {
  if (!isRight) throw Mistake(otherwise);
}

// A mistake with its file and line.
struct Slip {
  std::string file;
  int line = 0;
  std::string problem;
  const UnknownName* unknown = nullptr;  // if the problem is an unknown name
  bool isUsed = false;                   // the entry works all the same, except for this problem
};

}  // namespace home
