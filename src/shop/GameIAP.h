// GameIAP.h: the one way to buy packs.
#pragma once
#include "framework/core/Singleton.h"
#include "shop/IAPPackages.h"
#include "shop/IapBuyLiveOpsInfo.h"

class GameIAP : public SingletonMono<GameIAP> {
  FIELDS(GameIAP)
  static inline constinit Event<const std::string&, const IapBuyLiveOpsInfo&> OnPurchaseSuccess;  // paid and given; the pack's name

  // None when the store does not sell it.
  static const PackageInfo* GetPack(const std::string& packageName);
  // The answer comes from the store: bought or not, and its message.
  static void PurchaseItem(const PackageInfo& pack, Action<bool, std::string> callback, const std::string& location,
                           eDynamicEventType eventType, eIAPLiveOpsType type);

  // Packs that watched ads can buy, and how many.
  static void UpdateIapConfigExt(const Map<std::string, int>& adsCounts) { IapConfigExt = adsCounts; }
  static inline Map<std::string, int> IapConfigExt;
};
