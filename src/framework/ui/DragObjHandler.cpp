/*
 * Registers a component whose drag events are static: one listener hears every instance, and the
 * object passed tells which one is dragged.
 */
#include "framework/ui/DragObjHandler.h"

FIELDS_OF(DragObjHandler)
