/*
 * Lists the field by which an object names its tutorial.
 */
#include "menus/widgets/TutorialItem.h"

FIELDS_OF(TutorialItem, State)
