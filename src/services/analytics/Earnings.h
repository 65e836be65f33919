// Earnings.h: collects what the player gets as long as the object exists. So a purchase can show everything that it has brought,
// whoever gave it:
//
//   Earnings earned;
//   GivePack(pack);
//   Show(earned.infos);
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"

class Earnings {
 public:
  Earnings() : outer(std::exchange(hearing, this)) {}
  ~Earnings() { hearing = outer; }
  Earnings(const Earnings&) = delete;
  std::vector<PrimitiveRewardInfo> infos;

  // Whoever gives something must call this. ExportResourceManager::AddEarned does so for all that it books.
  static void Note(const PrimitiveRewardInfo& info);

 private:
  Earnings* outer;
  static inline Earnings* hearing = nullptr;
};
