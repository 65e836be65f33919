/*
 * Names the component to the field macro, with none of its fields listed.
 */
#include "collection/GunRawImageController.h"

FIELDS_OF(GunRawImageController)
