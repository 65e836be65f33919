// CollectionSetPopups.h: what the player can look at in the card collection: an open album, a single card, the reward of a full
// album, and two explanations.
#pragma once
#include "collection/CollectionCardsPopup.h"
#include "framework/menus/BaseMenu.h"
#include "menus/rewards/GlobalRewards.h"

class Image;
class Label;
class TitleBannerItem;

// An open album with its cards.
class CollectionSetInfoPopup : public CollectionCardsPopup {
  FIELDS(CollectionSetInfoPopup)
  static constexpr const char* identifier = "Popup/CollectionSetInfoPopup";
  Ref<Label> setDisplayNameText, progressText;
  Ref<Image> imgProgress, setImage;
  Ref<Image> page, imgCircleOut, imgCircleIn, imgGlow;  // Each album has its own colors for these.
  Ref<TitleBannerItem> titleBannerItem;
  Ref<Object> completeGroup, rewardGroup, rewards;

  static void Show(int setId) { BaseMenu::Show(identifier, {setId}); }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 private:
  void OnCardClicked(CollectionCardView* card) override;
  GlobalRewards::Items rewardItems;
};

// A single card in large. A tap anywhere closes it.
class CollectionCardInfoPopup : public BaseUIMenu {
  FIELDS(CollectionCardInfoPopup)
  static constexpr const char* identifier = "Popup/CollectionCardInfoPopup";
  Ref<CollectionCardView> cardView;

  static void Show(int cardId) { BaseMenu::Show(identifier, {cardId}); }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
};

// The reward of a full album. The player has it already when this popup shows it.
class CollectionSetRewardPopup : public BaseUIMenu {
  FIELDS(CollectionSetRewardPopup)
  static constexpr const char* identifier = "Popup/CollectionSetRewardPopup";
  Ref<Label> setDisplayNameText, continueText;
  std::vector<Ref<CollectionCardView>> cardViews;
  Ref<Object> rewards;
  float delayInteractable = 3;  // The popup can't be closed for so many seconds.

  static void Show(int setId) { BaseMenu::Show(identifier, {setId}); }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 private:
  Routine CRAllowTap();
  GlobalRewards::Items rewardItems;
};

// Explains the cards in a few words.
class CollectionTutorialInAreaCollection : public BaseUIMenu {
  FIELDS(CollectionTutorialInAreaCollection)
  static constexpr const char* identifier = "Popup/CollectionTutorialInAreaCollection";
  void HandleSafeChoice() override;
};

// Explains them in detail, on several pages. The player turns these with buttons or by swiping.
class CollectionGuidePopup : public BaseUIMenu {
  FIELDS(CollectionGuidePopup)
  static constexpr const char* identifier = "Popup/CollectionGuidePopup";
  Ref<Object> nextButton, previousButton;
  std::vector<Ref<Object>> groups, steps;  // The pages, and the dots below that show which page is open.

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void Next() { Turn(1); }
  void Previous() { Turn(-1); }
  void OnEnable() override;

 private:
  void Turn(int by);
  void OnSwipe(bool isRight);
  int currentStep = 0;
};
