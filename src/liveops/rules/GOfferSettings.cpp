// GOfferSettings.cpp: reads the table of offers.
#include "liveops/rules/GOfferSettings.h"

#include "engine/core/Log.h"
#include "engine/data/Tables.h"

// Matches each column with the field of the same name, so the order of the columns is free and a
// column without a field is skipped. ReadTable looks the fields up in this list and converts each
// cell by its field's type. One bad row or cell gives up the whole table, so the caller gets
// either all offers or none.
FIELDS_OF(GOfferSettings, OfferId, OfferName, Type, URL, Optional(FromVersion), Optional(ToVersion), Optional(Group), OpeningDate,
          CloseDate, Optional(Duration), Optional(ReqNewDay), Optional(ReqNewLevel), Optional(IAPEnd), Optional(DisplayOrder),
          Optional(StartupView), Optional(Persistent), Optional(OneTime), Optional(ChainOffer), Optional(Previous), Optional(Next),
          Optional(RandomOffer), Optional(Rate), Optional(OfferIdRad), Optional(Repeatable), Optional(RepeatCycle),
          Optional(PaySegCheck), Optional(PaySeg1), Optional(PaySeg2), Optional(PaySeg3), Optional(PaySeg4), Optional(PaySeg5),
          Optional(PaySeg6), Optional(PaySeg7), Optional(ActivitySegCheck), Optional(ActivitySeg1), Optional(ActivitySeg2),
          Optional(ActivitySeg3), Optional(ActivitySeg4), Optional(TeamCheck), Optional(HardCheckMin), Optional(HardCheckMax),
          Optional(CoinCheck), Optional(LevelProgression), Optional(LevelLoop), Optional(CheckLoginDate))

std::vector<GOfferSettings> GOfferSettings::ReadTable(const std::string& csv) {
  std::vector<GOfferSettings> offers;
  std::vector<Tables::Row> rows = Tables::Split(csv);
  for (size_t i = 1; i < rows.size(); i++) {
    Tables::Row& cells = rows[i];
    const bool isEmptyRow = cells.size() == 1 && cells[0].empty();
    if (isEmptyRow) continue;
    if (cells.size() + 1 == rows[0].size()) cells.emplace_back();  // An empty last cell may be missing.
    GOfferSettings& offer = offers.emplace_back();
    // With 5 columns, a row of 4 cells has just been filled up and passes, but one of 3 or 6 fails
    // here before a cell is read.
    bool fits = cells.size() == rows[0].size();
    for (size_t column = 0; fits && column < cells.size(); column++) {
      const FieldInfo* field = StaticType().FindField(rows[0][column]);
      // An empty cell leaves the field at its default, 0 or an empty text, and never makes the row
      // fail.
      const bool hasUsualValue = cells[column].empty();
      if (field && !hasUsualValue) fits = FromText(cells[column], *field->type, field->In(&offer));
    }
    if (fits) continue;
    Log::Error("row " + std::to_string(i + 1) + " of the table of offers does not fit: there are none now");
    return {};
  }
  return offers;
}
