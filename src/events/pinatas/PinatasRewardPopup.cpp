#include "events/pinatas/PinatasRewardPopup.h"

#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "menus/widgets/RewardItemBase.h"

FIELDS_OF(PinatasRewardPopup, rewards)
METHODS_OF(PinatasRewardPopup, HandleSafeChoice)

void PinatasRewardPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  auto list = initParams.Get<std::vector<PrimitiveRewardInfo>>(0);
  _callback = initParams.Get<Action<>>(1);
  GlobalInfo::UpdateRewardItemChest(list, arrayRewardItem, rewards, {});
  for (size_t i = 0; i < arrayRewardItem.size(); i++) arrayRewardItem[i]->SetUI(list[i]);
  rewards->SetLocalScale(std::max(1.45f, 2.6f - 0.35f * list.size()));  // few are large
  SoundController::I->PlaySound(eSoundInfoType::reward_get);
}

void PinatasRewardPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.onComplete = _callback}); }
