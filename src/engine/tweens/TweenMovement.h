// TweenMovement.h: how a tween's value gets from its start to its end: straight, in arcs, along a path, or shaking. Each of
// these is a class. They know nothing of time: TweenRecord tells them which part of the way is reached.
#pragma once
#include <array>
#include <functional>
#include <optional>

#include "engine/tweens/TweenWay.h"

using TweenNumbers = std::array<double, 4>;

// What a tween changes: a property of an object or component, or numbers that a function takes.
struct TweenSubject {
  // Nobody can be asked where the numbers of a function are, so their first values are given.
  struct Function {
    std::function<void(const double*)> set;
    TweenNumbers first;
  };
  Handle target;
  TweenProperty property{};
  std::unique_ptr<Function> function;  // in place of the property's functions

  bool IsGone() const { return target != Handle() && !RefTable::Find(target); }
  TweenNumbers Read() const;
  // False when the subject is gone.
  bool Write(const TweenNumbers& numbers) const;
};

class TweenMovement {
 public:
  explicit TweenMovement(TweenSubject subject) : subject(std::move(subject)) {}
  virtual ~TweenMovement() = default;
  bool IsSubjectGone() const { return subject.IsGone(); }

  // Reads where the subject is now, and finds the way from there. If it is relative, its end counts from there, too.
  // `seconds` is how long the way takes. This can be called again, to begin somewhere else.
  void Begin(bool isRelative, double seconds) {
    from = subject.Read();
    FindWay(isRelative, seconds);
  }
  // Puts the subject to a part of the way: 0 is its start, 1 its end. Some eases lead a little beyond both. After other runs,
  // which went on from each other, the way begins where the last one ended. False when the subject is gone.
  bool Place(double part, int runsBefore) const { return subject.Write(At(part, runsBefore)); }
  // In the units of what is changed. None for ways whose length means nothing.
  virtual std::optional<double> Length() const = 0;

 protected:
  virtual void FindWay(bool isRelative, double seconds) = 0;
  virtual TweenNumbers At(double part, int runsBefore) const = 0;

  TweenNumbers from{};
  TweenSubject subject;
};

class StraightMovement : public TweenMovement {
 public:
  StraightMovement(TweenSubject subject, const TweenNumbers& givenEnd) : TweenMovement(std::move(subject)), givenEnd(givenEnd) {}
  std::optional<double> Length() const override;

 protected:
  void FindWay(bool isRelative, double seconds) override;
  TweenNumbers At(double part, int runsBefore) const override;

 private:
  TweenNumbers to{};
  const TweenNumbers givenEnd;
};

// Straight, but for arcs upwards, along the second number.
class JumpMovement : public StraightMovement {
 public:
  JumpMovement(TweenSubject subject, const TweenNumbers& givenEnd, float height, int arcCount)
      : StraightMovement(std::move(subject), givenEnd), height(double(height)), arcCount(std::max(arcCount, 1)) {}

 protected:
  TweenNumbers At(double part, int runsBefore) const override;

 private:
  const double height;
  const int arcCount;
};

class PathMovement : public TweenMovement {
 public:
  // `points` without the start.
  PathMovement(TweenSubject subject, std::vector<Vec3> points, int stepsPerSection, ePathType type)
      : TweenMovement(std::move(subject)), givenPoints(std::move(points)), stepsPerSection(stepsPerSection), type(type) {}
  std::optional<double> Length() const override { return double(way.Length()); }

 protected:
  void FindWay(bool isRelative, double seconds) override;
  TweenNumbers At(double part, int runsBefore) const override;

 private:
  const std::vector<Vec3> givenPoints;
  const int stepsPerSection;
  const ePathType type;
  TweenWay way;
};

struct ShakeForm {
  Vec3 strength;  // how far it goes along each axis
  int timesASecond;  // to one side or to the other
  float randomness;  // how far the direction strays, in degrees
  bool getsWeaker;
};

// From the middle to one side and to the other, again and again, each time in another direction.
class ShakeMovement : public TweenMovement {
 public:
  ShakeMovement(TweenSubject subject, const ShakeForm& form) : TweenMovement(std::move(subject)), form(form) {}
  std::optional<double> Length() const override { return std::nullopt; }

 protected:
  void FindWay(bool isRelative, double seconds) override;
  TweenNumbers At(double part, int runsBefore) const override;

 private:
  const ShakeForm form;
  std::vector<Vec3> offsets;  // from the middle
};
