// CollectionCardView.h: a card of the collection, wherever one is shown. One that the player lacks lies in the dark.
#pragma once
#include "collection/managers/CollectionConfigs.h"
#include "engine/ui/ListView.h"
#include "framework/ui/BaseUIComp.h"

class Image;
class Label;

class CollectionCardView : public BaseUIComp {
  FIELDS(CollectionCardView)
  Ref<Image> iconImage, frameImage, glow;  // the last one shines behind it
  Ref<Label> displayNameText, stackCountText;
  std::vector<Ref<Object>> stars;
  Ref<Object> tagNew, stackCount, blackOverlay, checkButton, face, back;
  Action<CollectionCardView*> backgroundButtonAction;
  CollectionCardData Data;

  void Show(const CollectionCardData& card, bool showStack = true, const Action<CollectionCardView*>& onTap = {});
  void ShowPrize(int cardId);  // he can have it: bright, with the number that his album will show then
  void ShowWon(int cardId);    // he has just got it: without
  void UpdateSprite();  // its picture may have come
  bool IsNeedUpdateTexture() const { return ActiveInTree() && !hasPicture; }
  void SetFaceUp(bool up);
  void Shine();  // as strongly as it is rare
  Color RarityColor() const;
  void OnClickCard() { backgroundButtonAction(this); }

 private:
  void Fill(const CollectionCardData& card);  // bright, and without any mark
  void ShowStack(int more);
  void FetchPicture();
  void ShowPicture(const Res<Sprite>& picture);
  bool hasPicture = false;
};

// Some of them side by side.
class CollectionRowCardView : public ListRow {
  FIELDS(CollectionRowCardView)
  std::vector<Ref<CollectionCardView>> cardViews;
  void UpdateUI(const std::vector<CollectionCardData>& cards, const Action<CollectionCardView*>& onTap);
  void ShowSelectedCards(const std::vector<int>& selected);
};
