#include "menus/popups/ItemRewardFlyPopup.h"

#include "config/ePrimitiveRewardType.h"
#include "engine/scene/Pool.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/CanvasManager.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/AreaMenuMain_AnimPanelHandler.h"
#include "menus/main/MainMenu.h"
#include "menus/main/QuickPlayButton.h"
#include "menus/popups/CoinFlyPopup.h"
#include "menus/popups/StarFlyPopup.h"
#include "menus/widgets/ButtonMainBase.h"
#include "menus/widgets/RewardItemBase.h"

FIELDS_OF(ItemRewardFlyPopup, Optional(vfx))

namespace {
using Items = ItemRewardFlyPopup::Items;

void PlaySound(eSoundInfoType sound) {
  if (SoundController::I) SoundController::I->PlaySound(sound);
}

void PlayGetSound() {
  if (SoundController::I) SoundController::I->PlayTapSound(eSoundInfoType::common_getitem);
}

void ShowItems(const Items& items, bool show) {
  for (const Ref<RewardItemBase>& item : items)
    if (item) item->SetActive(show);
}

// Tells a routine that something has ended.
struct Signal {
  std::shared_ptr<bool> given = std::make_shared<bool>(false);
  Action<> Give(const Tracked* owner) const {
    return Do(owner, [given = given] { *given = true; });
  }
  explicit operator bool() const { return *given; }
};

Items Take(Items& items, bool (*kind)(ePrimitiveRewardType)) {
  Items taken;
  std::erase_if(items, [&](const Ref<RewardItemBase>& item) {
    if (!kind(item->Type)) return false;
    taken.push_back(item);
    return true;
  });
  return taken;
}
}  // namespace

RewardItemBase* ItemRewardFlyPopup::Copy(const RewardItemBase* item) {
  RewardItemBase* copy = Instantiate(item, object);
  copies.push_back(copy->object);
  copy->object->SetPosition(item->object->Position());
  copy->object->SetAngle(item->object->Angle());
  copy->object->SetLocalScale(item->GetScaleHasFollowScaleUI());
  copy->SetTextAmount("");  // numbers would cross what they fly over
  return copy;
}

void ItemRewardFlyPopup::OnDisable() {
  for (const Ref<Object>& copy : std::exchange(copies, {}))
    if (copy) Destroy(copy);
  FlyPopup::OnDisable();
}

void ItemRewardFlyPopup::HideAndForceStopAnimFly() {
  BaseMenu::Hide(identifier, {.isUpdateSiblingBlackUI = false, .isPlaySound = false});
}

// ---- In place

void ItemRewardFlyPopup::ShowFly(const Items& flyItems, float delayTime, bool isSpawnNew, Action<> onClaimReward,
                                 Action<> onComplete) {
  Action<> showAgain = Do(CanvasManager::I.Get(), [=] {
    if (!isSpawnNew) ShowItems(flyItems, true);
  });
  auto* popup = flyItems.empty() ? nullptr : Open<ItemRewardFlyPopup>(false);
  if (!popup) return Skip({onClaimReward, onComplete});
  PlayGetSound();
  FlightRef flight = popup->Begin({onClaimReward, showAgain, onComplete});
  Action<> end = Do(popup, [=] {
    flight->Reach(1);
    popup->End(flight, delayTime);
  });
  for (size_t i = 0; i < flyItems.size(); i++) {
    RewardItemBase* copy = popup->Copy(flyItems[i]);
    bool last = i + 1 == flyItems.size();
    if (copy->anim) copy->PlayAnimCollect(true, last ? end : Action<>());
    else if (last) end();
  }
  if (!isSpawnNew) ShowItems(flyItems, false);
}

// ---- To their places

void ItemRewardFlyPopup::ShowFlyToTarget(const Items& flyItems, const ItemFlyAction& action) {
  std::vector<Action<>> steps = {action.onClaimCoin, action.onClaimStar, action.onClaimBooster, action.onClaimDoubleFestival,
                                 action.onComplete};
  auto* popup = flyItems.empty() ? nullptr : Open<ItemRewardFlyPopup>(true);
  if (!popup) return Skip(steps);
  PlayGetSound();
  Items flying;
  for (const Ref<RewardItemBase>& item : flyItems) flying.push_back(popup->Copy(item));
  popup->StartRoutine(popup->CRFlyToTarget(flying, action, popup->Begin(steps)));
}

Routine ItemRewardFlyPopup::CRFlyToTarget(Items items, ItemFlyAction action, FlightRef flight) {
  Action<> coinLanded = Do(this, [=] { flight->Reach(1); }), starLanded = Do(this, [=] { flight->Reach(2); });
  Items coins = Take(items, [](ePrimitiveRewardType type) { return IsCoinType(type); });
  Signal coinsEnded;
  if (!coins.empty()) {
    for (const Ref<RewardItemBase>& coin : coins) coin->PlayAnimFade(1, true);
    CoinFlyAction flyCoins{.StartPos = coins[0]->CoinPos(), .OnFirstCoin = coinLanded, .OnComplete = coinsEnded.Give(this)};
    flyCoins.isForceDisableBg = action.isForceDisableBg;
    CoinFlyPopup::Show(flyCoins);
    while (flight->next < 1) co_await NextFrame();  // what follows sets off while the others still rain down
  }
  flight->Reach(1);

  Items stars = Take(items, [](ePrimitiveRewardType type) { return type == ePrimitiveRewardType::Star; });
  if (!stars.empty()) {
    Signal ended;
    for (const Ref<RewardItemBase>& star : stars) star->PlayAnimFade(1, true);
    StarFlight flyStars{.valStarFly = stars[0]->Amount, .onFirstStar = starLanded, .onComplete = ended.Give(this)};
    flyStars.isForceDisableBg = action.isForceDisableBg;
    StarFlyPopup::Show(stars[0]->object->Position(), flyStars);
    while (!ended) co_await NextFrame();
  }
  flight->Reach(2);

  Items festival = Take(items, [](ePrimitiveRewardType type) { return IsDoubleFestivalType(type); });
  bool hasBoosters = !items.empty();
  bool isHome = MainMenu::IsHomeInFront();
  if (hasBoosters) co_await CRFlyInto(items, isHome ? AreaMenuMain::I->ButtonQuickPlay->object : nullptr);
  flight->Reach(3);
  if (!festival.empty()) {
    Ref<ButtonMainBase> bar = isHome ? AreaMenuMain::I->GetButton(eButtonMainType::Festival) : nullptr;
    if (bar && AreaMenuMain::I->AnimPanelHandler->BringBack()) co_await RealSeconds(0.5);  // it slides in with the others
    co_await CRFlyInto(festival, bar && bar->ActiveInTree() ? bar->object : nullptr);
  }
  flight->Reach(4);
  if (hasBoosters) co_await RealSeconds(0.2);
  while (!coins.empty() && !coinsEnded) co_await NextFrame();
  End(flight);
}

Routine ItemRewardFlyPopup::CRCollect(Items items) {
  Signal ended;
  for (const Ref<RewardItemBase>& item : items) {
    if (item->anim) item->PlayAnimCollect(true, ended.Give(this));
    else *ended.given = true;
  }
  while (!ended) co_await NextFrame();
}

Routine ItemRewardFlyPopup::CRFlyInto(Items items, Ref<Object> button) {
  if (!button) {
    co_await CRCollect(items);
    co_return;
  }
  Signal ended;
  for (size_t i = 0; i < items.size(); i++) {
    Action<> last = i + 1 == items.size() ? ended.Give(this) : Action<>();
    Action<> landed = Do(this, [=, this] {
      PlaySound(eSoundInfoType::bubble_fall);
      if (!button) return last();
      if (vfx) pool->Spawn(vfx, button->Position(), 0, pool->object);
      Bump(button);
      last();
    });
    FlyItem(items[i], int(i), button->Position(), landed);
  }
  while (!ended) co_await NextFrame();
}

// Leans back, then dives.
void ItemRewardFlyPopup::FlyItem(RewardItemBase* item, int index, Vec3 target, Action<> onLanded) {
  Object* body = item->object;
  item->HideGlowEffect();
  Vec3 from = body->LocalPosition(), scale = body->LocalScale();
  Vec2 away = Vec2(from) - object->ToLocal(target);
  float length = away.Length();
  Vec2 back = length > 1e-5f ? away / length * 70 : Vec2();
  Tweens::Sequence()
      .SetTarget(body)
      .SetRealTime()
      .AppendInterval(0.15f * float(index + 1))
      .Append(Tweens::MoveLocal(body, from + Vec3(back.x, back.y, 0), 0.18f).SetEase(eEase::OutQuad))
      .Join(Tweens::Scale(body, scale * 1.1f, 0.18f).SetEase(eEase::OutQuad))
      .AppendInterval(0.15f)
      .Append(Tweens::Move(body, target, 0.5f).SetEase(eEase::InQuad))
      .Join(Tweens::Scale(body, scale * 0.5f, 0.5f).SetEase(eEase::InQuad))
      .OnComplete(Do(item, [=] {
    onLanded();
    Destroy(item->object);
  }));
}
