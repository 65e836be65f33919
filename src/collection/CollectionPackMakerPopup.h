// CollectionPackMakerPopup.h: the pack maker. The player offers six duplicate cards to their team, and gets a pack for them.
// It lists all duplicate cards, the rarest first.
#pragma once
#include "collection/CollectionCardsPopup.h"
#include "services/messages/ChatMsg.h"

class Image;
class Label;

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
  // Leads to the chat of the player's team, where the popup opens. If the player can't use it now, they are told why.
  static void OpenInTeam();
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnAskButtonClicked();
  void OnInfo();

 private:
  void OnCardClicked(CollectionCardView* card) override;
  void OnRowMade(CollectionRowCardView* row) override;
  static bool TellIfNoneLacks();
  static void OnAnswer(const ChatMsg::Response& reply, bool isAwaited);
  void UpdateUI();
};
