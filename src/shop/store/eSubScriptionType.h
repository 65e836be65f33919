// eSubScriptionType.h: how long a subscription runs.
#pragma once
#include "engine/core/Fields.h"

ENUM(eSubScriptionType, None, Week, Month, Year)
