// Belongings.h: what the player owns in a progress: on this device, or in the account's copy.
//
//   if (Belongings::InCopy(copy) == Belongings::OnDevice()) …   // There is nothing to choose between these two.
#pragma once
#include <string>
#include <vector>

struct PrimitiveRewardInfo;
struct ProfileFullInfo;

class Belongings {
 public:
  static Belongings OnDevice();
  // What the player owns with the account's copy. Copies of games from before 25 December 2026 hold few records; the others
  // stay those of this device.
  static Belongings InCopy(const ProfileFullInfo& copy);

  // What the player reads of a progress when choosing one.
  struct Amounts {
    int level = 0, stars = 0, guns = 0, cards = 0;
    std::vector<int> resources;  // by eResourceType; shorter in copies of older games
    void Add(const std::vector<PrimitiveRewardInfo>& goods);
  };
  const Amounts& InNumbers() const { return amounts; }

  // What the player has begun without owning anything new yet: joined events, and videos, which may be a part of a price. It goes
  // to the other devices as belongings do, but the player is never asked to choose between two progresses for it.
  int Begun() const { return begun; }

  // A short text that is equal for equal belongings. It is saved, and compared with the marks of later runs.
  std::string Mark() const;
  bool operator==(const Belongings& other) const { return all == other.all; }

 private:
  struct Records;
  Belongings(const ProfileFullInfo& profile, const Records& records);
  static std::string TextOf(const Amounts& amounts, const ProfileFullInfo& profile, const Records& records);

  int begun = 0;
  Amounts amounts;  // comes before the text, which is made of it
  std::string all;  // everything as one text
};
