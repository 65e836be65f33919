// PackChain.h: packs that the player can only buy (or take) one after another. The first card shows the pack whose turn it
// is; the other cards show the next packs, locked. When a pack has been bought its card disappears, all others move up by
// one place, and the next pack appears at the end.
//
//   chain->onEnd = Do(this, [this] { Close(); });
//   chain->SetOffers(offers, saveData.curPackId);      // In Init. The chain sets the state of each offer.
//
// The event's record says whose turn it is; the chain only shows it.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "shop/PackCard.h"

class CanvasGroup;

class PackChain : public BaseUIComp {
  FIELDS(PackChain)
  std::vector<Ref<PackCard>> cards;  // In the order of their places: each stands at its place in the layout.
  std::vector<Ref<Object>> arrows;   // From each place to the next one.
  Ref<CanvasGroup> group;            // Takes no taps while the cards move.

  // Shows the packs from `current` on. It may be the number of packs: then all have been bought.
  void SetOffers(std::vector<PackOffer> offers, int current);
  Action<> onEnd;  // The last pack has been bought.

  void Awake() override;
  void OnDisable() override;

 private:
  void Fill(int place);
  void ShowArrows();
  void OnPaid();
  Routine CRMoveUp();
  Vec2 PlaceOf(size_t card) const;

  std::vector<PackOffer> offers;
  std::vector<Vec2> places;  // Where the cards stand in the layout.
  int current = 0;           // The pack on the first card, as an index of `offers`.
};
