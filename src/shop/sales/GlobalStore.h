// GlobalStore.h: what screens of the shop and of subscriptions share.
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
  // `onFail` when it isn't bought, whatever the reason; screens hear of a purchase from SubScriptionManager.
  static void BuySub(const PackageInfo& packageInfo, const std::string& purchaseLocation, Action<> onFail = {});
  // What follows a purchase, once its popup has gone.
  static Task<> OnSuccesBuying(Action<> onStart, Action<> callback);
  static const std::vector<SubSighUpRewardConfig>& GetListDataSighUpReward();
  static void CheckShowSubItem(eSubShowItemMenuType menuType, const std::vector<Ref<Object>>& holder01,
                               const std::vector<Ref<Object>>& holder02, const std::vector<Ref<SubShowItem>>& listItemTop,
                               const std::vector<Ref<SubShowItem>>& listItemBottom);
  static bool IsShowAreaSubscription() { return false; }

  // Some names of the shop stand for the pack that an offer has now. `info` is what is known already, or none.
  static const PackageInfo* CheckPackNameDynamic(const PackageInfo* info, const std::string& packageName);
  // Which packs the shop shows before it is unfolded.
  static void UpdateConfigExt(std::vector<ShopConfigExt>& shopConfigExt, const std::vector<std::string>& hideShopList);
  static float GetTotalPay();
  // Payments are reported in steps.
  static float GetNextValueTrackIAP(float totalValue);
  static float GetIAPValueToTrack(float totalValue);
  // Boards that offer ads; true when they are shown.
  static bool CheckShowBoardAds(const std::vector<Ref<Object>>& boards);

  // True when the pictures of an event are there; else offers to download them.
  static bool CheckDownLoadDataDLC(bool isHasDataDLC, eDynamicEventType eventType, Action<> callbackDownLoad);
};
