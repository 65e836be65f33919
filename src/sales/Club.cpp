// Club.cpp: sells memberships of the club, welcomes new members, and shows the daily gift.
#include "sales/Club.h"

#include "config/SubScriptionConfig.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/HomeGift.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "online/api/TeamManager.h"
#include "online/chat/ChatManager.h"
#include "sales/GameIAP.h"
#include "sales/GlobalClub.h"
#include "services/analytics/TrackingEnums.h"
#include "services/store/SubScriptionManager.h"

// ---- The daily gift

static const ChestReward GIFT_LOOK = {.textTitle = "ClubGift_Name"};

// Gives today's gift and shows it. If it was given already, `onEnd` comes at once.
static void ShowDailyGift(Action<> onEnd) {
  SubScriptionManager& club = *SubScriptionManager::I;
  if (!club.HasDailyGift()) return onEnd();
  ChestReward look = GIFT_LOOK;
  look.onEnd = Do(&club, [=] {
    SubScriptionManager::IsClaimRewardDaily = true;
    onEnd();
  });
  BaseChestRewardPopup::ShowGiven(club.TakeDailyGift(), look);
}

static HomeGift TakeGiftAtHome() {
  SubScriptionManager::IsClaimRewardDaily = true;
  return {SubScriptionManager::I->TakeDailyGift(), GIFT_LOOK};
}

static int PriorityOfGift() { return SubScriptionManager::I->HasDailyGift() ? HomeStep::URGENT + 1 : 0; }

void Club::HandInStep() {
  Home::SetStep(eHomeStep::SubscriptionGift, {.gift = &TakeGiftAtHome, .priority = &PriorityOfGift, .kind = eHomeKind::Gift});
}

// ---- Joining

static std::vector<PrimitiveRewardInfo> SignUpRewards() {
  std::vector<PrimitiveRewardInfo> rewards;
  for (const SubSighUpRewardConfig& row : GlobalClub::GetListDataSighUpReward())
    rewards.emplace_back(row.rewardType, row.amount, row.addType);
  return rewards;
}

// Closes the popup that has sold the club, thanks the new member, and shows the welcome gift and the first daily gift.
// `onEnd` comes last. The steps are written in reverse order, because each one is called by the one before.
static void Welcome(const GivenRewards& goods, Action<> onEnd) {
  constexpr const char *CONGRATULATIONS = "Popup/SubScriptionCongratulationsPopup",
                       *SELLERS[] = {"Popup/SubScriptionPopup", "Popup/ShopPopup"};
  const SubScriptionManager* club = SubScriptionManager::I;
  Action<> showGift = Do(club, [=] {
    const bool isInLevel = BaseMenu::IsShow("IngameMenu");  // Then the home will show the daily gift.
    if (isInLevel) onEnd();
    else ShowDailyGift(onEnd);
  });
  Action<> showGoods = Do(club, [=] {
    BaseChestRewardPopup::ShowGiven(goods, {.textTitle = "ClubHello_Name",
                                            .locationType = eTLocationType::sub,
                                            .claimReason = eTEarnLocation::login_rewards,
                                            .onEnd = showGift});
  });
  Action<> congratulate = Do(club, [=] { BaseMenu::Show(CONGRATULATIONS, {showGoods}); });
  GlobalClub::OnSuccesBuying({}, Do(club, [=] {
    for (const char* seller : SELLERS)
      if (BaseMenu::IsShow(seller)) return BaseMenu::Hide(seller, {.onComplete = congratulate});
    congratulate();
  }));
}

void Club::Buy(const PackageInfo& pack, const std::string& location, Action<> onFail, Action<> onEnd) {
  SubScriptionManager::I->SetCurrentInfo(pack);
  SubScriptionManager::IsClaimRewardDaily = false;
  const PackSale welcome{.rewards = PrimitiveRewardInfo::CheckListConvertToCoin(SignUpRewards()),
                         .locationType = eTLocationType::sub,
                         .reason = eTEarnLocation::login_rewards};
  auto answer = [=](bool bought, const std::string&) {
    if (bought) Welcome({welcome.rewards, GameIAP::TakeCoins()}, onEnd);
    else onFail();
  };
  GameIAP::PurchaseItem(&pack, Action<bool, std::string>(Do(SubScriptionManager::I.Get(), answer)), location,
                        eDynamicEventType::None, eIAPLiveOpsType::Subscription, welcome);
}

void Club::OnPaid(const PackageInfo& pack) {
  SubScriptionManager::I->OnPaid(pack);
  if (TeamManager::IsInTeam()) ChatManager::I->OnUserVIP();
}
