// GOfferSettings.h: a row of the live-ops server's table of offers, with its columns as they are. LiveOpsEventData makes a
// rule of it, and says there what the columns mean.
#pragma once
#include "engine/types/Fields.h"

struct GOfferSettings {
  FIELDS(GOfferSettings)
  int OfferId = 0;
  std::string OfferName, Type, URL, FromVersion, ToVersion, Group, OpeningDate, CloseDate;
  int Duration = 0, ReqNewDay = 0, ReqNewLevel = 0, IAPEnd = 0, DisplayOrder = 0, StartupView = 0, Persistent = 0;
  std::string OneTime;
  int ChainOffer = 0, Previous = 0, Next = 0, RandomOffer = 0;
  std::string Rate, OfferIdRad;
  int Repeatable = 0;
  std::string RepeatCycle;
  int PaySegCheck = 0, PaySeg1 = 0, PaySeg2 = 0, PaySeg3 = 0, PaySeg4 = 0, PaySeg5 = 0, PaySeg6 = 0, PaySeg7 = 0;
  int ActivitySegCheck = 0, ActivitySeg1 = 0, ActivitySeg2 = 0, ActivitySeg3 = 0, ActivitySeg4 = 0;
  int TeamCheck = 0, HardCheckMin = 0, HardCheckMax = 0, CoinCheck = 0;
  std::string LevelProgression, LevelLoop, CheckLoginDate;

  // The first row of the table names the columns. If one row or cell doesn't fit, the result is empty.
  static std::vector<GOfferSettings> ReadTable(const std::string& csv);
};
