// FreeCoins.h: coins for watching videos: up to five times a day, and a chest with the last one. FreeCoinPopup shows them.
#pragma once
#include "config/rewards/CoinsOnTheWay.h"
#include "config/rewards/GivenRewards.h"

namespace FreeCoins {
constexpr int MAX_NUM_ADS = 5;  // Videos on one day.
constexpr int COINS = 50;       // For each video.

int Watched();       // Today.
bool IsAvailable();  // Only players who have paid little and like videos are asked.

// A video, as the player asks for it. It keeps its number and its day, so the fifth one brings the chest even if it ends
// after midnight.
struct Video {
  int number, day;
};
Video Next();
// Gives what a watched video brings.
struct Gift {
  std::shared_ptr<CoinsOnTheWay> coins;
  GivenRewards chest;  // Only the last video has one.
};
Gift Give(Video watched);

// Counts today as a day without a video, until the player watches one.
void CountDay();
}  // namespace FreeCoins
