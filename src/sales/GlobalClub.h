// GlobalClub.h: what all screens that sell the club (the game's subscription) have in common. Club.h does the selling.
#pragma once
#include "engine/routines/Routine.h"

class Object;
class SubShowItem;
enum class eSubShowItemMenuType : int;
struct PackageInfo;
struct SubSighUpRewardConfig;

class GlobalClub {
 public:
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
  // Whether the club takes the place of the shelves in the main menu's shop. In this edition of the game it doesn't.
  static bool IsShowAreaSubscription() { return false; }
};
