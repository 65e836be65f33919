/*
 * Registers AdPage's only handler, OnClose, which closes the sheet with an empty answer.
 */
#include "services/phone/AdPage.h"

FIELDS_OF(AdPage)
METHODS_OF(AdPage, OnClose)
