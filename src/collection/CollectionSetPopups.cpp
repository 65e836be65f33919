#include "collection/CollectionSetPopups.h"

#include "collection/CollectionCardView.h"
#include "collection/CollectionManager.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/widgets/RewardItemBase.h"

FIELDS_OF(CollectionSetInfoPopup, cardViews, setDisplayNameText, progressText, imgProgress, completeGroup, rewardGroup, rewards)
METHODS_OF(CollectionSetInfoPopup, HandleSafeChoice)
FIELDS_OF(CollectionCardInfoPopup, cardView)
METHODS_OF(CollectionCardInfoPopup, HandleSafeChoice)
FIELDS_OF(CollectionSetRewardPopup, setDisplayNameText, cardViews, rewards)
METHODS_OF(CollectionSetRewardPopup, HandleSafeChoice)
FIELDS_OF(CollectionPackMakerPopup, cardViews, cardQuantityText, packNameText, packImage, fillImage, notEnoughCardGroup, askOffButton)
METHODS_OF(CollectionPackMakerPopup, HandleSafeChoice, OnAskButtonClicked)

static const CollectionSetData& SetOf(const MenuParams& initParams) { return CollectionSetCardConfig::I->setDict.At(initParams.Get(0, 1)); }

static void ShowRewards(const CollectionSetData& set, GlobalInfo::Items& items, Object* rewards) {
  GlobalInfo::UpdateRewardItemChest(set.rewards, items, rewards, {});
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(set.rewards[i]);
}

// ---- An album

void CollectionSetInfoPopup::Init(const MenuParams& initParams) {
  const CollectionSetData& set = SetOf(initParams);
  CollectionManager* manager = CollectionManager::I;
  setDisplayNameText->SetTerm(set.Term());
  Action<CollectionCardView*> look = Do(this, [](CollectionCardView* card) { BaseMenu::Show(CollectionCardInfoPopup::identifier, {card->Data.id}); });
  for (size_t i = 0; i < cardViews.size(); i++) cardViews[i]->Show(set.Cards[i], true, look);
  int held = manager->GetSetProgress(set.id), all = int(set.Cards.size());
  progressText->SetText(std::to_string(held) + "/" + std::to_string(all));
  imgProgress->SetFill(float(held) / float(all));
  completeGroup->SetActive(manager->IsSetCompleted(set.id));
  rewardGroup->SetActive(!manager->IsSetCompleted(set.id));
  ShowRewards(set, rewardItems, rewards);
}
void CollectionSetInfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void CollectionCardInfoPopup::Init(const MenuParams& initParams) {
  cardView->Show(CollectionSetCardConfig::I->cardDict.At(initParams.Get(0, 101)));
}
void CollectionCardInfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void CollectionSetRewardPopup::Init(const MenuParams& initParams) {
  const CollectionSetData& set = SetOf(initParams);
  setDisplayNameText->SetTerm(set.Term());
  // The rarest of the album.
  for (size_t i = 0; i < cardViews.size(); i++) cardViews[i]->Show(set.Cards[set.Cards.size() - cardViews.size() + i], false);
  ShowRewards(set, rewardItems, rewards);
  SoundController::I->PlaySound(eSoundInfoType::reward_get);
}
void CollectionSetRewardPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

// ---- The pack maker

void CollectionPackMakerPopup::Init(const MenuParams&) {
  SelectedCards.clear();
  std::vector<CollectionCardData> cards = CollectionManager::I->GetDuplicateCards();
  std::ranges::stable_sort(cards, std::greater(), &CollectionCardData::star);
  notEnoughCardGroup->SetActive(cards.size() < MAKER_CARD_REQUIRE);
  Action<CollectionCardView*> choose = Do(this, [this](CollectionCardView* card) { OnCardClicked(card); });
  for (size_t i = 0; i < cardViews.size(); i++) {
    cardViews[i]->object->Parent()->SetActive(i < cards.size());
    if (i < cards.size()) cardViews[i]->Show(cards[i], true, choose);
  }
  UpdateUI();
}

void CollectionPackMakerPopup::OnCardClicked(CollectionCardView* card) {
  bool wasSelected = std::erase(SelectedCards, card->Data.id) > 0;
  if (!wasSelected && SelectedCards.size() >= MAKER_CARD_REQUIRE) return;
  if (!wasSelected) SelectedCards.push_back(card->Data.id);
  card->checkButton->SetActive(!wasSelected);
  UpdateUI();
}

void CollectionPackMakerPopup::UpdateUI() {
  int stars = 0;
  for (int id : SelectedCards) stars += CollectionSetCardConfig::I->cardDict.At(id).star;
  CurrentPack = CollectionPackConfig::I->GetPackByStar(stars);
  cardQuantityText->SetText(std::to_string(SelectedCards.size()) + "/" + std::to_string(MAKER_CARD_REQUIRE));
  fillImage->SetFill(float(SelectedCards.size()) / float(MAKER_CARD_REQUIRE));
  askOffButton->SetActive(SelectedCards.size() < MAKER_CARD_REQUIRE);
  packNameText->SetTerm("Collection_" + NameOf(CurrentPack) + "_Name");
  packImage->SetSprite(CollectionPackConfig::I->packDict.At(CurrentPack).imageOpen);
}

void CollectionPackMakerPopup::OnAskButtonClicked() {
  if (SelectedCards.size() >= MAKER_CARD_REQUIRE) TextFlyPopup::Show({"PackMakerLater_Name", true});
}
void CollectionPackMakerPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
