// GlobalStore.h: rules of the shop that several screens share: which pack is sold under a name, which packs the folded shop
// shows, and how payments are reported.
#pragma once
#include "engine/core/Ref.h"

class BaseDynamicEvent;
class Object;
struct PackageInfo;
struct ShopConfigExt;

class GlobalStore {
 public:
  // The events, which may change what the shop sells. Without a scene there are none.
  static std::vector<BaseDynamicEvent*> Events();
  // The pack that is sold under this name. If a running event sells another pack in its place, that one is returned; else
  // `info` if there is one; else the store's pack of this name.
  static const PackageInfo* CheckPackNameDynamic(const PackageInfo* info, const std::string& packageName);
  // Sets AlwaysShow for the packs that the shop shows before it is unfolded.
  static void UpdateConfigExt(std::vector<ShopConfigExt>& shopConfigExt, const std::vector<std::string>& hideShopList);
  // Shows or hides the boards that say that a purchase ends the ads. Returns whether they are shown.
  static bool CheckShowBoardAds(const std::vector<Ref<Object>>& boards);

  // What the player has paid so far, in the reference currency.
  static float GetTotalPay();
  // Statistics tell the sum of payments in steps: the step that `totalValue` has to reach next, and the one to report now.
  static float GetNextValueTrackIAP(float totalValue);
  static float GetIAPValueToTrack(float totalValue);
};
