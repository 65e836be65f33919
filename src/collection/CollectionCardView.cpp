#include "collection/CollectionCardView.h"

#include "collection/CollectionManager.h"
#include "engine/ui/Label.h"

FIELDS_OF(CollectionCardView, iconImage, frameImage, displayNameText, stackCountText, stars, tagNew, stackCount, blackOverlay, checkButton,
          face, back)
METHODS_OF(CollectionCardView, OnClickCard)

void CollectionCardView::Show(const CollectionCardData& card, bool showStack, const Action<CollectionCardView*>& onTap) {
  CollectionManager* manager = CollectionManager::I;
  Data = card;
  backgroundButtonAction = onTap;
  int quantity = manager->GetCardQuantity(card.id);
  const CollectionSetData& set = CollectionSetCardConfig::I->setDict.At(card.setId);
  displayNameText->SetTerm(card.Term());
  frameImage->SetSprite(Resources::Load<Sprite>(set.isVip ? "Cards/FrameVip" : "Cards/Frame" + std::to_string(card.star)));
  for (size_t i = 0; i < stars.size(); i++) stars[i]->SetActive(int(i) < card.star);
  blackOverlay->SetActive(quantity < 1);
  tagNew->SetActive(quantity > 0 && manager->IsNotifyNewCard(card.id));
  stackCount->SetActive(showStack && quantity > 1);
  stackCountText->SetText("+" + std::to_string(quantity - 1));
  checkButton->SetActive(false);
  SetFaceUp(true);
  SetActive(true);
  ShowPicture(nullptr);
  UpdateSprite();
}

void CollectionCardView::UpdateSprite() {
  CollectionCache::I->GetSpriteById(Data.id, Do(this, [this, id = Data.id](const Res<Sprite>& picture) {
    if (Data.id == id) ShowPicture(picture);  // it may show another card by now
  }));
}

void CollectionCardView::ShowPicture(const Res<Sprite>& picture) {
  iconImage->SetSprite(picture ? picture : Resources::Load<Sprite>("Cards/Unknown"));
}

void CollectionCardView::SetFaceUp(bool up) {
  face->SetActive(up);
  back->SetActive(!up);
}
