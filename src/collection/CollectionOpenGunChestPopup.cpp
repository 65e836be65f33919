// CollectionOpenGunChestPopup.cpp: draws and gives the contents of a gun chest, then shows them.
#include "collection/CollectionOpenGunChestPopup.h"

#include <limits>

#include "collection/CollectionGunSetView.h"
#include "collection/records/GunConfig.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Button.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "menus/widgets/ChestItem.h"
#include "player/GameData.h"

FIELDS_OF(CollectionOpenGunChestPopup, popupAnimator, chestItem, cardViews, beginShowCardRectTransform, delayAmongCards, swingAngle,
          swingDuration, easeRotate, openButton, continueButton)
METHODS_OF(CollectionOpenGunChestPopup, OnClickOpenButton, OnClickContinueButton, ShowCards, FinishHide)

Map<int, int> CollectionOpenGunChestPopup::Lacking() {
  // A gun that takes 20 fragments and has 17 lacks 3. Full guns and those without isUse get no
  // entry, so an empty map means that there is nothing left to give.
  Map<int, int> lacking;
  for (const GunInfor& gun : GunConfig::I->gunInfors) {
    const int missing = gun.maxFragAmount - GameData::I->GetGunFragAmount(gun.gunIndex);
    if (gun.isUse && missing > 0) lacking.Set(gun.gunIndex, missing);
  }
  return lacking;
}

int CollectionOpenGunChestPopup::CountIn(bool isVip) {
  const int openedBefore = isVip ? GameData::I->VipGunChestOpenCount() : GameData::I->FreeGunChestOpenCount();
  // One more than the count so far, because DrawChest also counts the chest before it draws.
  const int inChest = GunConfig::CountInPack(isVip, GameRemoteConfig::I->GunFragmentConfig, openedBefore + 1);
  int lacking = 0;
  for (const auto& [gunIndex, missing] : Lacking()) lacking += missing;
  return std::min(lacking, inChest);
}

bool CollectionOpenGunChestPopup::Open(eGunChest kind) {
  // This must come before Show, because Init counts the chest and gives its contents at once.
  if (Lacking().Empty()) return false;
  const bool isVip = kind == eGunChest::Vip;
  const BaseUIMenu* opened = BaseMenu::Show(identifier, {isVip}, {.isShowBlackUI = false});
  return opened != nullptr;
}

bool CollectionOpenGunChestPopup::IsSecret() {
  auto* popup = dynamic_cast<CollectionOpenGunChestPopup*>(BaseMenu::GetMenu(identifier));
  return popup && popup->ActiveInTree() && !popup->continueButton->object->ActiveSelf();
}

// Draws the contents of the chest, and gives them to the player.
void CollectionOpenGunChestPopup::DrawChest(bool isVip) {
  GameData* data = GameData::I;
  // The count includes this chest, so the very first one has 1. Free and golden chests are counted
  // apart, so each kind has a first chest of its own.
  int count = isVip ? data->VipGunChestOpenCount() + 1 : data->FreeGunChestOpenCount() + 1;
  if (isVip) data->SetVipGunChestOpenCount(count);
  else data->SetFreeGunChestOpenCount(count);
  const GunConfig& guns = *GunConfig::I;
  const GunFragmentConfig& config = GameRemoteConfig::I->GunFragmentConfig;
  int maximum = isVip ? config.VipGunChestConfig.maximum : config.NormalGunChestConfig.maximum;
  // The first chest holds a whole gun. If the player has that one already, the first chest completes another gun instead of
  // giving a few fragments of several guns.
  const bool isFirst = count == 1;
  if (isFirst) maximum = std::numeric_limits<int>::max();
  std::vector<std::pair<int, int>> drawn =
      guns.KeepLacking(guns.GetRandomGunFragInPack(isVip, config, count), Lacking(), maximum).Entries();
  // Sorts by rarity, and guns of equal rarity keep the order in which they were drawn. A gun that
  // the config doesn't know counts as common.
  std::ranges::stable_sort(drawn, {}, [&](const auto& entry) {
    const GunInfor* gun = guns.GetGunInfor(entry.first);
    return gun ? gun->gunRarity : GunRarity::Common;
  });
  gunFragDatas.Clear();
  // Filled in sorted order, because Init gives entry i to card i.
  for (const auto& [gunIndex, amount] : drawn) gunFragDatas.Set(gunIndex, amount);
  // Limits only the cards. With 10 guns and 9 views, 9 cards fly, but the fragments of all 10 are
  // added in the next line.
  cardNumber = std::min(int(drawn.size()), int(cardViews.size()));
  data->AddMultilGunFragAmount(gunFragDatas);
}

void CollectionOpenGunChestPopup::Init(const MenuParams& initParams) {
  bool isVip = initParams.Get(0, false);
  DrawChest(isVip);
  openButton->SetActive(false);
  continueButton->SetActive(false);
  // The popup may open again with the same views, so tweens left from the last time are stopped
  // before a card is hidden and made transparent. Views past cardNumber stay hidden.
  for (size_t i = 0; i < cardViews.size(); i++) {
    CollectionGunSetView* card = cardViews[i];
    Tweens::Kill(card->object);
    card->SetActive(false);
    card->SetFade(0);
    if (int(i) >= cardNumber) continue;
    const auto& [gunIndex, amount] = gunFragDatas.Entries()[i];
    card->UpdateUIForCollectionPack(gunIndex, amount);
  }
  popupAnimator->Play("Collection Idle", true);
  chestItem->SetUI(isVip ? eChestNameType::VipGunFrag : eChestNameType::FreeGunFrag);
  chestItem->PlayAnimIn(0, Do(this, [this] {
    openButton->SetActive(true);
    openButton->SetInteractable(true);
    chestItem->PlayAnimIdle();
  }));
}

void CollectionOpenGunChestPopup::OnClickOpenButton() {
  if (!openButton->ActiveInTree()) return;
  openButton->SetActive(false);
  popupAnimator->Play("Open", true);
  int placeOfChest = 0;  // The chest moves to another place if the cards need more than one row.
  // One to three cards leave 0, four to six give 2, and seven or more give 3, in step with the
  // rows of PlaceOf.
  if (cardNumber > 3) placeOfChest = 2;
  if (AreManyCards()) placeOfChest = 3;
  chestItem->PlayAnimOpen(placeOfChest, 0, {});
}

// The cards stand in rows above the chest. Each row stands in the middle, also a short last one.
Vec3 CollectionOpenGunChestPopup::PlaceOf(int card) const {
  constexpr Vec2 STEP = {330, 400};  // From one card to the next.
  constexpr float HEIGHT_OF_ONE_ROW = 440, HEIGHT_OF_SEVERAL_ROWS = 315;
  int inRow = 3;
  if (cardNumber == 4) inRow = 2;
  if (AreManyCards()) inRow = 4;
  // Rounds up: 5 cards at 3 in a row make 2 rows. Card 4 is then in row 1, column 1, in a row of 2
  // cards, so x is (1 - 0.5) * 330 = 165 and y is (0.5 - 1) * 400 = -200. Scaled by 0.9 and raised
  // by 315, it lies at 148.5, 135.
  const int rows = (cardNumber + inRow - 1) / inRow;
  const int row = card / inRow, column = card % inRow;
  const int cardsInThisRow = std::min(inRow, cardNumber - row * inRow);
  const float x = (float(column) - float(cardsInThisRow - 1) / 2) * STEP.x;
  const float y = (float(rows - 1) / 2 - float(row)) * STEP.y;
  const float height = rows > 1 ? HEIGHT_OF_SEVERAL_ROWS : HEIGHT_OF_ONE_ROW;
  return Vec3(x * CardScale(), y * CardScale() + height, 0);
}

void CollectionOpenGunChestPopup::ShowCards() {
  float swing = swingAngle;
  for (int i = 0; i < cardNumber; i++) {
    CollectionGunSetView* card = cardViews[size_t(i)];
    Object* shown = card->object;
    Vec3 target = PlaceOf(i), from = beginShowCardRectTransform->LocalPosition();
    shown->SetLocalPosition(from);
    shown->SetLocalScale(0.3f);
    shown->SetLocalAngle(0);
    card->SetActive(true);
    const bool fliesAside = std::abs(target.x - from.x) > 100;  // A card that flies up swings like the one before it.
    // With three cards and a start at x 0, the targets are -297, 0 and 297. At an angle of 10 the
    // first swings by -10, the middle one keeps -10, and the last gets 10.
    if (fliesAside) swing = target.x > from.x ? std::abs(swingAngle) : -std::abs(swingAngle);
    float delay = delayAmongCards * float(i);
    Tweens::PathLocal(shown, {Vec3(target.x / 2, target.y / 2, 0), target}, 1, 5).SetEase(eEase::OutCubic).SetDelay(delay);
    Tweens::Scale(shown, CardScale(), 0.5f).SetEase(eEase::Linear).SetDelay(delay);
    // The two loops go out and back, each in half of swingDuration, so the card ends upright.
    Tweens::Rotate(shown, swing, swingDuration / 2).SetEase(easeRotate).SetLoops(2, eLoopType::Yoyo).SetDelay(delay);
    // Init left the card transparent, so it stays unseen at the starting point until its own delay
    // is over.
    Action<> appear = Do(card, [card] {
      card->RunFade(1, 0.1f);
      CoreGameSoundExt::PlayRising("CountUp");
    });
    Tweens::DelayedCall(delay, appear, false);
  }
  constexpr float SECONDS_OF_FLIGHT = 0.8f;  // Afterwards a card hardly moves any more.
  // With five cards 0.12 seconds apart, the last starts after 0.48 seconds, and the continue
  // button comes after 1.28.
  const float delayOfLast = delayAmongCards * float(cardNumber - 1);
  Tweens::DelayedCall(delayOfLast + SECONDS_OF_FLIGHT, Do(this, [this] { FinishOpenChest(); }), false);
}

void CollectionOpenGunChestPopup::FinishOpenChest() {
  continueButton->SetActive(true);
  continueButton->SetInteractable(true);
  continueButton->object->SetLocalScale(0);
  Tweens::Scale(continueButton->object, 1, 0.3f).SetEase(eEase::OutBack);
}

void CollectionOpenGunChestPopup::OnClickContinueButton() {
  if (!continueButton->ActiveInTree()) return;
  // Hidden first, so that a second tap does nothing while the clip runs. The popup closes only
  // when the clip calls FinishHide.
  continueButton->SetActive(false);
  popupAnimator->Play("Hide", true);
}

void CollectionOpenGunChestPopup::FinishHide() { BaseMenu::Hide(identifier); }

// Only one of the two buttons is shown, and the other one's function does nothing.
void CollectionOpenGunChestPopup::HandleSafeChoice() {
  OnClickOpenButton();
  OnClickContinueButton();
}
