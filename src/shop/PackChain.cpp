#include "shop/PackChain.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Canvas.h"
#include "gameplay/balls/CoreGameSound.h"

FIELDS_OF(PackChain, cards, arrows, group)

static constexpr float LEAVE = 0.25f, MOVE = 0.2f;

void PackChain::Awake() {
  for (const Ref<PackCard>& card : cards) places.push_back(card->object->AnchoredPosition());
}

void PackChain::SetOffers(std::vector<PackOffer> shown, int first) {
  offers = std::move(shown);
  current = first;
  for (size_t i = 0; i < cards.size(); i++) Fill(int(i));
  ShowArrows();
}

// The last of two stands in the middle.
Vec2 PackChain::PlaceOf(size_t card) const {
  bool isAlone = places.size() == 2 && size_t(current) + 1 >= offers.size();
  return isAlone ? (places[0] + places[1]) / 2 : places[card];
}

void PackChain::ShowArrows() {
  for (size_t i = 0; i < arrows.size(); i++) arrows[i]->SetActive(size_t(current) + i + 1 < offers.size());
}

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
  co_await Tweens::Scale(cards[0]->object, 0, LEAVE).SetEase(eEase::InBack).SetDelay(LEAVE);
  std::ranges::rotate(cards, cards.begin() + 1);
  bool isOver = size_t(current) >= offers.size();
  if (!isOver) {
    CoreGameSoundExt::PlaySound("Target_woosh");
    cards[0]->SetState(ePackState::OnSale);
  }
  for (size_t i = 0; i + 1 < cards.size(); i++) Tweens::MoveAnchored(cards[i]->object, PlaceOf(i), MOVE).SetEase(eEase::OutCubic);
  Fill(int(cards.size()) - 1);
  ShowArrows();
  cards.back()->object->SetLocalScale(0);
  Tweens::Scale(cards.back()->object, 1, MOVE).SetEase(eEase::OutBack);
  group->interactable = true;
  if (isOver) onEnd();
}

// Left in the middle: the next opening shows it anew.
void PackChain::OnDisable() {
  StopAllRoutines();
  group->interactable = true;
}
