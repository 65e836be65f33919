/*
 * Registers Refresh under its name; the component has no fields to register.
 */
#include "framework/spare/LayoutGroupRefresher.h"

FIELDS_OF(LayoutGroupRefresher)
METHODS_OF(LayoutGroupRefresher, Refresh)
