/*
 * Fills a bubble with widgets of rewards and opens it at a chest. The whole bubble is placed at
 * the chest, then the panel alone is shifted back within `edge`, so that the tail still points at
 * the chest. The shift is worked out anew in each LateUpdate while the content shows, from the
 * current width and place.
 */
#include "menus/rewards/InstantDuelRewardColumn.h"

#include "framework/ui/StaysAt.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"
#include "menus/widgets/PopInObjects.h"

FIELDS_OF(InstantDuelRewardColumn, effectScale, panel, edge)

void InstantDuelRewardColumn::SetUI(const std::vector<PrimitiveRewardInfo>& listRewards) {
  GlobalRewards::UpdateRewardItemChest(listRewards, arrayRewardItemBase, panel, {.offsetXSize = 70, .minXSize = 230});
  // Widgets and rewards are matched by index, so there must be no more widgets than rewards.
  for (size_t i = 0; i < arrayRewardItemBase.size(); i++) arrayRewardItemBase[i]->SetUI(listRewards[i]);
}

void InstantDuelRewardColumn::Show(const Object* chest) {
  constexpr float TOLERANCE = 40;  // The list may move a little under the finger.
  const Vec3 placeBefore = object->LocalPosition();
  StaysAt::Set(object, chest);
  const bool isAnother = (object->LocalPosition() - placeBefore).Length() > TOLERANCE;
  KeepInside();
  if (isAnother) effectScale->ShowAtOnce();
  else effectScale->ShowEffect();
}

void InstantDuelRewardColumn::LateUpdate() {
  if (effectScale->IsContentShowing()) KeepInside();
}

void InstantDuelRewardColumn::KeepInside() {
  constexpr float USUAL_WIDTH = 230;
  const Object* background = panel->Find("ImgNodeBg");
  const float width = background ? background->Size().x : USUAL_WIDTH;
  // With edge = 420 and a width of 230, the panel's middle may be 305 from the centre. A tail at
  // 350 then shifts the panel by -45. A panel wider than twice the edge stays centred.
  const float farthest = std::max(0.0f, edge - width / 2);
  const float tail = object->LocalPosition().x;
  panel->SetAnchoredPosition({Clamp(tail, -farthest, farthest) - tail, panel->AnchoredPosition().y});
}
