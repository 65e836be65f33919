// RewardPanel.cpp: shares rewards out among the rows of a panel, and makes the rows wide enough for them.
#include "menus/rewards/RewardPanel.h"

#include <span>

#include "config/GlobalConstants.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/ui/Layout.h"
#include "menus/rewards/RewardItemBase.h"
#include "menus/widgets/GlobalInfo.h"

// ---- The panel

static bool IsDecoration(const Object* child) {
  return child->name == GlobalConstants::ImgNode || child->name == GlobalConstants::ImgNodeBg;
}
static bool IsRow(const Object* child) {
  return child->name == GlobalConstants::GroupReward1 || child->name == GlobalConstants::GroupReward2;
}

// The rows of a panel, or the panel itself if it has none.
static std::vector<Object*> RowsOf(Object* panel) {
  std::vector<Object*> rows;
  for (Object* child : panel->Children())
    if (IsRow(child) && !child->Ending()) rows.push_back(child);
  // This keeps the result from being empty, so the caller may use its first element.
  if (rows.empty()) rows.push_back(panel);
  return rows;
}

// Rows are spared here because they are filled again; Empty clears what is in them.
static void DestroyAllButRows(Object* panel) {
  for (Object* child : panel->Children())
    if (!IsDecoration(child) && !IsRow(child)) Destroy(child);
}
static void Empty(Object* row) {
  for (Object* child : row->Children())
    if (!IsDecoration(child)) Destroy(child);
}

// ---- A row

static RewardItemBase* TemplateFor(const PrimitiveRewardInfo& info, const RewardPanel::PanelOptions& options) {
  // Cards have one template everywhere, so the panel's own list is not asked.
  if (IsCardType(info.Type)) return GlobalInfo::I->cardReward;
  const RewardTemplates::Items& own = options.rewardItemTemplates;
  RewardItemBase* found = nullptr;
  // The two lists are laid out differently: with `isSetSpecialCoin` index 0 is for coins alone,
  // otherwise for any thing that isn't timed.
  if (!own.empty() && options.isSetSpecialCoin) found = RewardTemplates::GetItemReward(own, info.Type, info.AddType);
  else if (!own.empty()) found = RewardTemplates::GetItemReward(own, info.Type, info.AddType, -1, false);
  // The panel's own list may be empty or have no template for this reward; then the usual ones are
  // asked.
  return found ? found : RewardTemplates::GetItemReward(info.Type, info.AddType);
}

// How much wider a row becomes with this item.
static float WidthOf(const RewardItemBase* item, const PrimitiveRewardInfo& info, bool isFirst) {
  // A LayoutElement decides first, then the size of a LineLayout, whose spacing counts only from
  // the second item on. The constants are for items with neither. A thing, a plus sign and a timed
  // reward of that sort need 130 + 36 + 190 = 356.
  constexpr float WIDTH_OF_THING = 130, WIDTH_OF_TIME = 190;
  if (auto* element = item->Get<LayoutElement>()) return element->minWidth;
  if (auto* group = item->Get<LineLayout>()) return item->object->Size().x + (isFirst ? 0 : group->spacing);
  return IsAddItem(info.AddType) ? WIDTH_OF_THING : WIDTH_OF_TIME;
}

// Makes the items of one row, and returns how wide they are together.
static float FillRow(Object* row, std::span<const PrimitiveRewardInfo> infos, bool hasPlusSigns,
                     const RewardPanel::PanelOptions& options, RewardTemplates::Items& made) {
  constexpr float WIDTH_OF_PLUS = 36;
  float width = 0;
  for (size_t i = 0; i < infos.size(); i++) {
    const bool isFirst = i == 0;
    if (hasPlusSigns && !isFirst) {
      Instantiate(GlobalInfo::I->imgPlus, row);
      width += WIDTH_OF_PLUS;
    }
    RewardItemBase* item = Instantiate(TemplateFor(infos[i], options), row);
    // Items are added in the order of the rewards, so callers can match both lists by index.
    made.push_back(item);
    // SetUI has not run yet, so Type is still the one set in the template. Packs keep the scale of
    // their template.
    if (options.setScaleVal && !IsCollectionPackType(item->Type)) item->object->Child(0)->SetLocalScale(*options.setScaleVal);
    width += WidthOf(item, infos[i], isFirst);
  }
  return width;
}

void RewardPanel::UpdateRewardItemChest(const std::vector<PrimitiveRewardInfo>& listInfo, RewardTemplates::Items& lstRewardItem,
                                        Object* parent, const PanelOptions& options) {
  // The rows are collected before anything is destroyed; all later steps work on this list.
  const std::vector<Object*> rows = RowsOf(parent);
  if (options.isCheckLstChilds) DestroyAllButRows(parent);
  for (Object* row : rows) Empty(row);
  // The old items may stand outside the rows, so they are destroyed through the list as well. Some
  // entries may be gone already.
  for (const Ref<RewardItemBase>& item : lstRewardItem)
    if (item) Destroy(item->object);
  lstRewardItem.clear();

  std::span<const PrimitiveRewardInfo> remaining = listInfo;
  // A negative limit counts as 0; cast directly, it would become a huge number. Five rewards with
  // a limit of 3 fill two rows with 3 and 2. Rewards left over after the last row get no item.
  const size_t itemsPerRow = options.maxLenghtLine ? size_t(std::max(*options.maxLenghtLine, 0)) : listInfo.size();
  float widest = 0;
  for (Object* row : rows) {
    const auto infos = remaining.first(std::min(itemsPerRow, remaining.size()));
    remaining = remaining.subspan(infos.size());
    const bool hasPlusSigns = options.isUseImgPlus && row == rows.front();
    const float neededWidth = FillRow(row, infos, hasPlusSigns, options, lstRewardItem);
    // A row without rewards is hidden. If the panel is its own row, an empty list hides the whole
    // panel.
    row->SetActive(!infos.empty());
    widest = std::max(widest, options.keepsWidth ? row->Size().x : neededWidth);
  }
  // All rows get the width of the widest, which is known only after the last one is filled.
  for (Object* row : rows) row->SetWidth(widest);
  for (Object* child : parent->Children())
    if (child->name == GlobalConstants::ImgNodeBg) child->SetWidth(std::max(widest + options.offsetXSize, options.minXSize));
}
