// PackChain.h: packs that the player takes one after another. The first card holds the one whose turn it is, the others what comes
// next, locked. A pack that is taken leaves its place, all others move up by one, and the next one comes in at the end.
//
//   chain->onEnd = Do(this, [this] { Close(); });
//   chain->SetOffers(offers, saveData.curPackId);      // in Init; states are the chain's
//
// Whose turn it is, the manager's record says; the chain only shows it.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "shop/PackCard.h"

class CanvasGroup;

class PackChain : public BaseUIComp {
  FIELDS(PackChain)
  std::vector<Ref<PackCard>> cards;  // each stands at its place
  std::vector<Ref<Object>> arrows;   // from each place to the next one
  Ref<CanvasGroup> group;            // off for the moment in which they move

  void SetOffers(std::vector<PackOffer> offers, int current);
  Action<> onEnd;                    // the last one was taken

  void Awake() override;
  void OnDisable() override;

 private:
  void Fill(int place);              // with the pack that belongs there, or nothing
  void ShowArrows();
  void OnPaid();
  Routine CRMoveUp();
  Vec2 PlaceOf(size_t card) const;

  std::vector<PackOffer> offers;
  std::vector<Vec2> places;
  int current = 0;
};
