#include "menus/widgets/InstantDuelRewardColumn.h"

#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/PopInObjects.h"
#include "menus/widgets/RewardItemBase.h"

FIELDS_OF(InstantDuelRewardColumn, effectScale, panel, edge)

void InstantDuelRewardColumn::SetUI(const std::vector<PrimitiveRewardInfo>& listRewards) {
  GlobalRewards::UpdateRewardItemChest(listRewards, arrayRewardItemBase, panel, {.offsetXSize = 70, .minXSize = 230});
  for (size_t i = 0; i < arrayRewardItemBase.size(); i++) arrayRewardItemBase[i]->SetUI(listRewards[i]);
}

void InstantDuelRewardColumn::Show(Vec3 worldPosition) {
  object->SetPosition(worldPosition);
  float width = 230;
  if (Object* back = panel->Find("ImgNodeBg")) width = back->Size().x;
  float at = object->LocalPosition().x, room = std::max(0.0f, edge - width / 2);
  panel->SetAnchoredPosition({Clamp(at, -room, room) - at, panel->AnchoredPosition().y});
  effectScale->ShowEffect();
}
