#include "menus/rewards/BurstPopup.h"

#include "config/rewards/CoinsOnTheWay.h"
#include "framework/menus/BaseMenu.h"
#include "framework/sound/SoundController.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"

FIELDS_OF(BurstPopup, rewards)
METHODS_OF(BurstPopup, HandleSafeChoice)

void BurstPopup::Show(const char* identifier, const Burst& burst) {
  BaseMenu::Show(identifier, {burst.given.infos, burst.onClosed, burst.given.coins});
}

void BurstPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  const auto list = initParams.Get<std::vector<PrimitiveRewardInfo>>(0);
  callback = initParams.Get<Action<>>(1);
  coins = initParams.Get<std::shared_ptr<CoinsOnTheWay>>(2);
  if (!coins) coins = std::make_shared<CoinsOnTheWay>();
  GlobalRewards::UpdateRewardItemChest(list, arrayRewardItem, rewards, {});
  for (size_t i = 0; i < arrayRewardItem.size(); i++) arrayRewardItem[i]->SetUI(list[i]);
  rewards->SetActive(false);
  constexpr float SMALLEST = 1.45f, LARGEST = 2.6f, SMALLER_WITH_EACH = 0.35f;  // Few rewards are larger than many.
  rewards->SetLocalScale(std::max(SMALLEST, LARGEST - SMALLER_WITH_EACH * list.size()));
  Open();
}

void BurstPopup::Open() {
  rewards->SetActive(true);
  PlayOpenSound();
}

void BurstPopup::PlayOpenSound() { SoundController::I->PlaySound(eSoundInfoType::reward_get); }

void BurstPopup::HandleSafeChoice() {
  const bool isClosing = !coins;
  if (isClosing) return;
  BaseMenu::Hide(UIIdentifier, {.onComplete = callback});
  // The copies that fly away take the scale of each item alone, so each gets that of the whole group.
  for (const Ref<RewardItemBase>& item : arrayRewardItem) item->object->SetLocalScale(rewards->LocalScale());
  const std::shared_ptr<CoinsOnTheWay> flying = coins;
  coins = {};
  GlobalRewards::ShowGiven(arrayRewardItem, flying);
  rewards->SetActive(false);
}

// If something else has closed the popup, the coins count at once. (`openedWith` still refers to them, so they wouldn't land
// by themselves.)
void BurstPopup::OnDisable() {
  if (coins) coins->Land();
  coins = {};
}
