// CollectionOpenPackPopup.cpp: runs the show of the cards.
#include "collection/CollectionOpenPackPopup.h"

#include "cards/CollectionManager.h"
#include "cards/CollectionPackConfig.h"
#include "collection/CardPacks.h"
#include "collection/CardRows.h"
#include "collection/CollectionCardView.h"
#include "collection/RareCardStage.h"
#include "collection/TornPack.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/StaysAt.h"
#include "menus/main/MainMenu.h"
#include "menus/main/TopPanelMain.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/rewards/CoinFlyPopup.h"
#include "menus/rewards/StarFlyPopup.h"
#include "services/server/LostConnection.h"

FIELDS_OF(CollectionOpenPackPopup, tornPack, rareCardStage, desText, continueText, getCardButton, waiting, starCounter, starIcon,
          starCount, coinsOfPack, coinsOfPackText, cardViews, delayInteractable, waitShowCard, delayAmongCards, swingAngle,
          swingDuration)
METHODS_OF(CollectionOpenPackPopup, OnTap, OnButtonGetCardClick)

void CollectionOpenPackPopup::Show(ECollectionPack packType, Action<> callback) {
  CollectionManager::I->AddPack(packType);
  CardPacks::ShowWaiting(callback);
}

// ---- The closed pack

void CollectionOpenPackPopup::Init(const MenuParams& initParams) {
  packType = initParams.Get(0, ECollectionPack::SHOOTER);
  step = eStep::Closed;
  reveal.Stop();
  desText->SetTerm("CollectionOpenPackPopupDes_Name");
  desText->SetValue("ValuePackName", Terms::Get("Collection_" + NameOf(packType) + "_Name"));
  desText->SetActive(true);
  continueText->SetActive(false);
  getCardButton->SetActive(false);
  waiting->SetActive(false);
  starCounter->SetActive(false);
  coinsOfPack->SetActive(false);
  coins.reset();
  for (const Ref<CollectionCardView>& card : cardViews) {
    Tweens::Kill(card->object);
    card->SetActive(false);
  }
  rareCardStage->Clear();
  tornPack->ShowClosed(CollectionPackConfig::I->packDict.At(packType));
}

void CollectionOpenPackPopup::OnTap() {
  constexpr double DOUBLE_TAP_SECONDS = 0.3;
  const double now = Clock::SinceStart();
  const bool isDoubleTap = now - lastTap < DOUBLE_TAP_SECONDS;  // The second tap of a quick player must not skip anything.
  lastTap = now;
  if (step == eStep::Closed) {
    OnOpenPackButtonClicked();
  } else if (isDoubleTap) {
    return;
  } else if (step == eStep::Revealing) {
    SettleCards();
    reveal = StartRoutine(PresentRareCards());
  } else if (step == eStep::Shown && now - openedAt >= double(delayInteractable)) {
    TapToContinueButtonClicked();
  }
}

// ---- Opening it

// Whether the player has got this card for the first time. Its view shows a mark then.
bool CollectionOpenPackPopup::IsNewCard(size_t card) const { return cardViews[card]->tagNew->ActiveSelf(); }

void CollectionOpenPackPopup::OnOpenPackButtonClicked() {
  constexpr int STARS_OF_RARE_CARD = 4;
  step = eStep::Revealing;
  openedAt = Clock::SinceStart();
  const int coinsInPack = CollectionManager::I->CoinsFor(packType);
  if (coinsInPack > 0) {
    coins = std::make_shared<CoinsOnTheWay>();
    coins->Add(coinsInPack);
    coinsOfPackText->SetText(Text::Format("+{0:N0}", coinsInPack));
  }
  cardData = CollectionManager::I->OpenPack(packType);
  cardData.resize(std::min(cardData.size(), cardViews.size()));
  rareCards.clear();
  for (size_t i = 0; i < cardData.size(); i++) {
    cardViews[i]->Show(cardData[i], false);
    cardViews[i]->SetFaceUp(false);
    cardViews[i]->SetActive(false);
    if (cardData[i].star >= STARS_OF_RARE_CARD && IsNewCard(i)) rareCards.push_back(i);
  }
  std::ranges::stable_sort(rareCards, {}, [this](size_t card) { return cardData[card].star; });
  desText->SetActive(false);
  reveal = StartRoutine(ShowCards());
}

Routine CollectionOpenPackPopup::ShowCards() {
  // Nothing is shown before it is saved. Otherwise a player could close the game, and draw other cards from the same pack.
  // SaveFirst also holds back the player's taps, so that none of them skips this.
  co_await SaveGameManager::I->SaveFirst();
  SoundController::I->PlaySound(eSoundInfoType::open_pack);
  tornPack->Squeeze();
  co_await Seconds(0.2);
  tornPack->Tear();
  PeepOut();
  co_await Seconds(waitShowCard);
  tornPack->Leave();
  for (size_t i = 0; i < cardData.size(); i++) {
    FlyOut(i);
    co_await Seconds(delayAmongCards);
  }
  co_await Seconds(0.5);
  for (size_t i = 0; i < cardData.size(); i++) {
    if (IsRareCard(i)) continue;
    cardViews[i]->TurnOver();
    const bool isValuable = cardData[i].star > 3;
    co_await Seconds(isValuable ? 0.45 : 0.25);
  }
  co_await Seconds(0.2);
  co_await PresentRareCards();
}

// The cards can be seen in the torn pack.
void CollectionOpenPackPopup::PeepOut() {
  int count = int(cardData.size());
  for (int i = 0; i < count; i++) {
    Object* card = cardViews[size_t(i)]->object;
    const float side = float(i) - float(count - 1) / 2;  // How many cards it lies to the right of the middle.
    card->SetLocalPosition({});
    card->SetLocalScale(0.5f);
    card->SetLocalAngle(0);
    card->SetActive(true);
    Tweens::MoveLocal(card, {side * 64, 200 - std::abs(side) * 16, 0}, 0.3f).SetEase(eEase::OutBack).SetDelay(0.05f);
    Tweens::Rotate(card, -side * 7, 0.3f).SetDelay(0.05f);
  }
}

// Lets a card fly out of the pack to its place.
void CollectionOpenPackPopup::FlyOut(size_t place) {
  Object* card = cardViews[place]->object;
  const Vec3 to = PlaceOf(place);
  Tweens::Kill(card);
  const bool isOnRight = to.x > 100;
  const float swing = isOnRight ? swingAngle : -swingAngle;
  Tweens::PathLocal(card, {Vec3(to.x / 2, to.y / 2 + 90, 0), to}, 0.5f, 5).SetEase(eEase::OutCubic);
  Tweens::Scale(card, 1, 0.5f).SetEase(eEase::Linear);
  Tweens::Sequence()
      .Append(Tweens::Rotate(card, swing, swingDuration / 2).SetEase(eEase::InOutQuad))
      .Append(Tweens::Rotate(card, 0, swingDuration / 2).SetEase(eEase::InOutQuad))
      .SetTarget(card);
}

// Shows the rare cards one by one, each alone.
Routine CollectionOpenPackPopup::PresentRareCards() {
  while (!rareCards.empty()) {
    const size_t card = rareCards.front();
    rareCards.erase(rareCards.begin());
    co_await rareCardStage->CRPresent(cardViews[card], PlaceOf(card));
  }
  FinishReveal();
}

// Ends all movements, and lays the cards open at their places. Cards that are still to be shown on the stage stay face
// down.
void CollectionOpenPackPopup::SettleCards() {
  reveal.Stop();
  tornPack->Remove();
  rareCardStage->Clear();
  for (size_t i = 0; i < cardData.size(); i++) {
    Object* card = cardViews[i]->object;
    Tweens::Kill(card);
    card->SetLocalPosition(PlaceOf(i));
    card->SetLocalScale(1);
    card->SetLocalAngle(0);
    card->SetActive(true);
    if (IsRareCard(i)) continue;
    cardViews[i]->SetFaceUp(true);
    const bool isShining = cardViews[i]->glow->object->ActiveSelf();
    if (IsNewCard(i) && !isShining) cardViews[i]->Shine();
  }
}

void CollectionOpenPackPopup::FinishReveal() {
  SettleCards();
  step = eStep::Shown;
  continueText->SetActive(true);
  if (coins) desText->SetTerm("PackMakerNoneLacks_Name");
  desText->SetActive(bool(coins));
  coinsOfPack->SetActive(bool(coins));
  getCardButton->SetActive(!SetsWithoutPictures().empty());
}

// ---- Pictures that must be downloaded

std::vector<int> CollectionOpenPackPopup::SetsWithoutPictures() const {
  std::vector<int> sets;
  for (const CollectionCardData& card : cardData)
    if (!CollectionCache::HasIcon(card) && !std::ranges::count(sets, card.setId)) sets.push_back(card.setId);
  return sets;
}

void CollectionOpenPackPopup::OnButtonGetCardClick() {
  std::vector<int> sets = SetsWithoutPictures();
  if (sets.empty()) return PicturesCame(true);  // Something else has downloaded them meanwhile.
  if (!DeviceInfo::Online()) return TextFlyPopup::Show({.term = LostConnection::TermOf("MessageConnectProblem_Name")});
  getCardButton->SetActive(false);
  waiting->SetActive(true);
  auto pendingSets = std::make_shared<size_t>(sets.size());
  const Action<bool> onSetEnded = Do(this, [this, pendingSets, opening = timesOpened](bool) {
    (*pendingSets)--;
    const bool isSamePack = opening == timesOpened;
    if (*pendingSets == 0 && isSamePack) PicturesCame(SetsWithoutPictures().empty());
  });
  for (int set : sets) CollectionCache::I->DownloadSet(CollectionSetCardConfig::I->setDict.At(set), onSetEnded);
}

// Turns the cards whose pictures have come, one after another. `hasAll` is false if some pictures couldn't be downloaded.
void CollectionOpenPackPopup::PicturesCame(bool hasAll) {
  waiting->SetActive(false);
  getCardButton->SetActive(!hasAll);
  constexpr float ROTATE_DELAY_TIME = 0.25f;
  float delay = 0;
  for (size_t i = 0; i < cardData.size(); i++) {
    CollectionCardView* card = cardViews[i];
    if (!card->IsNeedUpdateTexture()) continue;
    Tweens::Sequence()
        .Append(Tweens::ScaleX(card->object, 0, swingDuration / 2).SetEase(eEase::InOutQuad).SetDelay(delay))
        .AppendCall(Do(card, [card] { card->UpdateSprite(); }))
        .Append(Tweens::ScaleX(card->object, 1, swingDuration / 2).SetEase(eEase::InOutQuad))
        .SetTarget(card->object);
    delay += ROTATE_DELAY_TIME;
  }
}

// Where a card lies. The cards lie in rows of three, but four cards in two rows of two.
Vec3 CollectionOpenPackPopup::PlaceOf(size_t card) const {
  constexpr float COLUMN_WIDTH = 344, ROW_HEIGHT = 490, MIDDLE_Y = 40;
  const int count = int(cardData.size());
  const Vec2 place = CardRows::PlaceOf(int(card), count, count == 4 ? 2 : 3);
  return Vec3(place.x * COLUMN_WIDTH, place.y * ROW_HEIGHT + MIDDLE_Y, 0);
}

// ---- Closing

// The stars of new cards, or the coins of the pack, fly to their counter. The player has got them already, when the pack was
// opened.
void CollectionOpenPackPopup::TapToContinueButtonClicked() {
  step = eStep::Leaving;
  std::vector<Ref<Object>> stars;
  for (size_t i = 0; i < cardData.size(); i++) {
    if (!IsNewCard(i)) continue;
    for (int star = 0; star < cardData[i].star; star++) stars.push_back(cardViews[i]->stars[size_t(star)]);
  }
  Action<> leave = Do(this, [] { BaseMenu::Hide(identifier); });
  if (coins) {
    const Action<> land = Do(this, [landing = coins] { landing->Land(); });
    return CoinFlyPopup::Show(
        {.StartPos = coinsOfPack->Position(), .OnFirstCoin = land, .OnComplete = leave, .isOwnCoinBar = true});
  }
  if (stars.empty()) return leave();
  ShowStarCounter();
  StarFlyPopup::Show(stars, {.targetTrans = starIcon, .valStarFly = int(stars.size()), .onComplete = leave});
}

void CollectionOpenPackPopup::ShowStarCounter() {
  starCounter->SetActive(true);
  StaysAt::Set(starCounter->object, MainMenu::I->topPanel->ButtonStar->object);
  starCounter->alpha = 0;
  Tweens::Fade(starCounter, 1, 0.2f).SetRealTime();
  Update();
}

void CollectionOpenPackPopup::OnDisable() {
  coins.reset();  // Something else may have closed the popup. The counter shows the coins then.
  BaseUIMenu::OnDisable();
}

void CollectionOpenPackPopup::Update() {
  if (starCounter->ActiveInTree()) starCount->SetText(MainMenu::I->topPanel->TextTotalStars->text);
}
