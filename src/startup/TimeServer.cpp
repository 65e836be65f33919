/*
 * Lists no fields for TimeServer, whose methods stand in the header.
 */
#include "startup/TimeServer.h"

FIELDS_OF(TimeServer)
