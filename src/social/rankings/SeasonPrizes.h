// SeasonPrizes.h: gives the player the prizes of past seasons, one after another. After two of them all others come
// together, as for a player who comes back after months.
#pragma once
#include "engine/core/Event.h"

struct OnlineGiftInfo;
struct PrimitiveRewardInfo;

class SeasonPrizes {
 public:
  // What each member of a team gets for the team's place. The server gives it; the game only shows it beforehand.
  static std::vector<PrimitiveRewardInfo> OfTeamMember(int rank);

  static bool AreWaiting();
  // Gives the next one, and shows it. `onClosed`: the player has closed it, and the caller may call this again.
  void GiveNext(Action<> onClosed);

 private:
  void Give(const std::vector<OnlineGiftInfo>& gifts, Action<> onClosed);
  int shownPrizes = 0;  // how many prizes with goods the player has seen since the first one
};
