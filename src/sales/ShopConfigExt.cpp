/*
 * Lists the fields of a pack's shop settings for the FIELDS_OF macro.
 */
#include "sales/ShopConfigExt.h"

FIELDS_OF(ShopConfigExt, Name, Background, TagSprite, TagText, AlwaysShow, NumVideo)
