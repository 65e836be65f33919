// PackChain.cpp: moves the cards up by one place when a pack has been bought.
#include "shop/PackChain.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "level/effects/CoreGameSound.h"

FIELDS_OF(PackChain, cards, arrows, group)

static constexpr float LEAVE_SECONDS = 0.25f, MOVE_SECONDS = 0.2f;

void PackChain::Awake() {
  for (const Ref<PackCard>& card : cards) places.push_back(card->object->AnchoredPosition());
}

void PackChain::SetOffers(std::vector<PackOffer> shown, int first) {
  offers = std::move(shown);
  current = first;
  for (size_t i = 0; i < cards.size(); i++) Fill(int(i));
  ShowArrows();
}

// Where the card stands now. In a chain of two cards, the last pack stands alone in the middle.
Vec2 PackChain::PlaceOf(size_t card) const {
  const bool isLastPack = size_t(current) + 1 >= offers.size();
  const bool isAlone = places.size() == 2 && isLastPack;
  return isAlone ? (places[0] + places[1]) / 2 : places[card];
}

void PackChain::ShowArrows() {
  for (size_t i = 0; i < arrows.size(); i++) arrows[i]->SetActive(size_t(current) + i + 1 < offers.size());
}

// Shows the pack that belongs to this place, or hides the card if there is none.
void PackChain::Fill(int place) {
  PackCard& card = *cards[size_t(place)];
  size_t pack = size_t(current + place);
  card.SetActive(pack < offers.size());
  if (pack >= offers.size()) return;
  card.object->SetAnchoredPosition(PlaceOf(size_t(place)));
  card.object->SetLocalScale(1);
  offers[pack].state = place == 0 ? ePackState::OnSale : ePackState::Locked;
  card.onPaid = Do(this, [this] { OnPaid(); });
  card.SetOffer(offers[pack]);
}

void PackChain::OnPaid() {
  current++;
  StartRoutine(CRMoveUp());
}

Routine PackChain::CRMoveUp() {
  group->interactable = false;
  co_await Tweens::Scale(cards[0]->object, 0, LEAVE_SECONDS).SetEase(eEase::InBack).SetDelay(LEAVE_SECONDS);

  // The card that has disappeared comes back at the end, with the next pack.
  std::ranges::rotate(cards, cards.begin() + 1);
  const bool isOver = size_t(current) >= offers.size();
  if (!isOver) {
    CoreGameSoundExt::PlaySound("Target_woosh");
    cards[0]->SetState(ePackState::OnSale);
  }
  const size_t last = cards.size() - 1;
  for (size_t i = 0; i < last; i++) Tweens::MoveAnchored(cards[i]->object, PlaceOf(i), MOVE_SECONDS).SetEase(eEase::OutCubic);
  Fill(int(last));
  ShowArrows();
  cards[last]->object->SetLocalScale(0);
  Tweens::Scale(cards[last]->object, 1, MOVE_SECONDS).SetEase(eEase::OutBack);
  group->interactable = true;
  if (isOver) onEnd();
}

// The popup may close while the cards move. The next SetOffers puts each card at its place again.
void PackChain::OnDisable() {
  StopAllRoutines();
  group->interactable = true;
}
