#include "shop/EvaluateUserManager.h"

FIELDS_OF(EvaluateUserManager)
