// RewardPanel.h: fills a panel with the widgets of rewards (RewardItemBase).
//
//   GlobalRewards::UpdateRewardItemChest(chest.rewards, items, panel, {.minWidth = 230});
//   for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(chest.rewards[i]);
//
// The panel may have rows, which are children called "GroupReward1" and "GroupReward2". Else it is the only row. A child called
// "ImgNodeBg" is its background, which becomes as wide as the rows.
#pragma once
#include "menus/widgets/RewardTemplates.h"

struct PrimitiveRewardInfo;

class RewardPanel {
 public:
  struct PanelOptions {
    bool destroysOthers = false;      // Destroys everything else that stands in the panel.
    bool hasPlusSigns = false;        // Puts signs between the items of the first row.
    std::optional<float> itemScale;   // of the items' content; else it is as in their template
    std::optional<int> itemsPerRow;   // else all of them are in the first row
    bool keepsWidth = false;          // The rows stay as wide as they are. Else they become as wide as their items.
    float extraWidth = 0;             // How much wider than the rows the background is,
    float minWidth = 0;               // and how wide it is at least.
    RewardTemplates::Items templates; // of this panel alone; if there are none, the usual ones are taken
    bool isFirstForCoins = false;     // The first of `templates` is for coins alone.
  };
  // Destroys the old items of the panel and makes new ones, one for each reward. They don't show anything yet.
  static void UpdateRewardItemChest(const std::vector<PrimitiveRewardInfo>& listInfo, RewardTemplates::Items& lstRewardItem,
                                    Object* parent, const PanelOptions& options);
};
