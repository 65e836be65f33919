#include "shop/store/IAPPackages.h"

#include "engine/render/Sprite.h"

NAMES_OF(eProductType, Consumable, NonConsumable, Subscription)
FIELDS_OF(RewardInfo, Name, Amount)
FIELDS_OF(PackageInfo, PackageName, PackageIdentifier, Icon, CustomIcon, Type, Title, Description, Price, Currency, Rewards,
          DisplayPrice)
FIELDS_OF(IAPPackages, Data)
