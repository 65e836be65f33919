/*
 * Finds packs by name and lets a confirm popup stand in for the store, passing its answer to the
 * caller's callback.
 */
#include "shop/GameIAP.h"

#include "engine/core/Text.h"
#include "framework/ui/CanvasManager.h"

FIELDS_OF(GameIAP)

const PackageInfo* GameIAP::GetPack(const std::string& packageName) {
  // The result points into the list itself, so it holds only as long as the list isn't changed.
  for (const PackageInfo& pack : IAPPackages::I->CurrentData())
    if (pack.PackageName == packageName) return &pack;
  return nullptr;
}

// A desktop has no store: the player says how the purchase ends.
void GameIAP::PurchaseItem(const PackageInfo& pack, Action<bool, std::string> callback, const std::string& location,
                           eDynamicEventType eventType, eIAPLiveOpsType type) {
  // A price of 1.5 in USD reads "1.50 USD".
  std::string price = Text::Format("{0:0.00} {1}", pack.Price, pack.Currency);
  Action<bool> answer = Do(I, [callback](bool bought) { callback(bought, bought ? "" : "cancelled"); });
  CanvasManager::OpenSystemPopupConfirm(pack.PackageName, price, "Buy", "Cancel", answer);
}
