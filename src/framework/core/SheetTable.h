// SheetTable.h: base of configurations that designers write as a spreadsheet. The records are sorted by one of their fields,
// the key, and are found by it.
//
//   class ChestConfig : public SheetTable<ChestRecord, &ChestRecord::type> { FIELDS(ChestConfig) };
//   FIELDS_OF(ChestConfig, records)
//   const ChestRecord* record = config->GetRecord(eChestType::Silver);
#pragma once
#include "engine/types/Fields.h"

// SheetSource: where the spreadsheet is.
class SheetSource : public Resource {
  FIELDS(SheetSource)
  std::string sheetId = "Rollix-tables-of-the-game-for-all-designers1", gridId = "2134253272";
  void OpenSheet() const;  // opens it in the browser
};

template <class TRecord, auto KEY>
class SheetTable : public SheetSource {
 public:
  using Key = std::decay_t<decltype(std::declval<TRecord>().*KEY)>;

  std::vector<TRecord> records;  // in ascending order of the key

  // The first record with this key; null if there is none.
  const TRecord* GetRecord(const Key& key) const {
    int index = GetRecordIndex(key);
    return index < 0 ? nullptr : &records[size_t(index)];
  }
  int GetRecordIndex(const Key& key) const {
    for (size_t i = 0; i < records.size(); i++)
      if (records[i].*KEY == key) return int(i);
    return -1;
  }
  // All records with this key. The order is special: BinarySearch finds one of them. First come those before it, in reverse
  // order, then that one and those behind it.
  std::vector<const TRecord*> GetRecords(const Key& key) const {
    std::vector<const TRecord*> found;
    const int middle = BinarySearch(key);
    if (middle < 0) return found;
    for (int i = middle - 1; i >= 0 && records[size_t(i)].*KEY == key; i--) found.push_back(&records[size_t(i)]);
    for (size_t i = size_t(middle); i < records.size() && records[i].*KEY == key; i++) found.push_back(&records[i]);
    return found;
  }
  // The index of a record with this key. If there is none, the complement (~) of the index at which it would stand, which is
  // below 0.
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
