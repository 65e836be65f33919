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
  Map<int, int> lacking;
  for (const GunInfor& gun : GunConfig::I->gunInfors)
    if (int more = gun.maxFragAmount - GameData::I->GetGunFragAmount(gun.gunIndex); gun.isUse && more > 0)
      lacking.Set(gun.gunIndex, more);
  return lacking;
}

int CollectionOpenGunChestPopup::CountIn(bool isVip) {
  int opened = isVip ? GameData::I->VipGunChestOpenCount() : GameData::I->FreeGunChestOpenCount(), lacking = 0;
  for (const auto& [gunIndex, more] : Lacking()) lacking += more;
  return std::min(lacking, GunConfig::CountInPack(isVip, GameRemoteConfig::I->GunFragmentConfig, opened + 1));
}

bool CollectionOpenGunChestPopup::Open(bool isVip) {
  return !Lacking().Empty() && BaseMenu::Show(identifier, {isVip}, {.isShowBlackUI = false}) != nullptr;
}

bool CollectionOpenGunChestPopup::IsSecret() {
  auto* popup = dynamic_cast<CollectionOpenGunChestPopup*>(BaseMenu::GetMenu(identifier));
  return popup && popup->ActiveInTree() && !popup->continueButton->object->ActiveSelf();
}

void CollectionOpenGunChestPopup::DrawChest(bool isVip) {
  GameData* data = GameData::I;
  int count = isVip ? data->VipGunChestOpenCount() + 1 : data->FreeGunChestOpenCount() + 1;
  if (isVip) data->SetVipGunChestOpenCount(count);
  else data->SetFreeGunChestOpenCount(count);
  const GunConfig& guns = *GunConfig::I;
  const GunFragmentConfig& config = GameRemoteConfig::I->GunFragmentConfig;
  int maximum = isVip ? config.VipGunChestConfig.maximum : config.NormalGunChestConfig.maximum;
  if (count == 1) maximum = std::numeric_limits<int>::max();  // it holds a whole gun; who has that one gets no crumbs instead
  std::vector<std::pair<int, int>> drawn =
      guns.KeepLacking(guns.GetRandomGunFragInPack(isVip, config, count), Lacking(), maximum).Entries();
  std::ranges::stable_sort(drawn, {}, [&](const auto& entry) {
    const GunInfor* gun = guns.GetGunInfor(entry.first);
    return gun ? gun->gunRarity : GunRarity::Common;
  });
  gunFragDatas.Clear();
  for (const auto& [gunIndex, amount] : drawn) gunFragDatas.Set(gunIndex, amount);
  cardNumber = std::min(int(drawn.size()), int(cardViews.size()));
  data->AddMultilGunFragAmount(gunFragDatas);
}

void CollectionOpenGunChestPopup::Init(const MenuParams& initParams) {
  bool isVip = initParams.Get(0, false);
  DrawChest(isVip);
  openButton->SetActive(false);
  continueButton->SetActive(false);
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
  int target = cardNumber <= 3 ? 0 : cardNumber <= SMALL_FROM ? 2 : 3;
  chestItem->PlayAnimOpen(target, 0, {});
}

// In rows around the middle, above the chest.
Vec3 CollectionOpenGunChestPopup::PlaceOf(int card) const {
  constexpr Vec2 STEP = {330, 400};
  int inRow = cardNumber > SMALL_FROM ? 4 : cardNumber == 4 ? 2 : 3, rows = (cardNumber + inRow - 1) / inRow, row = card / inRow;
  int here = std::min(inRow, cardNumber - row * inRow);
  float x = (float(card % inRow) - float(here - 1) / 2) * STEP.x, y = (float(rows - 1) / 2 - float(row)) * STEP.y;
  return Vec3(x * CardScale(), y * CardScale() + (rows > 1 ? 315 : 440), 0);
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
    if (std::abs(target.x - from.x) > 100) swing = target.x > from.x ? std::abs(swingAngle) : -std::abs(swingAngle);
    float delay = delayAmongCards * float(i);
    Tweens::PathLocal(shown, {Vec3(target.x / 2, target.y / 2, 0), target}, 1, 5).SetEase(eEase::OutCubic).SetDelay(delay);
    Tweens::Scale(shown, CardScale(), 0.5f).SetEase(eEase::Linear).SetDelay(delay);
    Tweens::Rotate(shown, swing, swingDuration / 2).SetEase(easeRotate).SetLoops(2, eLoopType::Yoyo).SetDelay(delay);
    Action<> appear = Do(card, [card] {
      card->RunFade(1, 0.1f);
      CoreGameSoundExt::PlayRising("CountUp");
    });
    Tweens::DelayedCall(delay, appear, false);
  }
  constexpr float SETTLED = 0.8f;  // a card all but stands
  Tweens::DelayedCall(delayAmongCards * float(cardNumber - 1) + SETTLED, Do(this, [this] { FinishOpenChest(); }), false);
}

void CollectionOpenGunChestPopup::FinishOpenChest() {
  continueButton->SetActive(true);
  continueButton->SetInteractable(true);
  continueButton->object->SetLocalScale(0);
  Tweens::Scale(continueButton->object, 1, 0.3f).SetEase(eEase::OutBack);
}

void CollectionOpenGunChestPopup::OnClickContinueButton() {
  if (!continueButton->ActiveInTree()) return;
  continueButton->SetActive(false);
  popupAnimator->Play("Hide", true);
}

void CollectionOpenGunChestPopup::FinishHide() { BaseMenu::Hide(identifier); }

void CollectionOpenGunChestPopup::HandleSafeChoice() {
  OnClickOpenButton();
  OnClickContinueButton();
}
