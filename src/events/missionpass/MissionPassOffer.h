// MissionPassOffer.h: what the season pass brings a player who buys it now. In its last days a season sells only the rewards
// that are ready, since few players can still fill more steps. The next season's pass then comes with them, unless they are
// worth the price alone.
#pragma once
#include "events/missionpass/MissionPassRecord.h"

class Label;
struct PackOffer;

class MissionPassOffer {
 public:
  // `remainingSeconds` of the season. The offer keeps no copies, so it is made for one question, and not kept.
  MissionPassOffer(const MissionPassRecord& record, const MissionPassTable& table, int64_t remainingSeconds)
      : record(record), table(table), remainingSeconds(remainingSeconds) {}

  std::vector<PrimitiveRewardInfo> Rewards() const;  // By kind. Empty if there is nothing to sell.
  bool IsWithNext() const;
  void PutInto(PackOffer& offer) const;
  void TellOn(Label& text) const;  // Says in a sentence what a buyer gets.

 private:
  bool IsEnding() const;
  int FullSteps() const;
  int TicketsMissing() const;  // Until the last step is full.

  const MissionPassRecord& record;
  const MissionPassTable& table;
  int64_t remainingSeconds;
};
