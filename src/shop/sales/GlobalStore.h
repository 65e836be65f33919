// GlobalStore.h: rules that several screens share: those of the shop, and those that sell the club (the game's
// subscription).
#pragma once
#include "engine/core/Routine.h"

class Object;
class SubShowItem;
enum class eDynamicEventType : int;
enum class eSubShowItemMenuType : int;
struct PackageInfo;
struct ShopConfigExt;
struct SubSighUpRewardConfig;

class GlobalStore {
 public:
  // ---- The club
  // Buys a membership. `onFail` comes if it isn't bought, whatever the reason. Screens hear of a purchase from
  // SubScriptionManager::EventOnUpdateUISubScription.
  static void BuySub(const PackageInfo& packageInfo, const std::string& purchaseLocation, Action<> onFail = {});
  // Waits until the popup that thanks for a purchase has closed, then calls `onStart`, and `callback` if no new member is
  // being welcomed.
  static Task<> OnSuccesBuying(Action<> onStart, Action<> callback);
  // What a new member gets at once.
  static const std::vector<SubSighUpRewardConfig>& GetListDataSighUpReward();
  // Shows what members get. There are two sets of benefits: the server's settings say whether the older one (`holder01`) or
  // the newer one (`holder02`, with the two lists of items) holds.
  static void CheckShowSubItem(eSubShowItemMenuType menuType, const std::vector<Ref<Object>>& holder01,
                               const std::vector<Ref<Object>>& holder02, const std::vector<Ref<SubShowItem>>& listItemTop,
                               const std::vector<Ref<SubShowItem>>& listItemBottom);
  // Whether the club takes the place of the shelves in the main menu's shop.
  static bool IsShowAreaSubscription() { return false; }

  // ---- Packs
  // The pack that is sold under this name. If a running event sells another pack in its place, that one is returned; else
  // `info` if there is one; else the store's pack of this name.
  static const PackageInfo* CheckPackNameDynamic(const PackageInfo* info, const std::string& packageName);
  // Sets AlwaysShow for the packs that the shop shows before it is unfolded.
  static void UpdateConfigExt(std::vector<ShopConfigExt>& shopConfigExt, const std::vector<std::string>& hideShopList);
  // What the player has paid so far, in the reference currency.
  static float GetTotalPay();
  // Statistics tell the sum of payments in steps: the step that `totalValue` has to reach next, and the one to report now.
  static float GetNextValueTrackIAP(float totalValue);
  static float GetIAPValueToTrack(float totalValue);
  // Shows or hides the boards that say that a purchase ends the ads. Returns whether they are shown.
  static bool CheckShowBoardAds(const std::vector<Ref<Object>>& boards);

  // ---- Events
  // Returns `isHasDataDLC`. If the pictures of an event aren't there, it also offers to download them.
  static bool CheckDownLoadDataDLC(bool isHasDataDLC, eDynamicEventType eventType, Action<> callbackDownLoad);
};
