#include "collection/CollectionOpenPackPopup.h"

#include "collection/CollectionCardView.h"
#include "collection/CollectionManager.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "menus/popups/RewardTurns.h"
#include "menus/popups/StarFlyPopup.h"

FIELDS_OF(CollectionOpenPackPopup, pack, rays, packGroup, imgBody, imgLid, desText, continueText, getCardButton, waiting, cardViews,
          delayAmongCards, swingAngle, swingDuration)
METHODS_OF(CollectionOpenPackPopup, OnTap, OnButtonGetCardClick)

void CollectionOpenPackPopup::Show(ECollectionPack packType, Action<> callback, bool) {
  CollectionManager::I->AddPack(packType);
  ShowWaiting(callback);
}

void CollectionOpenPackPopup::ShowWaiting(Action<> onEnd) { RewardTurns::I->Add(CRShowWaiting(onEnd)); }

Routine CollectionOpenPackPopup::CRShowWaiting(Action<> onEnd) {
  co_await CROpenWaiting();
  onEnd();
}

Routine CollectionOpenPackPopup::CROpenWaiting() {
  // Before the player has an album they wait.
  while (CollectionManager::I->IsUnlocked() && CollectionManager::I->NextPack() != ECollectionPack::None) {
    size_t before = CollectionManager::I->saveData.waitingPacks.size();
    MenuParams parameters = {CollectionManager::I->NextPack()};
    ShowOptions options;
    options.isShowBlackUI = false;  // it has one of its own
    co_await BaseMenu::ShowAndWait(identifier, parameters, options);
    if (CollectionManager::I->saveData.waitingPacks.size() >= before) co_return;  // closed unopened
  }
}

void CollectionOpenPackPopup::Init(const MenuParams& initParams) {
  packType = initParams.Get(0, ECollectionPack::SHOOTER);
  step = eStep::Closed;
  reveal.Stop();
  const CollectionPackData& data = CollectionPackConfig::I->packDict.At(packType);
  imgBody->SetSprite(data.imageTearBottom);
  imgLid->SetSprite(data.imageTearTop);
  desText->SetTerm("CollectionOpenPackPopupDes_Name");
  desText->SetValue("ValuePackName", Terms::Get("Collection_" + NameOf(packType) + "_Name"));
  desText->SetActive(true);
  continueText->SetActive(false);
  getCardButton->SetActive(false);
  waiting->SetActive(false);
  for (const Ref<CollectionCardView>& card : cardViews) {
    Tweens::Kill(card->object);
    card->SetActive(false);
  }
  Tweens::Kill(imgLid->object);
  Tweens::Kill(packGroup);
  Tweens::Kill(pack);
  packGroup->alpha = 1;
  imgLid->object->SetAnchoredPosition({});
  imgLid->object->SetLocalAngle(0);
  pack->SetLocalAngle(-3);
  pack->SetLocalScale(0.3f);
  Tweens::Scale(pack, 1, 0.4f).SetEase(eEase::OutBack);
  Tweens::Rotate(pack, 3, 0.9f).SetEase(eEase::InOutQuad).SetLoops(-1, eLoopType::Yoyo);
}

void CollectionOpenPackPopup::OnTap() {
  constexpr double DELAY_INTERACTABLE = 0.35;  // the second tap of a double tap is none
  if (step == eStep::Closed) OnOpenPackButtonClicked();
  else if (Clock::SinceStart() - openedAt < DELAY_INTERACTABLE) return;
  else if (step == eStep::Revealing) FinishReveal();
  else if (step == eStep::Shown) TapToContinueButtonClicked();
}

// ---- Open

void CollectionOpenPackPopup::OnOpenPackButtonClicked() {
  step = eStep::Revealing;
  openedAt = Clock::SinceStart();
  cardData = CollectionManager::I->OpenPack(packType);
  cardData.resize(std::min(cardData.size(), cardViews.size()));
  for (size_t i = 0; i < cardData.size(); i++) {
    cardViews[i]->Show(cardData[i], false);
    cardViews[i]->SetFaceUp(false);
    cardViews[i]->SetActive(false);
  }
  desText->SetActive(false);
  reveal = StartRoutine(ShowCards());
}

Routine CollectionOpenPackPopup::ShowCards() {
  SoundController::I->PlaySound(eSoundInfoType::open_pack);
  Tweens::Kill(pack);
  pack->SetLocalAngle(0);
  Tweens::Scale(pack, 1.12f, 0.12f).SetLoops(2, eLoopType::Yoyo);
  co_await Seconds(0.2);
  Tweens::MoveAnchored(imgLid->object, {260, 620}, 0.6f).SetEase(eEase::OutCubic);
  Tweens::Rotate(imgLid->object, -70, 0.6f);
  Tweens::Fade(packGroup, 0, 0.5f).SetDelay(0.25f);
  float swing = swingAngle;
  for (size_t i = 0; i < cardData.size(); i++) {
    Object* card = cardViews[i]->object;
    Vec3 to = PlaceOf(i);
    card->SetLocalPosition({});
    card->SetLocalScale(0.5f);
    card->SetLocalAngle(0);
    card->SetActive(true);
    if (to.x > 100) swing = std::abs(swing);
    else if (to.x < -100) swing = -swing;
    Tweens::PathLocal(card, {Vec3(to.x / 2, to.y / 2 + 90, 0), to}, 0.5f, 5).SetEase(eEase::OutCubic);
    Tweens::Scale(card, 1, 0.5f).SetEase(eEase::Linear);
    Tweens::Rotate(card, swing, swingDuration / 2).SetEase(eEase::InOutQuad).SetLoops(2, eLoopType::Yoyo);
    co_await Seconds(delayAmongCards);
  }
  co_await Seconds(0.55);
  for (size_t i = 0; i < cardData.size(); i++) {
    TurnOver(i);
    co_await Seconds(cardData[i].star > 3 ? 0.6 : 0.3);  // a rare one has its moment
  }
  co_await Seconds(0.25);
  FinishReveal();
}

void CollectionOpenPackPopup::TurnOver(size_t place) {
  constexpr float HALF = 0.13f;
  CollectionCardView* card = cardViews[place];
  Object* shown = card->object;
  Tweens::Kill(shown);
  Tweens::Sequence()
      .Append(Tweens::ScaleX(shown, 0, HALF).SetEase(eEase::InQuad))
      .AppendCall(Do(card, [card] {
        card->SetFaceUp(true);
        if (card->tagNew->ActiveSelf()) card->Shine();
        SoundController::I->PlaySound(card->Data.star > 3 ? eSoundInfoType::reward_get : eSoundInfoType::play_star1);
      }))
      .Append(Tweens::ScaleX(shown, 1, HALF).SetEase(eEase::OutBack))
      .SetTarget(shown);
}

// All lie open, at once.
void CollectionOpenPackPopup::FinishReveal() {
  step = eStep::Shown;
  reveal.Stop();
  Tweens::Kill(pack);
  Tweens::Kill(packGroup);
  packGroup->alpha = 0;
  for (size_t i = 0; i < cardData.size(); i++) {
    Object* card = cardViews[i]->object;
    Tweens::Kill(card);
    card->SetLocalPosition(PlaceOf(i));
    card->SetLocalScale(1);
    card->SetLocalAngle(0);
    card->SetActive(true);
    cardViews[i]->SetFaceUp(true);
    if (cardViews[i]->tagNew->ActiveSelf() && !cardViews[i]->glow->object->ActiveSelf()) cardViews[i]->Shine();
  }
  continueText->SetActive(true);
  getCardButton->SetActive(!SetsWithoutPictures().empty());
}

// ---- Pictures that are not on this device

std::vector<int> CollectionOpenPackPopup::SetsWithoutPictures() const {
  std::vector<int> sets;
  for (const CollectionCardData& card : cardData)
    if (!CollectionCache::HasIcon(card) && !std::ranges::count(sets, card.setId)) sets.push_back(card.setId);
  return sets;
}

void CollectionOpenPackPopup::OnButtonGetCardClick() {
  getCardButton->SetActive(false);
  waiting->SetActive(true);
  std::vector<int> sets = SetsWithoutPictures();
  auto left = std::make_shared<size_t>(sets.size());
  for (int set : sets)
    CollectionCache::I->DownloadSet(CollectionSetCardConfig::I->setDict.At(set), Do(this, [this, left, opening = timesOpened](bool) {
      if (--*left == 0 && opening == timesOpened) PicturesCame(SetsWithoutPictures().empty());
    }));
}

void CollectionOpenPackPopup::PicturesCame(bool all) {
  waiting->SetActive(false);
  getCardButton->SetActive(!all);
  for (size_t i = 0; i < cardData.size(); i++) cardViews[i]->UpdateSprite();
}

// In rows of three, around the middle.
Vec3 CollectionOpenPackPopup::PlaceOf(size_t card) const {
  constexpr float ACROSS = 344, DOWN = 490;
  int count = int(cardData.size()), inRow = count == 4 ? 2 : 3, rows = (count + inRow - 1) / inRow, row = int(card) / inRow;
  int here = std::min(inRow, count - row * inRow);
  return Vec3((float(int(card) % inRow) - float(here - 1) / 2) * ACROSS, (float(rows - 1) / 2 - float(row)) * DOWN + 40, 0);
}

// The stars of new cards are the player's already.
void CollectionOpenPackPopup::TapToContinueButtonClicked() {
  step = eStep::Leaving;
  std::vector<Ref<Object>> stars;
  for (size_t i = 0; i < cardData.size(); i++)
    if (cardViews[i]->tagNew->ActiveSelf())
      for (int star = 0; star < cardData[i].star; star++) stars.push_back(cardViews[i]->stars[size_t(star)]);
  Action<> leave = Do(this, [] { BaseMenu::Hide(identifier); });
  if (stars.empty()) leave();
  else StarFlyPopup::Show(stars, {.valStarFly = int(stars.size()), .onComplete = leave});
}
