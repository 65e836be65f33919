// CollectionSetPopups.cpp: fills the popups with what the player has.
#include "collection/CollectionSetPopups.h"

#include "cards/CollectionManager.h"
#include "collection/CollectionCardView.h"
#include "engine/data/Resources.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/SelfFade.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/SwipeHandler.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"
#include "menus/widgets/TitleBannerItem.h"

// Fills the collection's popups and closes them by their own identifiers. The open album and the
// reward popup find their album through SetOf and draw its prizes through ShowRewards, while the
// single card popup looks up a card. A tap on a card in the open album leads to the single card
// popup. The guide keeps the open page in currentStep, and its buttons, its swipes and Init all go
// through Turn to show it.
FIELDS_OF(CollectionSetInfoPopup, setDisplayNameText, progressText, imgProgress, setImage, page, imgCircleOut, imgCircleIn, imgGlow,
          titleBannerItem, completeGroup, rewardGroup, rewards)
METHODS_OF(CollectionSetInfoPopup, HandleSafeChoice)
FIELDS_OF(CollectionCardInfoPopup, cardView)
METHODS_OF(CollectionCardInfoPopup, HandleSafeChoice)
FIELDS_OF(CollectionSetRewardPopup, setDisplayNameText, continueText, cardViews, rewards, delayInteractable)
METHODS_OF(CollectionSetRewardPopup, HandleSafeChoice)
FIELDS_OF(CollectionTutorialInAreaCollection)
METHODS_OF(CollectionTutorialInAreaCollection, HandleSafeChoice)
FIELDS_OF(CollectionGuidePopup, nextButton, previousButton, groups, steps)
METHODS_OF(CollectionGuidePopup, HandleSafeChoice, Next, Previous)

// The album whose id is the popup's first parameter.
static const CollectionSetData& SetOf(const MenuParams& initParams) {
  // An album id of 1 stands in when the popup is opened without a parameter.
  return CollectionSetCardConfig::I->setDict.At(initParams.Get(0, 1));
}

// The chest call comes first because it fills `items`, which the loop then walks. Item i is paired
// with reward i, so both lists must have the same order, and `items` must not be longer than
// set.rewards.
static void ShowRewards(const CollectionSetData& set, GlobalRewards::Items& items, Object* rewards) {
  GlobalRewards::UpdateRewardItemChest(set.rewards, items, rewards, {});
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(set.rewards[i]);
}

// ---- An album

void CollectionSetInfoPopup::Init(const MenuParams& initParams) {
  const CollectionSetData& set = SetOf(initParams);
  CollectionManager* manager = CollectionManager::I;
  setDisplayNameText->SetTerm(set.Term());
  const CollectionColorData& colors = CollectionColorConfig::I->collectionColorDict.At(set.colorType);
  titleBannerItem->SetMaterialTitle(colors.mateialTileBanner);
  page->SetColor(CollectionColorData::GetColor(colors.imgBoardTop));
  imgCircleOut->SetColor(CollectionColorData::GetColor(colors.imgCircleOut));
  imgCircleIn->SetColor(CollectionColorData::GetColor(colors.imgCircleIn));
  imgGlow->SetColor(CollectionColorData::GetColor(colors.imgGlow));
  // The placeholder covers the time until the picture arrives, and stays if none comes. It also
  // replaces the icon of an album shown earlier.
  setImage->SetSprite(Resources::Load<Sprite>("Cards/Unknown"));
  // iconCard is a position in cardIds, not a card id.
  CollectionCache::I->GetSpriteById(set.cardIds[size_t(set.iconCard)],
                                    Do(this, [this, opening = timesOpened](const Res<Sprite>& picture) {
    const bool isSameAlbum = opening == timesOpened;  // The picture may come when the popup shows another album.
    if (picture && isSameAlbum) setImage->SetSprite(picture);
  }));
  ShowCards(set.Cards);
  // The album's size is the divisor below, so an album needs at least one card. With 3 of 9 cards
  // the text is "3/9" and the bar is filled to a third.
  const int held = manager->GetSetProgress(set.id), all = int(set.Cards.size());
  progressText->SetText(std::to_string(held) + "/" + std::to_string(all));
  imgProgress->SetFill(float(held) / float(all));
  // Exactly one of the two groups is visible, since both depend on the same question.
  completeGroup->SetActive(manager->IsSetCompleted(set.id));
  rewardGroup->SetActive(!manager->IsSetCompleted(set.id));
  ShowRewards(set, rewardItems, rewards);
}
void CollectionSetInfoPopup::OnCardClicked(CollectionCardView* card) { CollectionCardInfoPopup::Show(card->Data.id); }
void CollectionSetInfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

// ---- A single card

void CollectionCardInfoPopup::Init(const MenuParams& initParams) {
  cardView->Show(CollectionSetCardConfig::I->cardDict.At(initParams.Get(0, 101)));
}
void CollectionCardInfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

// ---- The reward of a full album

void CollectionSetRewardPopup::Init(const MenuParams& initParams) {
  const CollectionSetData& set = SetOf(initParams);
  setDisplayNameText->SetTerm(set.Term());
  // The rarest cards stand at the end of an album. The last ones are shown, as many as there are views.
  const size_t shownCount = std::min(cardViews.size(), set.Cards.size());
  // Views left over are hidden at the front. With 3 views and 9 cards, none is unused and
  // firstCard is 6, so cards 6 to 8 appear. With 3 views and 2 cards, view 0 is hidden, and views
  // 1 and 2 show cards 0 and 1.
  const size_t unusedViews = cardViews.size() - shownCount;
  const size_t firstCard = set.Cards.size() - shownCount;
  for (size_t i = 0; i < cardViews.size(); i++) {
    const bool isUsed = i >= unusedViews;
    cardViews[i]->SetActive(isUsed);
    constexpr bool SHOW_STACK = false;
    if (isUsed) cardViews[i]->Show(set.Cards[firstCard + i - unusedViews], SHOW_STACK);
  }
  ShowRewards(set, rewardItems, rewards);
  SoundController::I->PlaySound(eSoundInfoType::reward_get);
  // This text is also the flag that HandleSafeChoice reads, so it has to be hidden on each opening
  // before the wait begins. Otherwise a popup that is shown again could be closed at once.
  continueText->SetActive(false);
  StartRoutine(CRAllowTap());
}
Routine CollectionSetRewardPopup::CRAllowTap() {
  co_await Seconds(delayInteractable);
  continueText->SetActive(true);
}
void CollectionSetRewardPopup::HandleSafeChoice() {
  // Taps during the delay are dropped, not kept for later.
  const bool mayClose = continueText->object->ActiveSelf();
  if (mayClose) BaseMenu::Hide(identifier);
}

// ---- The explanations

void CollectionTutorialInAreaCollection::HandleSafeChoice() { BaseMenu::Hide(identifier); }

// The page is reset first, because the popup may have been left on a later one. Turn(0) then moves
// nothing, but sets which page, dot and buttons are shown.
void CollectionGuidePopup::Init(const MenuParams&) {
  currentStep = 0;
  Turn(0);
  for (const auto* parts : {&groups, &steps})
    for (const Ref<Object>& part : *parts) SelfFade::Settle(part);
}
void CollectionGuidePopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
void CollectionGuidePopup::OnEnable() { Listen(SwipeHandler::OnSwipe, &CollectionGuidePopup::OnSwipe); }
void CollectionGuidePopup::OnSwipe(bool isRight) {
  // Swipes are heard even when another popup lies on top, so only the current popup of the layer
  // reacts. A swipe to the right goes back a page.
  if (BaseMenu::GetCurrentMenuByLayer(eUILayer::Popup) == this) Turn(isRight ? -1 : 1);
}

// Turns `by` pages forward or back. The old page moves aside and fades out, while the new one comes from the other side.
void CollectionGuidePopup::Turn(int by) {
  constexpr float DISTANCE = 140, MOVE_SECONDS = 0.25f;
  const int last = int(groups.size()) - 1;
  const int before = currentStep;
  // The clamp stops at both ends instead of going round, and needs at least one page to have a
  // valid range.
  currentStep = std::clamp(before + by, 0, last);
  // The way is taken from the pages really turned, not from `by`. From page 1 to page 2 it is 140:
  // the old page slides to -140 and the new one comes from 140 to 0. Backwards the signs swap. At
  // an end it is 0, so the page stays in place.
  const float way = float(currentStep - before) * DISTANCE;
  // The dots are reached with the index of the pages, so `steps` needs at least as many entries as
  // `groups`.
  for (int i = 0; i <= last; i++) {
    SelfFade::Turn(groups[size_t(i)], i == currentStep);
    SelfFade::Turn(steps[size_t(i)], i == currentStep);
  }
  Tweens::MoveAnchoredX(groups[size_t(before)], -way, MOVE_SECONDS);
  // The new page must be put at its starting point before its tween begins, or it would slide from
  // wherever it was left.
  groups[size_t(currentStep)]->SetAnchoredPosition({way, 0});
  Tweens::MoveAnchoredX(groups[size_t(currentStep)], 0, MOVE_SECONDS);
  nextButton->SetActive(currentStep < last);
  previousButton->SetActive(currentStep > 0);
}
