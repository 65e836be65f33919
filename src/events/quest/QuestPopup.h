// QuestPopup.h: what the current quest wants and gives, or all three beside each other. The first parameter says whether it is all,
// the second one is called when it has closed.
#pragma once
#include "engine/render/Sprite.h"
#include "shop/OfferPopup.h"

class ChestItem;
class Image;
class Label;
class RewardItemBase;
class TitleBannerItem;

// One of the three.
class QuestItem : public BaseUIComp {
  FIELDS(QuestItem)
  Ref<Image> ImgBoard, ImgTargetIcon, ImgProgress;
  Res<Sprite> SpriteCurrentBoard, SpriteNormalBoard;
  Ref<ChestItem> Chest;
  Ref<Object> ClaimedPanel, LockedPanel, ProgressPanel;  // one of these is seen
  Ref<Label> TextTargetCount;
  Ref<RewardItemBase> Reward1, Reward2;

  void UpdateUI(int index);
};

class QuestPopup : public OfferPopup {
  FIELDS(QuestPopup)
  static constexpr const char* identifier = "Popup/QuestPopup";
  Ref<TitleBannerItem> ribbon;
  Ref<Image> ImgTarget;
  Ref<Label> TextQuantity, text;
  Ref<Object> GroupCurrentQuest, GroupAllQuest;
  Ref<RewardItemBase> Reward1, Reward2;  // of the current one
  std::vector<Ref<QuestItem>> QuestItems;

  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  void OnPlay();

  // Gives what the current quest has earned, opens its chest, and then tells what the next one wants.
  static void ShowReward();
  // For the home: a new event, or a quest that is done.
  static int PriorityAtHome();
  static Routine CRShowAtHome();
};
