/*
 * Adds no fields to those of Component.
 */
#include "framework/ui/BaseUIComp.h"

FIELDS_OF(BaseUIComp)
