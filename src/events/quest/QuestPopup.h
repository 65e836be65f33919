// QuestPopup.h: tells what the present quest needs and gives, or shows all three quests side by side. The first parameter is
// a bool: true for all of them. The second one is an Action<> that is called when the popup has closed.
#pragma once
#include "engine/pictures/Sprite.h"
#include "shop/OfferPopup.h"

class ChestItem;
class Image;
class Label;
class RewardItemBase;
class TitleBannerItem;

// QuestItem: one of the three.
class QuestItem : public BaseUIComp {
  FIELDS(QuestItem)
  Ref<Image> ImgBoard, ImgTargetIcon, ImgProgress;
  Res<Sprite> SpriteCurrentBoard, SpriteNormalBoard;
  Ref<ChestItem> Chest;
  Ref<Object> ClaimedPanel, LockedPanel, ProgressPanel;  // One of these is shown.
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
  Ref<RewardItemBase> Reward1, Reward2;  // Of the present quest.
  std::vector<Ref<QuestItem>> QuestItems;

  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  void OnPlay();

  // Gives the reward of the present quest, opens its chest, and then tells what the next quest needs. Returns the menu that
  // this opens first. None if there is nothing to show.
  static BaseUIMenu* ShowReward();
  // For the home: it tells of new quests, or opens the chest of a quest that is done.
  static int PriorityAtHome();
  static Routine CRShowAtHome();

 private:
  void UpdateUI() override;
  bool isForAllQuests = false;
};
