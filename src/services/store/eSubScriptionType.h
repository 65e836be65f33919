// eSubScriptionType.h: how long a subscription runs.
#pragma once
#include "engine/types/Fields.h"

ENUM(eSubScriptionType, None, Week, Month, Year)
