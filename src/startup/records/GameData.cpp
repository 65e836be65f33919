/*
 * Names the record's two indices, the gun's and the ball group's.
 */
#include "startup/records/GameData.h"

FIELDS_OF(GameData, gunIndex, ballGroupIndex)
