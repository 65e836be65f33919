// RewardPanel.h: fills a panel with the widgets of rewards (RewardItemBase).
//
//   GlobalRewards::UpdateRewardItemChest(chest.rewards, items, panel, {.minXSize = 230});
//   for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(chest.rewards[i]);
//
// The panel may have rows, which are children called "GroupReward1" and "GroupReward2". Else it is the only row. A child called
// "ImgNodeBg" is its background, which becomes as wide as the rows.
#pragma once
#include "menus/rewards/RewardTemplates.h"

struct PrimitiveRewardInfo;

class RewardPanel {
 public:
  struct PanelOptions {
    bool isCheckLstChilds = false;               // Destroys everything else that stands in the panel.
    bool isUseImgPlus = false;                   // Puts signs between the items of the first row.
    std::optional<float> setScaleVal;            // of the items' content; else it is as in their template
    std::optional<int> maxLenghtLine;            // else all of them are in the first row
    bool keepsWidth = false;                     // The rows stay as wide as they are. Else they become as wide as their items.
    float offsetXSize = 0;                       // How much wider than the rows the background is,
    float minXSize = 0;                          // and how wide it is at least.
    RewardTemplates::Items rewardItemTemplates;  // of this panel alone; if there are none, the usual ones are taken
    bool isSetSpecialCoin = false;               // The first of `rewardItemTemplates` is for coins alone.
  };
  // Destroys the old items of the panel and makes new ones, one for each reward. They don't show anything yet.
  static void UpdateRewardItemChest(const std::vector<PrimitiveRewardInfo>& listInfo, RewardTemplates::Items& lstRewardItem,
                                    Object* parent, const PanelOptions& options);
};
