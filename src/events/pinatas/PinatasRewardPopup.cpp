#include "events/pinatas/PinatasRewardPopup.h"

#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "menus/popups/CoinsOnTheWay.h"
#include "menus/widgets/RewardItemBase.h"

FIELDS_OF(PinatasRewardPopup, rewards)
METHODS_OF(PinatasRewardPopup, HandleSafeChoice)

void PinatasRewardPopup::Show(const Burst& burst) { BaseMenu::Show(identifier, {burst.rewards, burst.onClosed, burst.coins}); }

void PinatasRewardPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  auto list = initParams.Get<std::vector<PrimitiveRewardInfo>>(0);
  _callback = initParams.Get<Action<>>(1);
  coins = initParams.Get<std::shared_ptr<CoinsOnTheWay>>(2);
  if (!coins) coins = std::make_shared<CoinsOnTheWay>();
  GlobalInfo::UpdateRewardItemChest(list, arrayRewardItem, rewards, {});
  for (size_t i = 0; i < arrayRewardItem.size(); i++) arrayRewardItem[i]->SetUI(list[i]);
  rewards->SetActive(true);
  rewards->SetLocalScale(std::max(1.45f, 2.6f - 0.35f * list.size()));  // few are large
  SoundController::I->PlaySound(eSoundInfoType::reward_get);
}

void PinatasRewardPopup::HandleSafeChoice() {
  if (!coins) return;  // it is closing
  BaseMenu::Hide(identifier, {.onComplete = _callback});
  for (const Ref<RewardItemBase>& item : arrayRewardItem) item->object->SetLocalScale(rewards->LocalScale());  // as large as they are seen
  GlobalInfo::ShowGiven(arrayRewardItem, std::exchange(coins, {}));
  rewards->SetActive(false);
}

void PinatasRewardPopup::OnDisable() { coins = nullptr; }
