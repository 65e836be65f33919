#include "content/EventGameThemeManager.h"

NAMES_OF(eGameThemeType, Default, Xmas, NewYear, Valentine)
FIELDS_OF(EventGameThemeManager)
