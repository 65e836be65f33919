// GameIAP.h: the one way to buy packs.
#pragma once
#include "framework/core/Singleton.h"
#include "liveops/eDynamicEventType.h"
#include "shop/IAPPackages.h"

// Where a purchase comes from.
enum class eIAPLiveOpsType : int { EventOffer, Offer, ShopPack, Subscription, Cheat };

class GameIAP : public SingletonMono<GameIAP> {
  FIELDS(GameIAP)
  // None when the store does not sell it.
  static const PackageInfo* GetPack(const std::string& packageName);
  // The answer comes from the store: bought or not, and its message.
  static void PurchaseItem(const PackageInfo& pack, Action<bool, std::string> callback, const std::string& location,
                           eDynamicEventType eventType, eIAPLiveOpsType type);

  // Packs that watched ads can buy, and how many.
  static void UpdateIapConfigExt(const Map<std::string, int>& adsCounts) { IapConfigExt = adsCounts; }
  static inline Map<std::string, int> IapConfigExt;
};
