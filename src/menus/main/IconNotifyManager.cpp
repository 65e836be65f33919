#include "menus/main/IconNotifyManager.h"

NAMES_OF(IconNotifyType, NOTIFY_MISSION_PASS, INBOX, COLLECTION, RANKING, WEEKLY_CONTEST, DECORATION, TEAM)
FIELDS_OF(IconNotifyManager)
