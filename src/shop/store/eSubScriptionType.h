// eSubScriptionType.h: how long a subscription runs.
#pragma once
#include "engine/core/Fields.h"

enum class eSubScriptionType : int { None, Week, Month, Year };
NAMES(eSubScriptionType)
