// CollectionCardView.cpp: fills the view of a card, and gets its picture.
#include "collection/CollectionCardView.h"

#include "cards/CollectionManager.h"
#include "engine/data/Resources.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"

FIELDS_OF(CollectionCardView, iconImage, frameImage, glow, displayNameText, stackCountText, stars, tagNew, stackCount, blackOverlay,
          checkButton, face, back)
METHODS_OF(CollectionCardView, OnClickCard)
FIELDS_OF(CollectionRowCardView, cardViews)

void CollectionCardView::Show(const CollectionCardData& card, bool showStack, const Action<CollectionCardView*>& onTap) {
  CollectionManager* manager = CollectionManager::I;
  const int quantity = manager->GetCardQuantity(card.id);
  const bool hasCard = quantity > 0;
  // Fill also clears the tap action, the dark overlay and the mark for new cards, so it must run
  // before the lines below set them.
  Fill(card);
  backgroundButtonAction = onTap;
  blackOverlay->SetActive(!hasCard);
  tagNew->SetActive(hasCard && manager->IsNotifyNewCard(card.id));
  // The notice is removed only after the line above has read it. The other way round, the mark
  // would be lost before it is shown.
  if (hasCard) manager->RemoveNotifyNewCard(card.id);
  // The first copy isn't counted: three copies give "+2", one gives 0. A missing card gives -1,
  // and ShowStack hides the number for both.
  ShowStack(showStack ? quantity - 1 : 0);
}

void CollectionCardView::ShowStack(int more) {
  stackCount->SetActive(more > 0);
  stackCountText->SetText("+" + std::to_string(more));
}

// Shows the card bright and face up, without any mark.
void CollectionCardView::Fill(const CollectionCardData& card) {
  // Data comes first, because UpdateSprite at the end looks for the picture by its id.
  Data = card;
  backgroundButtonAction = {};
  const CollectionSetData& set = CollectionSetCardConfig::I->setDict.At(card.setId);
  displayNameText->SetTerm(card.Term());
  // The star count belongs to the second path only: three stars load "Cards/Frame3", while a VIP
  // set has one frame for all its cards.
  frameImage->SetSprite(Resources::Load<Sprite>(set.isVip ? "Cards/FrameVip" : "Cards/Frame" + std::to_string(card.star)));
  for (size_t i = 0; i < stars.size(); i++) stars[i]->SetActive(int(i) < card.star);
  blackOverlay->SetActive(false);
  tagNew->SetActive(false);
  // A fade that Shine began for an earlier card may still run, and would go on changing the glow.
  Tweens::Kill(glow.Get());
  glow->SetActive(false);
  checkButton->SetActive(false);
  SetFaceUp(true);
  SetActive(true);
  // The real picture may come later. Until then a reused view shows the unknown card, not the
  // picture of the card before.
  ShowPicture(nullptr);
  UpdateSprite();
}

void CollectionCardView::ShowPrize(int cardId) {
  Fill(CollectionSetCardConfig::I->cardDict.At(cardId));
  // The full quantity is right here, since winning adds one: a player with two copies sees "+2",
  // as Show gives for three.
  ShowStack(CollectionManager::I->GetCardQuantity(cardId));
  FetchPicture();
}

void CollectionCardView::ShowWon(int cardId) {
  Show(CollectionSetCardConfig::I->cardDict.At(cardId), false);
  blackOverlay->SetActive(false);
  FetchPicture();
}

// Downloads the picture if it isn't on the device.
void CollectionCardView::FetchPicture() {
  if (CollectionCache::HasIcon(Data)) return;
  // The callback ignores what it is given and asks again through UpdateSprite, which checks that
  // the picture belongs to the card now shown.
  CollectionCache::I->GetSpriteById(Data.id, Do(this, [this] { UpdateSprite(); }), &Data);
}

void CollectionCardView::UpdateSprite() {
  CollectionCache::I->GetSpriteById(Data.id, Do(this, [this, id = Data.id](const Res<Sprite>& picture) {
    const bool isSameCard = Data.id == id;  // The picture may come later, when this view shows another card.
    if (isSameCard) ShowPicture(picture);
  }));
}

void CollectionCardView::ShowPicture(const Res<Sprite>& picture) {
  hasPicture = picture != nullptr;
  iconImage->SetSprite(picture ? picture : Resources::Load<Sprite>("Cards/Unknown"));
}

Color CollectionCardView::RarityColor() const {
  static constexpr const char* BY_STARS[] = {"#FFF0D0", "#9CF060", "#74D0FF", "#DC96FF", "#FFCB2E"};
  Color color;
  // Three stars take index 2, "#74D0FF". The clamp keeps a star count below 1 or above 5 inside
  // the table.
  FromText(BY_STARS[std::clamp(Data.star, 1, 5) - 1], color);
  return color;
}

void CollectionCardView::Shine() {
  glow->SetColor(RarityColor());
  glow->SetAlpha(0);
  glow->SetActive(true);
  // The light grows from nothing to 0.52 for one star and to 1.0 for five.
  Tweens::Fade(glow, 0.4f + 0.12f * float(Data.star), 0.25f);
}

void CollectionCardView::SetFaceUp(bool up) {
  face->SetActive(up);
  back->SetActive(!up);
}

// The card becomes narrow, shows its face, and becomes wide again.
void CollectionCardView::TurnOver(float scale) {
  static constexpr eSoundInfoType BY_STARS[] = {eSoundInfoType::play_star1, eSoundInfoType::play_star2, eSoundInfoType::play_star3,
                                                eSoundInfoType::reward_get};
  constexpr float HALF_TURN_SECONDS = 0.13f;
  Action<> showFace = Do(this, [this] {
    // The sides are swapped while the width is 0, so the change itself can't be seen.
    SetFaceUp(true);
    if (tagNew->ActiveSelf()) Shine();
    SoundController::I->PlaySound(BY_STARS[std::clamp(Data.star, 1, 4) - 1]);
  });
  // A second call stops a turn that is still running, which is found by the target set at the end
  // of the sequence.
  Tweens::Kill(object);
  Tweens::Sequence()
      .Append(Tweens::ScaleX(object, 0, HALF_TURN_SECONDS).SetEase(eEase::InQuad))
      .AppendCall(showFace)
      .Append(Tweens::ScaleX(object, scale, HALF_TURN_SECONDS).SetEase(eEase::OutBack))
      .SetTarget(object);
}

void CollectionRowCardView::UpdateUI(const std::vector<CollectionCardData>& cards, const Action<CollectionCardView*>& onTap) {
  for (size_t i = 0; i < cardViews.size(); i++) {
    cardViews[i]->SetActive(i < cards.size());
    if (i < cards.size()) cardViews[i]->Show(cards[i], true, onTap);
  }
}

void CollectionRowCardView::ShowSelectedCards(const std::vector<int>& selected) {
  // Fill hides the check marks, so this must be called again after UpdateUI.
  for (const Ref<CollectionCardView>& view : cardViews)
    view->checkButton->SetActive(std::ranges::count(selected, view->Data.id) > 0);
}
