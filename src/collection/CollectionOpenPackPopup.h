// CollectionOpenPackPopup.h: opens packs of cards, one after another. They wait in CollectionManager until then. A tap tears the pack
// open: its cards are the player's at once, then they fly out and turn one by one. Who taps on sees them all at once.
#pragma once
#include "collection/CollectionConfigs.h"
#include "framework/ui/BaseUIMenu.h"

class CanvasGroup;
class CollectionCardView;
class Image;
class Label;

class CollectionOpenPackPopup : public BaseUIMenu {
  FIELDS(CollectionOpenPackPopup)
  static constexpr const char* identifier = "Popup/CollectionOpenPackPopup";
  Ref<Object> pack, rays;
  Ref<CanvasGroup> packGroup;
  Ref<Image> imgBody, imgLid;
  Ref<Label> desText, continueText;
  Ref<Object> getCardButton, waiting;  // some pictures aren't here yet
  std::vector<Ref<CollectionCardView>> cardViews;
  float delayAmongCards = 0.12f, swingAngle = 10, swingDuration = 0.5f;

  // Gives one pack, and opens it in its turn. `callback` follows when it has closed.
  static void Show(ECollectionPack packType, Action<> callback = {}, bool isTutorial = false);
  // Opens those that were given. `onEnd` comes once, also when there are none.
  static void ShowWaiting(Action<> onEnd = {});
  // The same for shows of rewards that have their turn already.
  static Routine CROpenWaiting();

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnTap(); }
  void OnTap();  // tears, hurries or goes on
  void OnButtonGetCardClick();

 private:
  enum class eStep { Closed, Revealing, Shown, Leaving };
  static Routine CRShowWaiting(Action<> onEnd);
  void OnOpenPackButtonClicked();
  Routine ShowCards();
  void FinishReveal();
  std::vector<int> SetsWithoutPictures() const;
  void PicturesCame(bool all);
  void TapToContinueButtonClicked();
  void TurnOver(size_t card);
  Vec3 PlaceOf(size_t card) const;

  ECollectionPack packType = ECollectionPack::None;
  std::vector<CollectionCardData> cardData;
  eStep step = eStep::Closed;
  double openedAt = 0;
  RoutineHandle reveal;
};
