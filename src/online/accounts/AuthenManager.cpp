#include "online/accounts/AuthenManager.h"

FIELDS_OF(AuthenManager)
