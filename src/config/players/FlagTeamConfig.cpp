/*
 * Finds a flag by its ID, going through the list in order, so the first match wins.
 */
#include "config/players/FlagTeamConfig.h"

FIELDS_OF(FlagTeamConfigItem, ID, Flag, FlagIcon)
FIELDS_OF(FlagTeamConfig, Data)

const FlagTeamConfigItem* FlagTeamConfig::GetConfig(int id) const {
  for (const FlagTeamConfigItem& item : Data)
    if (item.ID == id) return &item;
  return nullptr;
}
