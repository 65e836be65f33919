#include "menus/widgets/RewardItemBase.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/ui/HandleAnim.h"
#include "startup/config/GlobalInfo.h"
#include "startup/config/RewardItemConfig.h"

FIELDS_OF(RewardItemBase, indexCustomCoinType, Optional(anim), Optional(canvas), imgCoin, imgReward, textAmount, useTextPrefix,
          Optional(glowFx), Type, SecondType, AddType, Amount)

static constexpr int MOST_WITH_PREFIX = 999;

void RewardItemBase::Awake() {
  if (anim) anim->SetEnabled(false);
}

void RewardItemBase::SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
                           std::optional<ePrimitiveRewardType> secondType, bool updateImg) {
  Type = type;
  SecondType = secondType;
  AddType = addType;
  Amount = amount;
  if (canvas) canvas->alpha = 1;
  if (anim && anim->Enabled()) HandleAnim::PlayAnim("ItemReward_Default", anim);
  if (updateImg) ShowPicture();
  bool prefix = useTextPrefix && IsAddItem(addType) && amount <= MOST_WITH_PREFIX;
  textAmount->SetText((prefix ? "x" : "") + GlobalInfo::GetAmountText(addType, amount));
}

void RewardItemBase::ShowPicture() {
  bool heap = IsCoinType(Type) && !RewardItemConfig::I->IsSpriteOneCoin(Amount, indexCustomCoinType);
  imgCoin->SetActive(heap);
  imgReward->SetActive(!heap);
  (heap ? imgCoin : imgReward)->SetSprite(RewardItemConfig::I->GetRewardItemSprite(Type, Amount, indexCustomCoinType));
}

Vec3 RewardItemBase::GetScaleHasFollowScaleUI() const {
  const Object* above = object->Parent();
  for (int i = 0; i < 4 && above; i++, above = above->Parent())
    if (above->name == "Content") return object->LocalScale() * above->LocalScale().x;
  return object->LocalScale();
}

void RewardItemBase::PlayAnimCollect(bool isDestroy, Action<> onComplete) {
  if (!anim) return;
  anim->SetEnabled(true);
  HandleAnim::PlayAnim("ItemReward_Collect", anim, true, Do(this, [=, this] {
                         onComplete();
                         if (isDestroy) Destroy(object);
                       }));
}
