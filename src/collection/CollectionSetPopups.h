// CollectionSetPopups.h: an album opened, one of its cards from near, the feast when it is full, and the pack maker.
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

// Base of those that show cards in rows: as high as these need, if they fit on the screen; else they scroll.
class CollectionCardsPopup : public BaseUIMenu, public IListSource {
  FIELDS(CollectionCardsPopup)
  Ref<ListView> scroller;
  Ref<CollectionRowCardView> rowCardViewPf;  // a template
  std::vector<CollectionCardData> Cards;

  int RowCount(ListView*) override;
  float RowSize(ListView*, int) override;
  ListRow* MakeRow(ListView* list, int index) override;

 protected:
  void ShowCards(std::vector<CollectionCardData> cards);
  virtual void OnCardClicked(CollectionCardView* card) = 0;
  virtual void OnRowMade(CollectionRowCardView*) {}
};

// An album with its cards.
class CollectionSetInfoPopup : public CollectionCardsPopup {
  FIELDS(CollectionSetInfoPopup)
  static constexpr const char* identifier = "Popup/CollectionSetInfoPopup";
  Ref<Label> setDisplayNameText, progressText;
  Ref<Image> imgProgress, setImage;
  Ref<Image> page, imgCircleOut, imgCircleIn, imgGlow;  // these take the album's colours, as the ribbon does
  Ref<TitleBannerItem> titleBannerItem;
  Ref<Object> completeGroup, rewardGroup, rewards;

  static void Show(int setId) { BaseMenu::Show(identifier, {setId}); }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 private:
  void OnCardClicked(CollectionCardView* card) override;
  GlobalRewards::Items rewardItems;
};

class CollectionCardInfoPopup : public BaseUIMenu {
  FIELDS(CollectionCardInfoPopup)
  static constexpr const char* identifier = "Popup/CollectionCardInfoPopup";
  Ref<CollectionCardView> cardView;

  static void Show(int cardId) { BaseMenu::Show(identifier, {cardId}); }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // also a tap anywhere
};

// What a full album has brought; the player has it already.
class CollectionSetRewardPopup : public BaseUIMenu {
  FIELDS(CollectionSetRewardPopup)
  static constexpr const char* identifier = "Popup/CollectionSetRewardPopup";
  Ref<Label> setDisplayNameText, continueText;
  std::vector<Ref<CollectionCardView>> cardViews;
  Ref<Object> rewards;
  float delayInteractable = 3;  // seconds in which taps don't close it

  static void Show(int setId) { BaseMenu::Show(identifier, {setId}); }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 private:
  Routine CRAllowTap();
  GlobalRewards::Items rewardItems;
};

// How cards work, in a few words.
class CollectionTutorialInAreaCollection : public BaseUIMenu {
  FIELDS(CollectionTutorialInAreaCollection)
  static constexpr const char* identifier = "Popup/CollectionTutorialInAreaCollection";
  void HandleSafeChoice() override;
};

// The same at length: pages to turn by button or finger.
class CollectionGuidePopup : public BaseUIMenu {
  FIELDS(CollectionGuidePopup)
  static constexpr const char* identifier = "Popup/CollectionGuidePopup";
  Ref<Object> nextButton, previousButton;
  std::vector<Ref<Object>> groups, steps;  // pages, and their marks below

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

// Six doubles make a pack, with the team's help. The rarest stand first.
class CollectionPackMakerPopup : public CollectionCardsPopup {
  FIELDS(CollectionPackMakerPopup)
  static constexpr const char* identifier = "Popup/CollectionPackMakerPopup";
  static constexpr size_t MAKER_CARD_REQUIRE = 6;
  Ref<Label> cardQuantityText, packNameText;
  Ref<Image> packImage, fillImage;
  Ref<Object> notEnoughCardGroup, noCards, askOffButton;
  std::vector<int> SelectedCards;
  ECollectionPack CurrentPack = ECollectionPack::SHOOTER;

  static void Open();  // for who lacks a card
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
