#include "online/api/OnlineManager.h"

FIELDS_OF(OnlineManager, ProfileGame)
