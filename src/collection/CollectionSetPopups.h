// CollectionSetPopups.h: the popups of the card collection: an open album, a single card, the reward of a full album, two
// explanations, and the pack maker.
#pragma once
#include "collection/managers/CollectionConfigs.h"
#include "engine/ui/ListView.h"
#include "framework/ui/BaseMenu.h"
#include "menus/widgets/GlobalRewards.h"
#include "online/records/ChatMsg.h"

class CollectionCardView;
class CollectionRowCardView;
class Image;
class Label;
class TitleBannerItem;

// The base of popups with rows of cards. The popup is as high as the rows need. If that is too much for the screen, the
// rows scroll.
class CollectionCardsPopup : public BaseUIMenu, public IListSource {
  FIELDS(CollectionCardsPopup)
  Ref<ListView> scroller;
  Ref<CollectionRowCardView> rowCardViewPf;  // The template of a row.
  std::vector<CollectionCardData> Cards;

  int RowCount(ListView*) override;
  float RowSize(ListView*, int) override;
  ListRow* MakeRow(ListView* list, int index) override;

 protected:
  void ShowCards(std::vector<CollectionCardData> cards);
  virtual void OnCardClicked(CollectionCardView* card) = 0;
  virtual void OnRowMade(CollectionRowCardView*) {}
};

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

// The pack maker: the player offers six duplicate cards to their team, and gets a pack for them. It lists all duplicate
// cards, the rarest first.
class CollectionPackMakerPopup : public CollectionCardsPopup {
  FIELDS(CollectionPackMakerPopup)
  static constexpr const char* identifier = "Popup/CollectionPackMakerPopup";
  static constexpr size_t MAKER_CARD_REQUIRE = 6;
  Ref<Label> cardQuantityText, packNameText;
  Ref<Image> packImage, fillImage;
  Ref<Object> notEnoughCardGroup, noCards, askOffButton;
  std::vector<int> SelectedCards;
  ECollectionPack CurrentPack = ECollectionPack::SHOOTER;

  // Opens the popup, or tells the player that they need no pack because they have all cards.
  static void Open();
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnAskButtonClicked();
  void OnInfo();

 private:
  void OnCardClicked(CollectionCardView* card) override;
  void OnRowMade(CollectionRowCardView* row) override;
  static void OnAnswer(const ChatMsg::Response& reply, bool isAwaited);
  void UpdateUI();
};
