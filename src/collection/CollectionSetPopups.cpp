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

static const CollectionSetData& SetOf(const MenuParams& initParams) {
  return CollectionSetCardConfig::I->setDict.At(initParams.Get(0, 1));
}

static void ShowRewards(const CollectionSetData& set, GlobalRewards::Items& items, Object* rewards) {
  GlobalRewards::UpdateRewardItemChest(set.rewards, items, rewards, {});
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(set.rewards[i]);
}

// ---- Cards in rows

void CollectionCardsPopup::ShowCards(std::vector<CollectionCardData> cards) {
  constexpr float MOST = 1640;
  Cards = std::move(cards);
  float others = object->Size().y - scroller->object->Size().y,
        list = float(std::max(1, RowCount(scroller))) * RowSize(scroller, 0);
  object->SetHeight(std::min(MOST, others + list + scroller->paddingBefore + scroller->paddingAfter));
  scroller->SetSource(this);
}

int CollectionCardsPopup::RowCount(ListView*) {
  size_t inRow = rowCardViewPf->cardViews.size();
  return int((Cards.size() + inRow - 1) / inRow);
}
float CollectionCardsPopup::RowSize(ListView*, int) { return rowCardViewPf->object->Size().y; }

ListRow* CollectionCardsPopup::MakeRow(ListView* list, int index) {
  auto* row = list->Take<CollectionRowCardView>(rowCardViewPf);
  size_t first = size_t(index) * row->cardViews.size(), end = std::min(Cards.size(), first + row->cardViews.size());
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
    if (picture && opening == timesOpened) setImage->SetSprite(picture);
  }));
  ShowCards(set.Cards);
  int held = manager->GetSetProgress(set.id), all = int(set.Cards.size());
  progressText->SetText(std::to_string(held) + "/" + std::to_string(all));
  imgProgress->SetFill(float(held) / float(all));
  completeGroup->SetActive(manager->IsSetCompleted(set.id));
  rewardGroup->SetActive(!manager->IsSetCompleted(set.id));
  ShowRewards(set, rewardItems, rewards);
}
void CollectionSetInfoPopup::OnCardClicked(CollectionCardView* card) { CollectionCardInfoPopup::Show(card->Data.id); }
void CollectionSetInfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void CollectionCardInfoPopup::Init(const MenuParams& initParams) {
  cardView->Show(CollectionSetCardConfig::I->cardDict.At(initParams.Get(0, 101)));
}
void CollectionCardInfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void CollectionSetRewardPopup::Init(const MenuParams& initParams) {
  const CollectionSetData& set = SetOf(initParams);
  setDisplayNameText->SetTerm(set.Term());
  // The rarest of the album.
  for (size_t i = 0; i < cardViews.size(); i++) {
    size_t place = set.Cards.size() + i;
    cardViews[i]->SetActive(place >= cardViews.size());
    if (place >= cardViews.size()) cardViews[i]->Show(set.Cards[place - cardViews.size()], false);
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
  if (continueText->object->ActiveSelf()) BaseMenu::Hide(identifier);
}

// ---- How it works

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

void CollectionGuidePopup::Turn(int by) {
  constexpr float ASIDE = 140, SECONDS = 0.25f;
  int last = int(groups.size()) - 1, before = std::exchange(currentStep, std::clamp(currentStep + by, 0, last));
  float way = float(currentStep - before) * ASIDE;
  for (int i = 0; i <= last; i++) {
    SelfFade::Turn(groups[size_t(i)], i == currentStep);
    SelfFade::Turn(steps[size_t(i)], i == currentStep);
  }
  Tweens::MoveAnchoredX(groups[size_t(before)], -way, SECONDS);
  groups[size_t(currentStep)]->SetAnchoredPosition({way, 0});
  Tweens::MoveAnchoredX(groups[size_t(currentStep)], 0, SECONDS);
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
  std::vector<CollectionCardData> doubles = CollectionManager::I->GetDuplicateCards();
  std::ranges::stable_sort(doubles, std::greater(), &CollectionCardData::star);
  notEnoughCardGroup->SetActive(doubles.size() < MAKER_CARD_REQUIRE);
  noCards->SetActive(doubles.empty());
  ShowCards(std::move(doubles));
  UpdateUI();
}

void CollectionPackMakerPopup::OnRowMade(CollectionRowCardView* row) {
  row->ShowSelectedCards(SelectedCards);
  for (Button* card : row->object->GetAllInChildren<Button>(true)) card->isSwitch = true;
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

void CollectionPackMakerPopup::OnInfo() { InfoPopup::Show(Terms::Get("PackMakerInfo_Name")); }

// The cards are the team's as soon as the server has the request.
void CollectionPackMakerPopup::OnAskButtonClicked() {
  if (SelectedCards.size() < MAKER_CARD_REQUIRE || IsClosing()) return;
  if (!TeamManager::IsInTeam()) BaseMenu::Hide(identifier);  // removed meanwhile
  if (ChatManager::I->Status() != CHAT_STATUS::Joined)  // the chat comes back by itself, and he keeps what he has chosen
    return TextFlyPopup::Show({.term = TeamManager::IsInTeam() ? "MessageConnectProblem_Name" : "PackMakerNoTeam_Name"});
  auto wait = std::make_shared<ServerWait>(ServerWait::MayLeave);  // until the answer
  auto answer = Do(this, [wait](const ChatMsg::Response& reply) { OnAnswer(reply, !wait->IsLeft()); });
  auto fail = Do(this, [wait](int, const std::string&) {
    if (!wait->IsLeft()) MessageMenu::Show(eMessageText::ErrorAPI);
  });
  int pack = int(eRewardType::Shooter) + int(CurrentPack) - int(ECollectionPack::SHOOTER);
  ChatManager::I->RequestHelpCollectionPack(pack, SelectedCards, answer, fail);
}

void CollectionPackMakerPopup::OnAnswer(const ChatMsg::Response& reply, bool isAwaited) {
  bool isTooEarly = reply.statusCode == ChatRoom::ERR_LIMITED;
  if (isTooEarly) ChatManager::I->SyncRemainAskPackWithServer(reply.remainTime);
  if (isTooEarly || (reply.IsSuccess() && !reply.info.msgs.empty())) BaseMenu::Hide(identifier);
  if (!reply.IsSuccess() || reply.info.msgs.empty()) {
    if (isAwaited) MessageMenu::Show(eMessageText::ErrorAPI);
    return;
  }
  ChatManager::I->BookRequest(reply.info.msgs[0]);
  ChatManager::I->SetLastAskPackTime(ChatManager::GetCurrentTimestamp());
}
void CollectionPackMakerPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
