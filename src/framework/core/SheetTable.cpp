/*
 * Makes both ids of a SheetSource optional fields, and opens the sheet they name.
 */
#include "framework/core/SheetTable.h"

#include "framework/util/ReadGoogleSheet.h"

FIELDS_OF(SheetSource, Optional(sheetId), Optional(gridId))

void SheetSource::OpenSheet() const { ReadGoogleSheet::OpenUrl(sheetId, gridId); }
