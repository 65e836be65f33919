// GOfferSettings.cpp: reads the table of offers.
#include "liveops/rules/GOfferSettings.h"

#include "engine/core/Log.h"
#include "engine/data/Tables.h"

FIELDS_OF(GOfferSettings, OfferId, OfferName, Type, URL, FromVersion, ToVersion, Group, OpeningDate, CloseDate, Duration, ReqNewDay,
          ReqNewLevel, IAPEnd, DisplayOrder, StartupView, Persistent, OneTime, ChainOffer, Previous, Next, RandomOffer, Rate,
          OfferIdRad, Repeatable, RepeatCycle, PaySegCheck, PaySeg1, PaySeg2, PaySeg3, PaySeg4, PaySeg5, PaySeg6, PaySeg7,
          ActivitySegCheck, ActivitySeg1, ActivitySeg2, ActivitySeg3, ActivitySeg4, TeamCheck, HardCheckMin, HardCheckMax,
          CoinCheck, LevelProgression, LevelLoop, CheckLoginDate)

std::vector<GOfferSettings> GOfferSettings::ReadTable(const std::string& csv) {
  std::vector<GOfferSettings> offers;
  std::vector<Tables::Row> rows = Tables::Split(csv);
  for (size_t i = 1; i < rows.size(); i++) {
    Tables::Row& cells = rows[i];
    const bool isEmptyRow = cells.size() == 1 && cells[0].empty();
    if (isEmptyRow) continue;
    if (cells.size() + 1 == rows[0].size()) cells.emplace_back();  // An empty last cell may be missing.
    GOfferSettings& offer = offers.emplace_back();
    bool fits = cells.size() == rows[0].size();
    for (size_t column = 0; fits && column < cells.size(); column++)
      if (const FieldInfo* field = StaticType().FindField(rows[0][column]))
        fits = FromText(cells[column], *field->type, field->In(&offer));
    if (fits) continue;
    Log::Error("row " + std::to_string(i + 1) + " of the table of offers does not fit: there are none now");
    return {};
  }
  return offers;
}
