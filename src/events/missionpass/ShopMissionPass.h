// ShopMissionPass.h: the season pass on the shop's shelf, while there is one to sell: what its steps give to a buyer.
#pragma once
#include "shop/ShopItems.h"

class ShopMissionPass : public ShopBaseItem {
  FIELDS(ShopMissionPass)
  Ref<Label> text;
  bool IsOffered() const override;
  void UpdateUI() override;

 protected:
  PackOffer MakeOffer() const override;
};
