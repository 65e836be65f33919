// CollectionSetPopups.cpp: fills the popups of the card collection, and sends the pack maker's request to the team.
#include "collection/CollectionSetPopups.h"

#include "collection/CollectionCardView.h"
#include "collection/managers/CollectionManager.h"
#include "engine/animation/Tween.h"
#include "engine/data/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/SelfFade.h"
#include "framework/ui/SwipeHandler.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/InfoPopup.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/RewardItemBase.h"
#include "menus/widgets/TitleBannerItem.h"
#include "online/accounts/ServerWait.h"
#include "online/api/TeamManager.h"
#include "online/records/ServerRecords.h"
#include "social/chat/service/ChatManager.h"

FIELDS_OF(CollectionCardsPopup, scroller, rowCardViewPf)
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
FIELDS_OF(CollectionPackMakerPopup, cardQuantityText, packNameText, packImage, fillImage, notEnoughCardGroup, noCards, askOffButton)
METHODS_OF(CollectionPackMakerPopup, HandleSafeChoice, OnAskButtonClicked, OnInfo)

// The album whose id is the popup's first parameter.
static const CollectionSetData& SetOf(const MenuParams& initParams) {
  return CollectionSetCardConfig::I->setDict.At(initParams.Get(0, 1));
}

static void ShowRewards(const CollectionSetData& set, GlobalRewards::Items& items, Object* rewards) {
  GlobalRewards::UpdateRewardItemChest(set.rewards, items, rewards, {});
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(set.rewards[i]);
}

// ---- Cards in rows

void CollectionCardsPopup::ShowCards(std::vector<CollectionCardData> cards) {
  constexpr float LARGEST_HEIGHT = 1640;
  Cards = std::move(cards);
  const float heightOfOthers = object->Size().y - scroller->object->Size().y;
  const float heightOfRows = float(std::max(1, RowCount(scroller))) * RowSize(scroller, 0);
  object->SetHeight(std::min(LARGEST_HEIGHT, heightOfOthers + heightOfRows + scroller->paddingBefore + scroller->paddingAfter));
  scroller->SetSource(this);
}

int CollectionCardsPopup::RowCount(ListView*) {
  const size_t inRow = rowCardViewPf->cardViews.size();
  return int((Cards.size() + inRow - 1) / inRow);
}
float CollectionCardsPopup::RowSize(ListView*, int) { return rowCardViewPf->object->Size().y; }

ListRow* CollectionCardsPopup::MakeRow(ListView* list, int index) {
  auto* row = list->Take<CollectionRowCardView>(rowCardViewPf);
  const size_t inRow = row->cardViews.size();
  const size_t first = size_t(index) * inRow;
  const size_t end = std::min(Cards.size(), first + inRow);
  row->UpdateUI({Cards.begin() + ptrdiff_t(first), Cards.begin() + ptrdiff_t(end)},
                Do(this, [this](CollectionCardView* card) { OnCardClicked(card); }));
  OnRowMade(row);
  return row;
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
  setImage->SetSprite(Resources::Load<Sprite>("Cards/Unknown"));
  CollectionCache::I->GetSpriteById(set.cardIds[size_t(set.iconCard)],
                                    Do(this, [this, opening = timesOpened](const Res<Sprite>& picture) {
    const bool isSameAlbum = opening == timesOpened;  // The picture may come when the popup shows another album.
    if (picture && isSameAlbum) setImage->SetSprite(picture);
  }));
  ShowCards(set.Cards);
  const int held = manager->GetSetProgress(set.id), all = int(set.Cards.size());
  progressText->SetText(std::to_string(held) + "/" + std::to_string(all));
  imgProgress->SetFill(float(held) / float(all));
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
  continueText->SetActive(false);
  StartRoutine(CRAllowTap());
}
Routine CollectionSetRewardPopup::CRAllowTap() {
  co_await Seconds(delayInteractable);
  continueText->SetActive(true);
}
void CollectionSetRewardPopup::HandleSafeChoice() {
  const bool mayClose = continueText->object->ActiveSelf();
  if (mayClose) BaseMenu::Hide(identifier);
}

// ---- The explanations

void CollectionTutorialInAreaCollection::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void CollectionGuidePopup::Init(const MenuParams&) {
  currentStep = 0;
  Turn(0);
  for (const auto* parts : {&groups, &steps})
    for (const Ref<Object>& part : *parts) SelfFade::Settle(part);
}
void CollectionGuidePopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
void CollectionGuidePopup::OnEnable() { Listen(SwipeHandler::OnSwipe, &CollectionGuidePopup::OnSwipe); }
void CollectionGuidePopup::OnSwipe(bool isRight) {
  if (BaseMenu::GetCurrentMenuByLayer(eUILayer::Popup) == this) Turn(isRight ? -1 : 1);
}

// Turns `by` pages forward or back. The old page moves aside and fades out, while the new one comes from the other side.
void CollectionGuidePopup::Turn(int by) {
  constexpr float DISTANCE = 140, MOVE_SECONDS = 0.25f;
  const int last = int(groups.size()) - 1;
  const int before = currentStep;
  currentStep = std::clamp(before + by, 0, last);
  const float way = float(currentStep - before) * DISTANCE;
  for (int i = 0; i <= last; i++) {
    SelfFade::Turn(groups[size_t(i)], i == currentStep);
    SelfFade::Turn(steps[size_t(i)], i == currentStep);
  }
  Tweens::MoveAnchoredX(groups[size_t(before)], -way, MOVE_SECONDS);
  groups[size_t(currentStep)]->SetAnchoredPosition({way, 0});
  Tweens::MoveAnchoredX(groups[size_t(currentStep)], 0, MOVE_SECONDS);
  nextButton->SetActive(currentStep < last);
  previousButton->SetActive(currentStep > 0);
}

// ---- The pack maker

void CollectionPackMakerPopup::Open() {
  if (CollectionManager::I->GetEmptyCardsInUnlockedSets().empty()) TextFlyPopup::Show({.term = "PackMakerNoneLacks_Name"});
  else BaseMenu::Show(identifier);
}

void CollectionPackMakerPopup::Init(const MenuParams&) {
  SelectedCards.clear();
  std::vector<CollectionCardData> duplicates = CollectionManager::I->GetDuplicateCards();
  std::ranges::stable_sort(duplicates, std::greater(), &CollectionCardData::star);
  notEnoughCardGroup->SetActive(duplicates.size() < MAKER_CARD_REQUIRE);
  noCards->SetActive(duplicates.empty());
  ShowCards(std::move(duplicates));
  UpdateUI();
}

void CollectionPackMakerPopup::OnRowMade(CollectionRowCardView* row) {
  row->ShowSelectedCards(SelectedCards);
  for (Button* card : row->object->GetAllInChildren<Button>(true)) card->isSwitch = true;
}

// Selects the card, or gives it free again.
void CollectionPackMakerPopup::OnCardClicked(CollectionCardView* card) {
  const bool wasSelected = std::erase(SelectedCards, card->Data.id) > 0;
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

void CollectionPackMakerPopup::OnInfo() { InfoPopup::Show(Terms::Get("PackMakerInfo_Name")); }

// Sends the request to the team. The player gives the cards away as soon as the server has it.
void CollectionPackMakerPopup::OnAskButtonClicked() {
  if (SelectedCards.size() < MAKER_CARD_REQUIRE || IsClosing()) return;
  const bool hasLostTeam = !TeamManager::IsInTeam();  // It has removed the player while the popup was open.
  if (hasLostTeam) {
    BaseMenu::Hide(identifier);
    return TextFlyPopup::Show({.term = "PackMakerNoTeam_Name"});
  }
  // The chat connects again by itself. Meanwhile the popup stays open, with the selected cards.
  const bool isChatReady = ChatManager::I->Status() == CHAT_STATUS::Joined;
  if (!isChatReady) return TextFlyPopup::Show({.term = "MessageConnectProblem_Name"});
  auto wait = std::make_shared<ServerWait>(ServerWait::MayLeave);  // Shows that the game waits, until all copies are gone.
  auto answer = Do(this, [wait](const ChatMsg::Response& reply) { OnAnswer(reply, !wait->IsLeft()); });
  auto fail = Do(this, [wait](int, const std::string&) { wait->TellError(); });
  // The server has numbers of its own for packs, in the same order.
  const int pack = int(eRewardType::Shooter) + int(CurrentPack) - int(ECollectionPack::SHOOTER);
  ChatManager::I->RequestHelpCollectionPack(pack, SelectedCards, answer, fail);
}

// `isAwaited` is false if the player has gone on without waiting for the answer.
void CollectionPackMakerPopup::OnAnswer(const ChatMsg::Response& reply, bool isAwaited) {
  const bool isTooEarly = reply.statusCode == ChatRoom::ERR_LIMITED;  // The player may only ask once in a while.
  const bool isRequestSent = reply.IsSuccess() && !reply.info.msgs.empty();
  if (isTooEarly) ChatManager::I->SyncRemainAskPackWithServer(reply.remainTime);
  if (isTooEarly || isRequestSent) BaseMenu::Hide(identifier);
  if (!isRequestSent) {
    if (isAwaited) MessageMenu::Show(eMessageText::ErrorAPI);
    return;
  }
  ChatManager::I->BookRequest(reply.info.msgs[0]);
  ChatManager::I->SetLastAskPackTime(ChatManager::GetCurrentTimestamp());
}
void CollectionPackMakerPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
