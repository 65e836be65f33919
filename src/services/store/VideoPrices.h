// VideoPrices.h: packs that can be paid with watched videos instead of money, and how many videos they cost.
#pragma once
#include "engine/core/Map.h"
#include "engine/types/Fields.h"

struct PackageInfo;

struct IapConfigExt {
  FIELDS(IapConfigExt)
  std::string Key;  // The name of the pack.
  int Count = 0;    // In videos; 0 if the server names no number.
};

class VideoPrices {
 public:
  // Whether the server's settings let this pack be paid so.
  static bool IsIAPOfferAds(const std::string& packName);
  // How many videos the pack costs; 0 if it can't be paid so.
  static int VideoPrice(const PackageInfo* pack);

  // The numbers that the server has named. InitPack begins the list anew, without numbers; UpdateIapConfigExt takes them
  // over, by the names of packs.
  static inline std::vector<::IapConfigExt> IapConfigExt;
  static void InitPack();
  static void UpdateIapConfigExt(const Map<std::string, int>& adsCounts);
};
