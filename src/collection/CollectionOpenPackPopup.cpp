#include "collection/CollectionOpenPackPopup.h"

#include "collection/CollectionCardView.h"
#include "collection/managers/CollectionManager.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/core/HandIn.h"
#include "framework/core/SaveGameManager.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/StaysAt.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/LevelStatus.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/main/MainMenu.h"
#include "menus/main/TopPanelMain.h"
#include "menus/popups/RewardTurns.h"
#include "menus/popups/StarFlyPopup.h"
#include "menus/popups/TextFlyPopup.h"

FIELDS_OF(CollectionOpenPackPopup, pack, packGroup, imgBody, imgLid, rays, beam, seam, scraps, stage, stageRays, stageGlow, flash,
          sparks, desText, continueText, getCardButton, waiting, starCounter, starIcon, starCount, cardViews, delayInteractable,
          waitShowCard, delayAmongCards, swingAngle, swingDuration)
METHODS_OF(CollectionOpenPackPopup, OnTap, OnButtonGetCardClick)

static constexpr const char* TREMBLE = "CardTremble";
static constexpr Vec3 STAGE = {0, 60, 0};  // where a rare card is shown

void CollectionOpenPackPopup::Show(ECollectionPack packType, Action<> callback, bool) {
  CollectionManager::I->AddPack(packType);
  ShowWaiting(callback);
}

void CollectionOpenPackPopup::ShowWaiting(Action<> onEnd) { RewardTurns::I->Add(CRShowWaiting(onEnd)); }

Routine CollectionOpenPackPopup::CRShowWaiting(Action<> onEnd) {
  co_await CROpenWaiting();
  onEnd();
}

// Who has played on meanwhile opens them when he is home again.
static bool IsPlayingOn() {
  const LevelStatus& level = LevelStatus::Now();
  return level.isLevelLoaded() && !level.IsEnd() && !CanvasManager::IsPopupShown();
}

// False: it was closed unopened, or has to wait.
static Task<bool> OpenOne(ECollectionPack pack) {
  const std::vector<ECollectionPack>& waiting = CollectionManager::I->saveData.waitingPacks;
  size_t before = waiting.size();
  if (!CollectionManager::I->HasPackToOpen() || IsPlayingOn()) co_return false;
  MenuParams parameters = {pack};
  ShowOptions options;
  options.isShowBlackUI = false;  // it has one of its own
  co_await BaseMenu::ShowAndWait(CollectionOpenPackPopup::identifier, parameters, options);
  co_return waiting.size() < before;
}

Routine CollectionOpenPackPopup::CROpenWaiting() {
  bool isOpened = true;
  while (isOpened) isOpened = co_await OpenOne(CollectionManager::I->NextPack());
}

Routine CollectionOpenPackPopup::CROpenListed(std::vector<PrimitiveRewardInfo> rewards) {
  std::vector<ECollectionPack> packs;
  for (const PrimitiveRewardInfo& reward : rewards)
    for (std::optional<ePrimitiveRewardType> kind : {std::optional(reward.Type), reward.SecondRewardType})
      if (kind && IsCollectionPackType(*kind))
        packs.insert(packs.end(), size_t(std::max(reward.Amount, 0)), ConvertToCollectionPackType(*kind));
  for (ECollectionPack pack : packs) {
    if (!std::ranges::count(CollectionManager::I->saveData.waitingPacks, pack)) continue;  // it is open already
    bool isOpened = co_await OpenOne(pack);
    if (!isOpened) co_return;
  }
}

static const HandIn listedPacks = [] { RewardTurns::CROpenPacks = &CollectionOpenPackPopup::CROpenListed; };

// Those that a closed game has left unopened, or a hurried player. The more there are, the sooner it's their turn: who fills a chest before
// each way home would never see them.
int CollectionOpenPackPopup::PriorityAtHome() {
  int packs = int(CollectionManager::I->saveData.waitingPacks.size());
  return CollectionManager::I->HasPackToOpen() ? std::min(HomeStep::URGENT + packs, HomeStep::FIRST - 1) : 0;
}
Routine CollectionOpenPackPopup::CRShowAtHome() {
  co_await CROpenWaiting();
  Home::SetShown(BaseMenu::GetMenu(identifier));
}
void CollectionOpenPackPopup::HandInStep() {
  Home::SetStep(eHomeStep::CardPacks, {.run = &CRShowAtHome, .priority = &PriorityAtHome});
}

void CollectionOpenPackPopup::Init(const MenuParams& initParams) {
  packType = initParams.Get(0, ECollectionPack::SHOOTER);
  step = eStep::Closed;
  reveal.Stop();
  const CollectionPackData& data = CollectionPackConfig::I->packDict.At(packType);
  imgBody->SetSprite(data.imageTearBottom);
  imgLid->SetSprite(data.imageTearTop);
  for (Image* tinted : {rays.Get(), beam.Get(), seam.Get()}) tinted->SetColor(data.color);
  rays->SetAlpha(0.45f);
  scraps->startColor = data.color;
  desText->SetTerm("CollectionOpenPackPopupDes_Name");
  desText->SetValue("ValuePackName", Terms::Get("Collection_" + NameOf(packType) + "_Name"));
  desText->SetActive(true);
  continueText->SetActive(false);
  getCardButton->SetActive(false);
  waiting->SetActive(false);
  starCounter->SetActive(false);
  for (const Ref<CollectionCardView>& card : cardViews) {
    Tweens::Kill(card->object);
    card->SetActive(false);
  }
  ClearStage();
  Tweens::Kill(imgLid->object);
  Tweens::Kill(packGroup);
  Tweens::Kill(pack);
  packGroup->alpha = 1;
  imgLid->object->SetAnchoredPosition({});
  imgLid->object->SetLocalAngle(0);
  pack->SetLocalPosition({});
  pack->SetLocalAngle(-3);
  pack->SetLocalScale(0.3f);
  Tweens::Scale(pack, 1, 0.4f).SetEase(eEase::OutBack);
  Tweens::Rotate(pack, 3, 0.9f).SetEase(eEase::InOutQuad).SetLoops(-1, eLoopType::Yoyo);
}

void CollectionOpenPackPopup::OnTap() {
  constexpr double DOUBLE_TAP = 0.3;  // the second one of it skips nothing
  double now = Clock::SinceStart();
  if (step != eStep::Closed && now - std::exchange(lastTap, now) < DOUBLE_TAP) return;
  if (step == eStep::Closed) {
    lastTap = now;
    OnOpenPackButtonClicked();
  } else if (step == eStep::Revealing) {
    SettleCards();
    reveal = StartRoutine(PresentRareCards());
  } else if (step == eStep::Shown && now - openedAt >= double(delayInteractable)) {
    TapToContinueButtonClicked();
  }
}

// ---- Open

void CollectionOpenPackPopup::OnOpenPackButtonClicked() {
  constexpr int RARE = 4;  // stars
  step = eStep::Revealing;
  openedAt = Clock::SinceStart();
  isNewPossible = !CollectionManager::I->GetEmptyCardsInUnlockedSets().empty();
  cardData = CollectionManager::I->OpenPack(packType);
  cardData.resize(std::min(cardData.size(), cardViews.size()));
  rareCards.clear();
  for (size_t i = 0; i < cardData.size(); i++) {
    cardViews[i]->Show(cardData[i], false);
    cardViews[i]->SetFaceUp(false);
    cardViews[i]->SetActive(false);
    if (cardData[i].star >= RARE && cardViews[i]->tagNew->ActiveSelf()) rareCards.push_back(i);
  }
  std::ranges::stable_sort(rareCards, {}, [this](size_t card) { return cardData[card].star; });
  desText->SetActive(false);
  reveal = StartRoutine(ShowCards());
}

Routine CollectionOpenPackPopup::ShowCards() {
  co_await SaveGameManager::I->SaveFirst();  // else a kill would draw anew
  SoundController::I->PlaySound(eSoundInfoType::open_pack);
  Tweens::Kill(pack);
  pack->SetLocalAngle(0);
  Tweens::Sequence()
      .Append(Tweens::Scale(pack, Vec3(1.1f, 0.9f, 1), 0.12f).SetEase(eEase::OutQuad))
      .Append(Tweens::Scale(pack, 1, 0.12f).SetEase(eEase::OutQuad))
      .SetTarget(pack);
  co_await Seconds(0.2);
  Tear();
  co_await Seconds(waitShowCard);
  Tweens::MoveLocalY(pack, -420, 0.45f).SetEase(eEase::InQuad);
  Tweens::Fade(packGroup, 0, 0.3f).SetDelay(0.1f);
  for (size_t i = 0; i < cardData.size(); i++) {
    FlyOut(i);
    co_await Seconds(delayAmongCards);
  }
  co_await Seconds(0.5);
  for (size_t i = 0; i < cardData.size(); i++) {
    if (std::ranges::count(rareCards, i) > 0) continue;
    TurnOver(i);
    co_await Seconds(cardData[i].star > 3 ? 0.45 : 0.25);
  }
  co_await Seconds(0.2);
  co_await PresentRareCards();
}

// From the left to the right; light and scraps burst out, and the cards look out.
void CollectionOpenPackPopup::Tear() {
  Object* lid = imgLid->object;
  Tweens::Sequence()
      .Append(Tweens::Rotate(lid, 12, 0.1f).SetEase(eEase::OutQuad))
      .Join(Tweens::MoveAnchored(lid, {-10, 50}, 0.1f))
      .Append(Tweens::MoveAnchored(lid, {640, 980}, 0.55f).SetEase(eEase::OutSine))
      .Join(Tweens::Rotate(lid, -120, 0.55f))
      .SetTarget(lid);
  scraps->Emit(46);
  for (Image* light : {beam.Get(), seam.Get()}) {
    light->SetActive(true);
    light->SetAlpha(0);
    Tweens::Sequence()
        .Append(Tweens::Fade(light, 1, 0.12f))
        .AppendInterval(0.35f)
        .Append(Tweens::Fade(light, 0, 0.4f))
        .SetTarget(light);
  }
  int count = int(cardData.size());
  for (int i = 0; i < count; i++) {
    Object* card = cardViews[size_t(i)]->object;
    float side = float(i) - float(count - 1) / 2;
    card->SetLocalPosition({});
    card->SetLocalScale(0.5f);
    card->SetLocalAngle(0);
    card->SetActive(true);
    Tweens::MoveLocal(card, {side * 64, 200 - std::abs(side) * 16, 0}, 0.3f).SetEase(eEase::OutBack).SetDelay(0.05f);
    Tweens::Rotate(card, -side * 7, 0.3f).SetDelay(0.05f);
  }
}

void CollectionOpenPackPopup::FlyOut(size_t place) {
  Object* card = cardViews[place]->object;
  Vec3 to = PlaceOf(place);
  Tweens::Kill(card);
  float swing = to.x > 100 ? swingAngle : -swingAngle;
  Tweens::PathLocal(card, {Vec3(to.x / 2, to.y / 2 + 90, 0), to}, 0.5f, 5).SetEase(eEase::OutCubic);
  Tweens::Scale(card, 1, 0.5f).SetEase(eEase::Linear);
  Tweens::Sequence()
      .Append(Tweens::Rotate(card, swing, swingDuration / 2).SetEase(eEase::InOutQuad))
      .Append(Tweens::Rotate(card, 0, swingDuration / 2).SetEase(eEase::InOutQuad))
      .SetTarget(card);
}

void CollectionOpenPackPopup::TurnOver(size_t place, float scale) {
  static constexpr eSoundInfoType BY_STARS[] = {eSoundInfoType::play_star1, eSoundInfoType::play_star2, eSoundInfoType::play_star3,
                                                eSoundInfoType::reward_get};
  constexpr float HALF = 0.13f;
  CollectionCardView* card = cardViews[place];
  Object* shown = card->object;
  Action<> showFace = Do(card, [card] {
    card->SetFaceUp(true);
    if (card->tagNew->ActiveSelf()) card->Shine();
    SoundController::I->PlaySound(BY_STARS[std::clamp(card->Data.star, 1, 4) - 1]);
  });
  Tweens::Kill(shown);
  Tweens::Sequence()
      .Append(Tweens::ScaleX(shown, 0, HALF).SetEase(eEase::InQuad))
      .AppendCall(showFace)
      .Append(Tweens::ScaleX(shown, scale, HALF).SetEase(eEase::OutBack))
      .SetTarget(shown);
}

// Each comes forward, turns before rays of its colour, and goes back to its place.
Routine CollectionOpenPackPopup::PresentRareCards() {
  constexpr float LARGE = 2;
  while (!rareCards.empty()) {
    size_t place = rareCards.front();
    rareCards.erase(rareCards.begin());
    CollectionCardView* card = cardViews[place];
    Object* shown = card->object;
    bool isRarest = card->Data.star > 4;
    for (Image* tinted : {stageRays.Get(), stageGlow.Get()}) tinted->SetColor(card->RarityColor());
    sparks->startColor = card->RarityColor();
    stage->object->SetAsLast();
    shown->SetAsLast();
    stage->SetActive(true);
    Tweens::Fade(stage, 1, 0.3f);
    stageRays->object->SetLocalScale(0.3f);
    Tweens::Scale(stageRays->object, 0.6f, 0.5f).SetEase(eEase::OutQuad);
    Tweens::MoveLocal(shown, STAGE, 0.4f).SetEase(eEase::InOutQuad);
    Tweens::Scale(shown, LARGE, 0.4f).SetEase(eEase::OutBack);
    co_await Seconds(0.42);
    CoreGameSoundExt::PlaySound(TREMBLE);
    Tweens::Shake(shown, isRarest ? 0.6f : 0.35f, {16, 8, 0}, 22);
    co_await Seconds(isRarest ? 0.62 : 0.37);
    CoreGameSoundExt::Stop(TREMBLE);
    TurnOver(place, LARGE);
    co_await Seconds(0.13);
    flash->object->SetAsLast();
    flash->SetActive(true);
    flash->SetAlpha(1);
    Tweens::Fade(flash, 0, 0.5f);
    Tweens::Scale(stageRays->object, isRarest ? 1.2f : 1, 0.4f).SetEase(eEase::OutBack);
    sparks->Emit(isRarest ? 60 : 30);
    co_await Seconds(isRarest ? 1.7 : 1.3);
    Tweens::MoveLocal(shown, PlaceOf(place), 0.35f).SetEase(eEase::InOutQuad);
    Tweens::Scale(shown, 1, 0.35f).SetEase(eEase::InOutQuad);
    Tweens::Fade(stage, 0, 0.35f);
    co_await Seconds(0.36);
  }
  FinishReveal();
}

// All lie in their places, at once. Those that are still to be presented keep their secret.
void CollectionOpenPackPopup::SettleCards() {
  reveal.Stop();
  Tweens::Kill(pack);
  Tweens::Kill(packGroup);
  packGroup->alpha = 0;
  ClearStage();
  for (size_t i = 0; i < cardData.size(); i++) {
    Object* card = cardViews[i]->object;
    Tweens::Kill(card);
    card->SetLocalPosition(PlaceOf(i));
    card->SetLocalScale(1);
    card->SetLocalAngle(0);
    card->SetActive(true);
    if (std::ranges::count(rareCards, i) > 0) continue;
    cardViews[i]->SetFaceUp(true);
    if (cardViews[i]->tagNew->ActiveSelf() && !cardViews[i]->glow->object->ActiveSelf()) cardViews[i]->Shine();
  }
}

void CollectionOpenPackPopup::ClearStage() {
  CoreGameSoundExt::Stop(TREMBLE);
  for (Image* light : {beam.Get(), seam.Get(), flash.Get()}) {
    Tweens::Kill(light);
    light->SetActive(false);
  }
  Tweens::Kill(stage);
  Tweens::Kill(stageRays->object);
  stage->alpha = 0;
  stage->SetActive(false);
}

void CollectionOpenPackPopup::FinishReveal() {
  SettleCards();
  step = eStep::Shown;
  continueText->SetActive(true);
  if (!isNewPossible) desText->SetTerm("PackMakerNoneLacks_Name");
  desText->SetActive(!isNewPossible);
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
  std::vector<int> sets = SetsWithoutPictures();
  if (sets.empty()) return PicturesCame(true);  // they came another way
  if (!DeviceInfo::Online()) return TextFlyPopup::Show({.term = "MessageConnectProblem_Name"});
  getCardButton->SetActive(false);
  waiting->SetActive(true);
  auto left = std::make_shared<size_t>(sets.size());
  for (int set : sets)
    CollectionCache::I->DownloadSet(CollectionSetCardConfig::I->setDict.At(set),
                                    Do(this, [this, left, opening = timesOpened](bool) {
      if (--*left == 0 && opening == timesOpened) PicturesCame(SetsWithoutPictures().empty());
    }));
}

void CollectionOpenPackPopup::PicturesCame(bool all) {
  waiting->SetActive(false);
  getCardButton->SetActive(!all);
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
void CollectionOpenPackPopup::Update() {
  if (starCounter->ActiveInTree()) starCount->SetText(MainMenu::I->topPanel->TextTotalStars->text);
}
