#include "services/analytics/ExportResourceManager.h"

FIELDS_OF(ExportResourceManager)
