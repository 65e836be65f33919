// SheetTable.h: configuration records that are authored as a spreadsheet, sorted and found by one of their fields.
//
//   class ChestConfig : public SheetTable<ChestRecord, &ChestRecord::type> { FIELDS(ChestConfig) };
//   FIELDS_OF(ChestConfig, records)
//   const ChestRecord* record = config->GetRecord(eChestType::Silver);
#pragma once
#include "engine/core/Fields.h"

// The tab of a shared spreadsheet where designers keep a table.
class SheetSource : public Resource {
  FIELDS(SheetSource)
  std::string sheetId = "Rollix-tables-of-the-game-for-all-designers1", gridId = "2134253272";
  void OpenSheet() const;  // its page, in the browser
};

template <class TRecord, auto KEY>
class SheetTable : public SheetSource {
 public:
  using Key = std::decay_t<decltype(std::declval<TRecord>().*KEY)>;

  std::vector<TRecord> records;  // in ascending order of the key

  // The first one with this key; none when there is none.
  const TRecord* GetRecord(const Key& key) const {
    int index = GetRecordIndex(key);
    return index < 0 ? nullptr : &records[size_t(index)];
  }
  int GetRecordIndex(const Key& key) const {
    for (size_t i = 0; i < records.size(); i++)
      if (records[i].*KEY == key) return int(i);
    return -1;
  }
  // All with this key: from where the search lands, those before it in falling order, then the others.
  std::vector<const TRecord*> GetRecords(const Key& key) const {
    std::vector<const TRecord*> found;
    int landed = BinarySearch(key);
    if (landed < 0) return found;
    for (int i = landed - 1; i >= 0 && records[size_t(i)].*KEY == key; i--) found.push_back(&records[size_t(i)]);
    for (size_t i = size_t(landed); i < records.size() && records[i].*KEY == key; i++) found.push_back(&records[i]);
    return found;
  }
  // The place of a record with this key, else the complement (~) of the place where it would stand.
  int BinarySearch(const Key& key) const {
    int low = 0, high = int(records.size()) - 1;
    while (low <= high) {
      int middle = low + (high - low) / 2;
      const Key& at = records[size_t(middle)].*KEY;
      if (at == key) return middle;
      if (key < at) high = middle - 1;
      else low = middle + 1;
    }
    return ~low;
  }
};
