// ChatLedgers.h: two counts by which nothing in the team's chat is taken or paid twice, even if answers are lost or clocks
// are wrong. They are parts of ChatManager's record, and only count: ChatManager takes the cards, and gives the coins.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

// The requests for packs whose cards were taken from the player. Each is named by the time at which the server has made it,
// whatever any clock shows now.
struct PaidRequests {
  std::vector<int64_t> paidPacks;
  int64_t paidUntil = -1;    // All requests up to this one count as paid, too. Missing before 30 December 2026.
  int64_t lastPaidPack = 0;  // for games from before 29 December 2026 on the player's other devices, which know only this

  bool HasPaid(int64_t givenAt) const;
  // `latest`: no request can be newer. A later time was written while a clock was wrong.
  void NotePaid(int64_t givenAt, int64_t latest);
  void TakeOverOlderRecord(int64_t latest);  // after loading
};

// How many helps of one player the server has counted, as far as the player was thanked for them.
struct ThankedHelps {
  std::string thankedPlayer;
  int thankedHelps = 0;

  // The server has answered a help, and tells its count. Returns for how many helps thanks are due. 0: CountLost has brought
  // this one already, since the player asked. `countWhenAsked`: thankedHelps at that time.
  [[nodiscard]] int CountAnswered(const std::string& player, int helpScore, int countWhenAsked);
  // The server has told its count with something else. Returns how many helps it counts whose answers were lost.
  [[nodiscard]] int CountLost(const std::string& player, int helpScore);

 private:
  // Thanks are given for no more helps at once. If the count is further behind, the player's other devices have probably
  // thanked.
  static constexpr int MOST_LOST = 3;
  bool BeginForOther(const std::string& player, int helpScore);
};
