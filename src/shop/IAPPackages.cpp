/*
 * Lists the fields of a pack and of the pack table.
 */
#include "shop/IAPPackages.h"

FIELDS_OF(PackageInfo, PackageName, Currency, Price)
FIELDS_OF(IAPPackages, Data)
