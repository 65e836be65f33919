// CollectionOpenPackPopup.h: opens a pack of cards. CardPacks.h decides when.
//
// The player taps the pack, and gets its cards at once. What follows only shows them: the pack is torn open, the cards fly
// out and turn over one by one. New cards that are rare come last, each large and alone on a stage. A tap skips a part of
// this.
#pragma once
#include "cards/CollectionConfigs.h"
#include "framework/menus/BaseUIMenu.h"

class CanvasGroup;
class CoinsOnTheWay;
class CollectionCardView;
class Image;
class Label;
class RareCardStage;
class TornPack;

class CollectionOpenPackPopup : public BaseUIMenu {
  FIELDS(CollectionOpenPackPopup)
  static constexpr const char* identifier = "Popup/CollectionOpenPackPopup";
  Ref<TornPack> tornPack;
  Ref<RareCardStage> rareCardStage;
  Ref<Label> desText, continueText;
  Ref<Object> getCardButton, waiting;  // For pictures of cards that must be downloaded: a button, and a sign while they come.
  Ref<CanvasGroup> starCounter;        // Covers the star counter of the main menu, which is dark now.
  Ref<Object> starIcon;
  Ref<Label> starCount;
  Ref<Object> coinsOfPack;  // Shown if the player can't get any new card: then the pack gives coins, too.
  Ref<Label> coinsOfPackText;
  std::vector<Ref<CollectionCardView>> cardViews;
  float delayInteractable = 1.5f;  // The popup can't be closed for so many seconds after the pack was opened.
  float waitShowCard = 0.5f, delayAmongCards = 0.12f;  // Seconds.
  float swingAngle = 10, swingDuration = 0.5f;         // A flying card swings so many degrees, for so many seconds.

  // Gives the player a pack, and opens all that wait. `callback` comes when the last one has closed.
  static void Show(ECollectionPack packType, Action<> callback = {});

  void Init(const MenuParams& initParams) override;
  void Update() override;
  void OnDisable() override;
  void HandleSafeChoice() override { OnTap(); }
  // Opens the pack, skips a part of the show, or closes the popup.
  void OnTap();
  void OnButtonGetCardClick();

 private:
  enum class eStep {
    Closed,     // The pack hasn't been opened.
    Revealing,  // The cards are being shown.
    Shown,      // All cards lie open.
    Leaving,    // The popup closes.
  };
  void OnOpenPackButtonClicked();
  Routine ShowCards();
  void PeepOut();
  void FlyOut(size_t card);
  Routine PresentRareCards();
  void SettleCards();
  void FinishReveal();
  std::vector<int> SetsWithoutPictures() const;
  void PicturesCame(bool hasAll);
  void TapToContinueButtonClicked();
  void ShowStarCounter();
  Vec3 PlaceOf(size_t card) const;

  bool IsRareCard(size_t card) const { return std::ranges::count(rareCards, card) > 0; }
  bool IsNewCard(size_t card) const;

  // Cards are numbered as they stand in `cardData`; `cardViews` shows them in the same order.
  ECollectionPack packType = ECollectionPack::None;
  std::vector<CollectionCardData> cardData;
  std::vector<size_t> rareCards;  // The cards that are still to be shown on the stage.
  std::shared_ptr<CoinsOnTheWay> coins;  // Those of the pack, until they fly to their counter. Null if it has none.
  eStep step = eStep::Closed;
  double openedAt = 0, lastTap = 0;  // As Clock::SinceStart().
  RoutineHandle reveal;
};
