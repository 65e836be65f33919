/*
 * Supplies the field list of DLCManager, whose methods are inline in the header.
 */
#include "content/DLCManager.h"

FIELDS_OF(DLCManager)
