// PackPictures.cpp: makes the pictures, and arranges them.
#include "shop/PackPictures.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Layout.h"
#include "menus/rewards/RewardItemBase.h"

static constexpr float LARGEST_SCALE = 1.5f;  // Of rewards in a card with much room.

void PackPictures::Show(const std::vector<PrimitiveRewardInfo>& infos, const Place& place) {
  place.rewards->SetActive(!infos.empty());
  const auto isSame = [](const PrimitiveRewardInfo& a, const PrimitiveRewardInfo& b) {
    return a.Type == b.Type && a.Amount == b.Amount && a.AddType == b.AddType;
  };
  if (!std::ranges::equal(infos, shown, isSame)) Make(infos, place);
  shown = infos;
  // Also pictures that stay need this: rewards look different when the player's album has opened.
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(infos[i]);
  ScaleRows(place.rewards);
}

void PackPictures::Arrive(float delay) {
  constexpr float JUMP_SECONDS = 0.25f, DELAY_BETWEEN = 0.05f;
  for (const Ref<RewardItemBase>& item : items) {
    if (!item) continue;
    item->object->SetLocalScale(0);
    Tweens::Scale(item->object, 1, JUMP_SECONDS).SetEase(eEase::OutBack).SetDelay(delay).SetRealTime();
    delay += DELAY_BETWEEN;
  }
}

// ---- Rows

// How many of `count` rewards stand in each row. Two rows are as even as possible: five rewards stand as three and two, not
// as four and one.
static int RowLength(int count, const PackPictures::Place& place) {
  const int half = (count + 1) / 2;
  const bool canGrow = place.growth > 0;
  if (count < 2) return place.rowLength;
  if (canGrow) return count <= place.rowLength ? place.rowLength : half;

  // The card keeps its height: take the number of rows that lets the rewards be larger.
  constexpr float ITEM_SIZE = 150;
  const Vec2 room = place.rewards->Size();
  const float scaleInOneRow = std::min(room.x / (float(count) * ITEM_SIZE), LARGEST_SCALE);
  const float scaleInTwoRows = std::min({room.x / (float(half) * ITEM_SIZE), room.y / (2 * ITEM_SIZE), LARGEST_SCALE});
  return scaleInOneRow >= scaleInTwoRows ? count : half;
}

void PackPictures::GrowCard(const Place& place, bool hasSecondRow) {
  if (place.growth <= 0) return;
  const float more = (hasSecondRow ? place.growth : 0) - grown;
  place.card->SetHeight(place.card->Size().y + more);
  place.rewards->SetHeight(place.rewards->Size().y + more);
  // `rewards` grows up and down from its middle, but its upper edge has to stay.
  place.rewards->SetAnchoredPosition(place.rewards->AnchoredPosition() - Vec2(0, more / 2));
  grown += more;
}

void PackPictures::Make(const std::vector<PrimitiveRewardInfo>& infos, const Place& place) {
  for (const Ref<RewardItemBase>& item : items)
    if (item) Destroy(item->object);
  items.clear();
  const bool isFirstApart = place.hero && !infos.empty();
  const std::vector<PrimitiveRewardInfo> others(infos.begin() + (isFirstApart ? 1 : 0), infos.end());
  const int count = int(others.size());
  const int rowLength = RowLength(count, place);
  GrowCard(place, count > rowLength);
  GlobalRewards::UpdateRewardItemChest(others, items, place.rewards,
                                       {.maxLenghtLine = rowLength, .keepsWidth = true, .offsetXSize = 36});
  if (isFirstApart) {
    GlobalRewards::Items first;
    GlobalRewards::UpdateRewardItemChest({infos[0]}, first, place.hero, {.keepsWidth = true});
    items.insert(items.begin(), first.begin(), first.end());
  }
}

// Scales the rows to the room that they have: a few rewards are drawn larger, many a little smaller.
void PackPictures::ScaleRows(const Object* rewards) {
  auto* column = rewards->Get<VerticalLayout>();
  if (!column) return;
  if (rowGap < 0) rowGap = column->spacing;
  std::vector<HorizontalLayout*> rows;
  for (Object* child : column->Members())
    if (auto* row = child->Get<HorizontalLayout>()) rows.push_back(row);
  if (rows.empty()) return;

  Vec2 needed(0, -rowGap);  // The size of all rows with the gaps between them. There is one gap less than rows.
  for (HorizontalLayout* row : rows) {
    needed.x = std::max(needed.x, row->PreferredSize(eAxis::Horizontal));
    needed.y += row->object->Size().y + rowGap;
  }
  // Rewards that grow leave a margin. Those that must shrink use all the room; a single row never shrinks for its height.
  constexpr Vec2 MARGIN = {20, 16};
  const Vec2 room = rewards->Size(), inner = room - 2 * MARGIN;
  const float scaleForHeight = rows.size() > 1 ? room.y / needed.y : 1;
  const float smallestScale = std::min({1.f, room.x / needed.x, scaleForHeight});
  const float scale = std::clamp(std::min(inner.x / needed.x, inner.y / needed.y), smallestScale, LARGEST_SCALE);
  for (HorizontalLayout* row : rows) row->object->SetLocalScale(scale);
  column->spacing = rowGap + (scale - 1) * rows[0]->object->Size().y;
}
