// ChatLedgers.cpp: counts paid requests, and helps for which the player was thanked.
#include "online/chat/ChatLedgers.h"

#include <algorithm>

// ---- Requests

bool PaidRequests::HasPaid(int64_t givenAt) const { return givenAt <= paidUntil || std::ranges::count(paidPacks, givenAt) > 0; }

void PaidRequests::NotePaid(int64_t givenAt, int64_t latest) {
  constexpr size_t MOST_PAID = 300;  // more than a month of requests
  paidPacks.push_back(givenAt);
  const bool isLastFromWrongClock = lastPaidPack > latest;
  if (lastPaidPack < givenAt || isLastFromWrongClock) lastPaidPack = givenAt;
  if (paidPacks.size() <= MOST_PAID) return;
  auto oldest = std::ranges::min_element(paidPacks);  // From now on this time stands for all older requests.
  paidUntil = *oldest;
  paidPacks.erase(oldest);
}

void PaidRequests::TakeOverOlderRecord(int64_t latest) {
  const bool isOfOlderGame = paidUntil < 0;
  if (isOfOlderGame) paidUntil = std::min(lastPaidPack, latest);
}

// ---- Helps

// If the count is about another player, it begins anew, and this returns true. Records of games from before 25 December 2026
// name no player; their count is taken as this player's.
bool ThankedHelps::BeginForOther(const std::string& player, int helpScore) {
  const bool isOther = !thankedPlayer.empty() && thankedPlayer != player;
  if (isOther) thankedHelps = helpScore;
  thankedPlayer = player;
  return isOther;
}

int ThankedHelps::CountAnswered(const std::string& player, int helpScore, int countWhenAsked) {
  const bool hasBegunAnew = BeginForOther(player, helpScore);
  const bool isThankedAlready = !hasBegunAnew && helpScore > countWhenAsked && helpScore <= thankedHelps;
  if (isThankedAlready) return 0;
  const int helps = std::clamp(helpScore - thankedHelps, 1, MOST_LOST);  // at least this one, since not every server counts
  thankedHelps = helpScore;
  return helps;
}

int ThankedHelps::CountLost(const std::string& player, int helpScore) {
  BeginForOther(player, helpScore);
  const int helps = std::clamp(helpScore - thankedHelps, 0, MOST_LOST);
  if (helps > 0) thankedHelps = helpScore;
  return helps;
}
