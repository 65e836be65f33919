/*
 * Fills a bubble with the rewards of a chest, places it at that chest and shifts its panel
 * sideways so that it stays within the edges. SetUI makes the items, Show places the bubble, and
 * LateUpdate repeats the shift while the content is showing.
 */
#include "menus/widgets/InstantDuelRewardColumn.h"

#include "framework/ui/StaysAt.h"
#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/PopInObjects.h"
#include "menus/widgets/RewardItemBase.h"

FIELDS_OF(InstantDuelRewardColumn, effectScale, panel, edge)

void InstantDuelRewardColumn::SetUI(const std::vector<PrimitiveRewardInfo>& listRewards) {
  GlobalRewards::UpdateRewardItemChest(listRewards, arrayRewardItemBase, panel, {.offsetXSize = 70, .minXSize = 230});
  for (size_t i = 0; i < arrayRewardItemBase.size(); i++) arrayRewardItemBase[i]->SetUI(listRewards[i]);
}

void InstantDuelRewardColumn::Show(const Object* chest) {
  constexpr float SAME = 40;  // a list gives way a little under the finger
  // Read before StaysAt moves the bubble: the distance between both places tells another chest
  // from the same one.
  Vec3 before = object->LocalPosition();
  StaysAt::Set(object, chest);
  bool isAnother = (object->LocalPosition() - before).Length() > SAME;
  KeepInside();
  if (isAnother) effectScale->ShowAtOnce();
  else effectScale->ShowEffect();
}

void InstantDuelRewardColumn::LateUpdate() {
  if (effectScale->IsContentShowing()) KeepInside();
}

void InstantDuelRewardColumn::KeepInside() {
  float width = 230;
  if (Object* back = panel->Find("ImgNodeBg")) width = back->Size().x;
  // Example: with edge 420 and width 300 the panel's middle may be 270 from the centre. A bubble
  // at 350 gets its panel shifted by -80. A panel wider than 840 gets room 0 and is centred.
  float at = object->LocalPosition().x, room = std::max(0.0f, edge - width / 2);
  panel->SetAnchoredPosition({Clamp(at, -room, room) - at, panel->AnchoredPosition().y});
}
