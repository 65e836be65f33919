// RandomPlayer.h: names and pictures for players who have chosen none, and for opponents that the game plays itself.
#pragma once
#include <string>

class RandomPlayer {
 public:
  static std::string GetDefaultUserName();
  static int GetRandomAvatarId(bool includeEpic);
  // A random picture, which is a common one with a chance of `defaultPercent`, and else an epic one.
  static int GetRandomAvatarIdWithPercent(float defaultPercent);
};
