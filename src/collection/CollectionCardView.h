// CollectionCardView.h: shows a card of the collection, wherever there is one: in albums, in packs, among rewards. A card
// that the player doesn't have is dark.
#pragma once
#include "cards/CollectionConfigs.h"
#include "engine/lists/ListView.h"
#include "framework/ui/BaseUIComp.h"

class Image;
class Label;

class CollectionCardView : public BaseUIComp {
  FIELDS(CollectionCardView)
  Ref<Image> iconImage, frameImage, glow;  // The glow lies behind the card.
  Ref<Label> displayNameText, stackCountText;
  std::vector<Ref<Object>> stars;
  Ref<Object> tagNew, stackCount, blackOverlay, checkButton, face, back;
  Action<CollectionCardView*> backgroundButtonAction;  // The player taps the card.
  CollectionCardData Data;

  // Shows the card as the player has it. A new card is marked as new, only this once. `showStack`: a number shows how many
  // more of it the player has.
  void Show(const CollectionCardData& card, bool showStack = true, const Action<CollectionCardView*>& onTap = {});
  // Shows a card that the player can win or buy. It is bright, with the number that the album would show afterwards.
  void ShowPrize(int cardId);
  // Shows a card that the player has just got. It is bright, without a number.
  void ShowWon(int cardId);
  // Looks for the card's picture again, which may have been downloaded.
  void UpdateSprite();
  bool IsNeedUpdateTexture() const { return ActiveInTree() && !hasPicture; }
  void SetFaceUp(bool up);
  void TurnOver(float scale = 1);  // Turns the card face up, with a sound. `scale` is the size that it has.
  // Lets the card glow. The rarer it is, the stronger is the light.
  void Shine();
  Color RarityColor() const;
  void OnClickCard() { backgroundButtonAction(this); }

 private:
  void Fill(const CollectionCardData& card);
  void ShowStack(int more);
  void FetchPicture();
  void ShowPicture(const Res<Sprite>& picture);
  bool hasPicture = false;
};

// CollectionRowCardView: a row of cards in a list.
class CollectionRowCardView : public ListRow {
  FIELDS(CollectionRowCardView)
  std::vector<Ref<CollectionCardView>> cardViews;
  void UpdateUI(const std::vector<CollectionCardData>& cards, const Action<CollectionCardView*>& onTap);
  void ShowSelectedCards(const std::vector<int>& selected);
};
