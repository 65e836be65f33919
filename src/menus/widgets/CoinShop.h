// CoinShop.h: the way to the shop for a player who has too few coins.
//
//   if (!GameData::I->IsEnoughCoin(price)) return CoinShop::Open(this);
#pragma once

class BaseUIMenu;

namespace CoinShop {
// False in a game without the layout of a shop.
bool Exists();
// `from`: the popup in which the player wants to pay. It makes room for the shop, and comes back after it. Without a shop, a short
// text says that the coins aren't enough.
void Open(BaseUIMenu* from = nullptr);
}  // namespace CoinShop
