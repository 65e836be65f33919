#include "menus/popups/ItemRewardFlyPopup.h"

#include "engine/animation/Tween.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "menus/widgets/RewardItemBase.h"

FIELDS_OF(ItemRewardFlyPopup)

static void ShowItems(const ItemRewardFlyPopup::Items& items, bool show) {
  for (const Ref<RewardItemBase>& item : items)
    if (item) item->SetActive(show);
}

void ItemRewardFlyPopup::ShowFly(const Items& flyItems, float delayTime, bool isSpawnNew, Action<> onClaimReward,
                                 Action<> onComplete) {
  auto* popup = dynamic_cast<ItemRewardFlyPopup*>(
      BaseMenu::Show(identifier, {}, {.isShowBlackUI = false, .isUpdateSiblingBlackUI = false}));
  if (popup) popup->Fly(flyItems, delayTime, isSpawnNew, onClaimReward, onComplete);
}

void ItemRewardFlyPopup::Fly(const Items& items, float delayTime, bool isSpawnNew, Action<> onClaimReward, Action<> onComplete) {
  if (SoundController::I) SoundController::I->PlaySound(eSoundInfoType::common_getitem);
  Action<> end = Do(this, [=, this] {
    onClaimReward();
    HidePopup(delayTime, Do(this, [=] {
                if (!isSpawnNew) ShowItems(items, true);
                onComplete();
              }));
  });
  for (size_t i = 0; i < items.size(); i++) {
    RewardItemBase* copy = Instantiate(items[i], object);
    copy->object->SetPosition(items[i]->object->Position());
    copy->object->SetAngle(items[i]->object->Angle());
    copy->object->SetLocalScale(items[i]->GetScaleHasFollowScaleUI());
    copy->PlayAnimCollect(true, i + 1 == items.size() ? end : Action<>());
  }
  if (!isSpawnNew) ShowItems(items, false);
  if (items.empty()) end();
}

void ItemRewardFlyPopup::HidePopup(float delayTime, Action<> callback) {
  Tweens::DelayedCall(delayTime, Do(this, [=] {
                        BaseMenu::Hide(identifier, {.isUpdateSiblingBlackUI = false, .onComplete = callback});
                      }));
}
