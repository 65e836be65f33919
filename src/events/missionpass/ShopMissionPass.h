// ShopMissionPass.h: the season pass on the shop's shelf, while there is one to sell: all that its steps give.
#pragma once
#include "shop/ShopItems.h"

class ShopMissionPass : public ShopBaseItem {
  FIELDS(ShopMissionPass)
  bool IsOffered() const override;

 protected:
  PackOffer MakeOffer() const override;
};
