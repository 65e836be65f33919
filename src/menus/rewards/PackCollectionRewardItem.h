// PackCollectionRewardItem.h: a pack of cards, with a star for each step of its rank. As long as the player has no collection,
// it tells which level opens it.
#pragma once
#include "menus/rewards/RewardItemBase.h"

class PackCollectionRewardItem : public RewardItemBase {
  FIELDS(PackCollectionRewardItem)
  Ref<Image> imgBody, imgLid, imgStar;
  Ref<Object> starGroup, normalGroup, mysteryGroup, opensLater;
  Ref<Label> opensLaterText;
  std::vector<Ref<Object>> starObjects;

 protected:
  void ShowReward(bool updateImg) override;

 private:
  void ShowPack();
};
