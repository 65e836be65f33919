// CollectionOpenPackPopup.h: opens packs of cards, one after another. They wait in CollectionManager until then. A tap tears the pack
// open: its cards are the player's at once, then they fly out and turn one by one. New ones that are rare come last, each large and
// alone. Every part of this can be skipped by a tap.
#pragma once
#include "collection/managers/CollectionConfigs.h"
#include "framework/ui/BaseUIMenu.h"

class CanvasGroup;
class CollectionCardView;
class Image;
class Label;
class ParticleSystem;
struct PrimitiveRewardInfo;

class CollectionOpenPackPopup : public BaseUIMenu {
  FIELDS(CollectionOpenPackPopup)
  static constexpr const char* identifier = "Popup/CollectionOpenPackPopup";
  Ref<Object> pack;
  Ref<CanvasGroup> packGroup;
  Ref<Image> imgBody, imgLid, rays;
  Ref<Image> beam, seam;  // light out of the torn pack: up behind it, and along the tear
  Ref<ParticleSystem> scraps;
  Ref<CanvasGroup> stage;  // where a rare card is shown; among the cards, so that it hides the others
  Ref<Image> stageRays, stageGlow, flash;
  Ref<ParticleSystem> sparks;
  Ref<Label> desText, continueText;
  Ref<Object> getCardButton, waiting;  // some pictures aren't here yet
  Ref<CanvasGroup> starCounter;  // over the main menu's, which lies in the dark
  Ref<Object> starIcon;
  Ref<Label> starCount;
  std::vector<Ref<CollectionCardView>> cardViews;
  float delayInteractable = 1.5f;  // from the tap that opens until the one that goes on
  float waitShowCard = 0.5f, delayAmongCards = 0.12f, swingAngle = 10, swingDuration = 0.5f;

  // Gives one pack, and opens it in its turn. `callback` follows when it has closed.
  static void Show(ECollectionPack packType, Action<> callback = {}, bool isTutorial = false);
  // Opens those that were given. `onEnd` comes once, also when there are none.
  static void ShowWaiting(Action<> onEnd = {});
  // Those among these rewards, at the end of the show that has listed them. It has its turn already, and asks RewardTurns.
  static Routine CROpenListed(std::vector<PrimitiveRewardInfo> rewards);
  static void HandInStep();

  void Init(const MenuParams& initParams) override;
  void Update() override;
  void HandleSafeChoice() override { OnTap(); }
  void OnTap();  // tears, hurries or goes on
  void OnButtonGetCardClick();

 private:
  enum class eStep { Closed, Revealing, Shown, Leaving };
  static Routine CROpenWaiting();
  static Routine CRShowWaiting(Action<> onEnd);
  static int PriorityAtHome();
  static Routine CRShowAtHome();
  void OnOpenPackButtonClicked();
  Routine ShowCards();
  void Tear();
  void FlyOut(size_t card);
  Routine PresentRareCards();
  void SettleCards();
  void ClearStage();
  void FinishReveal();
  std::vector<int> SetsWithoutPictures() const;
  void PicturesCame(bool all);
  void TapToContinueButtonClicked();
  void ShowStarCounter();
  void TurnOver(size_t card, float scale = 1);
  Vec3 PlaceOf(size_t card) const;

  ECollectionPack packType = ECollectionPack::None;
  std::vector<CollectionCardData> cardData;
  std::vector<size_t> rareCards;  // those to be presented
  bool isNewPossible = true;  // else all open albums are full
  eStep step = eStep::Closed;
  double openedAt = 0, lastTap = 0;
  RoutineHandle reveal;
};
