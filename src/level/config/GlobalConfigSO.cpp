// GlobalConfigSO.cpp: looks up a number.
#include "level/config/GlobalConfigSO.h"

// Searches the table from its start and returns the integer of the first entry with the key, or
// the caller's fallback.
ENUM_NAMES(Global_Key)
FIELDS_OF(GlobalConfigData, id, value_int, value_string, value_int_array)
FIELDS_OF(GlobalConfigSO, dataArray)

int GlobalConfigSO::GetInt(Global_Key id, int missing) const {
  const auto entry = std::ranges::find(dataArray, id, &GlobalConfigData::id);
  return entry == dataArray.end() ? missing : entry->value_int;
}
