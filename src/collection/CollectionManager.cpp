#include "collection/CollectionManager.h"

FIELDS_OF(CollectionManager)
