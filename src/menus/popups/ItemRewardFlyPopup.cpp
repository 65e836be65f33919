// ItemRewardFlyPopup.cpp: copies rewards, and lets each kind fly to its place, one after the other.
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

// Copies the given rewards into this popup and animates the copies, either where the originals
// stand or towards their targets, while a Flight keeps count of how many of the caller's actions
// have run. The way to the targets is one routine that takes kind after kind out of its list.
// Coins and stars are handed to popups of their own, which report back through callbacks, and the
// other kinds are tweened here. A Signal turns such a callback into something that a routine can
// wait for, frame by frame.
FIELDS_OF(ItemRewardFlyPopup, Optional(vfx))

namespace {
using Items = ItemRewardFlyPopup::Items;

void PlaySound(eSoundInfoType sound) {
  if (SoundController::I) SoundController::I->PlaySound(sound);
}

void PlayGetSound() {
  if (SoundController::I) SoundController::I->PlayTapSound(eSoundInfoType::common_getitem);
}

// Entries are tested because this also runs at the end of a flight, when an original may be gone.
void ShowItems(const Items& items, bool show) {
  for (const Ref<RewardItemBase>& item : items)
    if (item) item->SetActive(show);
}

// Lets a routine wait for an action: `Setter` makes the action, and `IsSet` answers whether it has run.
class Signal {
 public:
  Action<> Setter(const Tracked* owner) const {
    return Do(owner, [isSet = isSet] { *isSet = true; });
  }
  void Set() { *isSet = true; }
  bool IsSet() const { return *isSet; }

 private:
  // Shared, not a plain bool: the action keeps the flag alive, so it may still run after the
  // routine that waited has ended.
  std::shared_ptr<bool> isSet = std::make_shared<bool>(false);
};

// Moves the items of one kind out of the list.
Items TakeKind(Items& items, bool (*isOfKind)(ePrimitiveRewardType)) {
  // The order is kept in both lists: from coin, star, coin, the test for coins returns both coins
  // and leaves the star. So the first element taken is the first of its kind that the caller gave.
  // Entries must not be null.
  Items taken, others;
  for (const Ref<RewardItemBase>& item : items) {
    if (isOfKind(item->Type)) taken.push_back(item);
    else others.push_back(item);
  }
  items = others;
  return taken;
}

bool IsStar(ePrimitiveRewardType type) { return type == ePrimitiveRewardType::Star; }
}  // namespace

RewardItemBase* ItemRewardFlyPopup::Copy(const RewardItemBase* item) {
  RewardItemBase* copy = Instantiate(item, object);
  copies.push_back(copy->object);
  // The copy hangs under this popup and not beside the original, so its place, angle and scale are
  // taken over from there.
  copy->object->SetPosition(item->object->Position());
  copy->object->SetAngle(item->object->Angle());
  copy->object->SetLocalScale(item->GetScaleHasFollowScaleUI());
  copy->SetTextAmount("");  // A flying number would only be in the way.
  return copy;
}

// Copies that have landed were destroyed by FlyItem already, hence the test. Those still on their
// way when the popup goes are removed here.
void ItemRewardFlyPopup::OnDisable() {
  for (const Ref<Object>& copy : copies)
    if (copy) Destroy(copy);
  copies.clear();
  FlyPopup::OnDisable();
}

void ItemRewardFlyPopup::HideAndForceStopAnimFly() {
  BaseMenu::Hide(identifier, {.isUpdateSiblingBlackUI = false, .isPlaySound = false});
}

// ---- Where the rewards stand

void ItemRewardFlyPopup::ShowFly(const Items& flyItems, float delayTime, bool isSpawnNew, Action<> onClaimReward,
                                 Action<> onComplete) {
  // Its owner is the CanvasManager, not the popup, so that bringing the originals back doesn't
  // hang on the popup's own life.
  Action<> showAgain = Do(CanvasManager::I.Get(), [=] {
    if (!isSpawnNew) ShowItems(flyItems, true);
  });
  auto* popup = flyItems.empty() ? nullptr : Open<ItemRewardFlyPopup>(false);
  // The originals haven't been hidden yet at this point, so showAgain isn't among the skipped
  // actions.
  if (!popup) return Skip({onClaimReward, onComplete});
  PlayGetSound();
  FlightRef flight = popup->Begin({onClaimReward, showAgain, onComplete});
  Action<> end = Do(popup, [=] {
    // Reach(1) covers the first step, onClaimReward. Showing the originals again and onComplete
    // are left to End.
    flight->Reach(1);
    popup->End(flight, delayTime);
  });
  for (size_t i = 0; i < flyItems.size(); i++) {
    RewardItemBase* copy = popup->Copy(flyItems[i]);
    // One copy alone carries `end`, or the flight would be ended once per item. If that copy has
    // no animation, nothing would call back, so `end` is called directly.
    const bool isLast = i + 1 == flyItems.size();
    if (copy->anim) copy->PlayAnimCollect(true, isLast ? end : Action<>());
    else if (isLast) end();
  }
  // Comes after the loop, so that the copies are taken while the originals are still shown.
  if (!isSpawnNew) ShowItems(flyItems, false);
}

// ---- To their places

// The steps of a flight to the targets, by the number of steps that have run when each is done: see FlyPopup::Flight::Reach.
enum : size_t { COINS_LANDED = 1, STARS_LANDED, BOOSTERS_LANDED, FESTIVAL_LANDED };

void ItemRewardFlyPopup::ShowFlyToTarget(const Items& flyItems, const ItemFlyAction& action) {
  // The order must match the enum above: Reach(STARS_LANDED), which is 2, covers onClaimCoin and
  // onClaimStar. onComplete has no value there and is left to End.
  const std::vector<Action<>> steps = {action.onClaimCoin, action.onClaimStar, action.onClaimBooster, action.onClaimDoubleFestival,
                                       action.onComplete};
  auto* popup = flyItems.empty() ? nullptr : Open<ItemRewardFlyPopup>(true);
  if (!popup) return Skip(steps);
  PlayGetSound();
  Items flying;
  for (const Ref<RewardItemBase>& item : flyItems) flying.push_back(popup->Copy(item));
  popup->StartRoutine(popup->CRFlyToTarget(flying, action, popup->Begin(steps)));
}

// The list is taken by value because it shrinks with each kind. The calls of Reach outside the
// conditions also serve kinds that are absent: with boosters alone, the actions for coins and
// stars run before the boosters set off.
Routine ItemRewardFlyPopup::CRFlyToTarget(Items items, ItemFlyAction action, FlightRef flight) {
  constexpr float FADING_SECONDS = 1;
  const Items coins = TakeKind(items, &IsCoinType);
  // The coins may still be flying while the later kinds are under way. This is what keeps End back
  // until they have finished.
  Signal areCoinsOver;
  if (!coins.empty()) {
    for (const Ref<RewardItemBase>& coin : coins) coin->PlayAnimFade(FADING_SECONDS, true);
    CoinFlyAction flyCoins{.StartPos = coins[0]->CoinPos(),
                           .OnFirstCoin = Do(this, [=] { flight->Reach(COINS_LANDED); }),
                           .OnComplete = areCoinsOver.Setter(this)};
    flyCoins.isForceDisableBg = action.isForceDisableBg;
    CoinFlyPopup::Show(flyCoins);
    while (flight->next < COINS_LANDED) co_await NextFrame();  // The next kind sets off when the first coin lands.
  }
  flight->Reach(COINS_LANDED);

  const Items stars = TakeKind(items, &IsStar);
  if (!stars.empty()) co_await CRFlyStars(stars, action.isForceDisableBg, flight);
  flight->Reach(STARS_LANDED);

  const Items festival = TakeKind(items, &IsDoubleFestivalType);
  // Coins, stars and festival items have been taken out by now, so whatever is left counts as a
  // booster.
  const bool hasBoosters = !items.empty();
  const bool isHome = MainMenu::IsHomeInFront();
  Ref<Object> playButton = isHome ? AreaMenuMain::I->ButtonQuickPlay->object : nullptr;
  if (hasBoosters) co_await CRFlyInto(items, playButton);
  flight->Reach(BOOSTERS_LANDED);

  if (!festival.empty()) {
    constexpr double PANEL_SECONDS = 0.5;  // until the side panels have slid in
    Ref<ButtonMainBase> bar = isHome ? AreaMenuMain::I->GetButton(eButtonMainType::Festival) : nullptr;
    const bool isSlidingIn = bar && AreaMenuMain::I->AnimPanelHandler->BringBack();
    if (isSlidingIn) co_await RealSeconds(PANEL_SECONDS);
    // Looked up after the wait, because CRFlyInto reads the position once for each item as it
    // starts, and a bar that is still sliding would be missed. Without a visible bar the items are
    // collected where they stand.
    Ref<Object> target = bar && bar->ActiveInTree() ? bar->object : nullptr;
    co_await CRFlyInto(festival, target);
  }
  flight->Reach(FESTIVAL_LANDED);

  constexpr double SECONDS_AFTER_BOOSTERS = 0.2;
  if (hasBoosters) co_await RealSeconds(SECONDS_AFTER_BOOSTERS);
  while (!coins.empty() && !areCoinsOver.IsSet()) co_await NextFrame();
  End(flight);
}

Routine ItemRewardFlyPopup::CRFlyStars(Items stars, bool isForceDisableBg, FlightRef flight) {
  constexpr float FADING_SECONDS = 1;
  Signal isOver;
  for (const Ref<RewardItemBase>& star : stars) star->PlayAnimFade(FADING_SECONDS, true);
  StarFlight flyStars{.valStarFly = stars[0]->Amount,
                      .onFirstStar = Do(this, [=] { flight->Reach(STARS_LANDED); }),
                      .onComplete = isOver.Setter(this)};
  flyStars.isForceDisableBg = isForceDisableBg;
  StarFlyPopup::Show(stars[0]->object->Position(), flyStars);
  while (!isOver.IsSet()) co_await NextFrame();
}

Routine ItemRewardFlyPopup::CRCollect(Items items) {
  // The list must not be empty, since then nothing would set the flag and the wait would not end.
  // The callers check that.
  Signal isOver;
  for (const Ref<RewardItemBase>& item : items) {
    if (item->anim) item->PlayAnimCollect(true, isOver.Setter(this));
    else isOver.Set();
  }
  while (!isOver.IsSet()) co_await NextFrame();
}

Routine ItemRewardFlyPopup::CRFlyInto(Items items, Ref<Object> button) {
  if (!button) {
    co_await CRCollect(items);
    co_return;
  }
  Signal isOver;
  for (size_t i = 0; i < items.size(); i++) {
    const bool isLast = i + 1 == items.size();
    // The last item starts last and all take equally long, so its landing ends the wait for the
    // whole list.
    Action<> afterLanding = isLast ? isOver.Setter(this) : Action<>();
    Action<> onLanded = Do(this, [=, this] {
      PlaySound(eSoundInfoType::bubble_fall);
      // Tested again because the button may have gone during the flight. afterLanding runs in
      // either case, or the routine would wait on.
      if (button) {
        if (vfx) pool->Spawn(vfx, button->Position(), 0, pool->object);
        Bump(button);
      }
      afterLanding();
    });
    FlyItem(items[i], int(i), button->Position(), onLanded);
  }
  while (!isOver.IsSet()) co_await NextFrame();
}

// The reward first moves back a little, away from its target, then dives there.
void ItemRewardFlyPopup::FlyItem(RewardItemBase* item, int index, Vec3 target, Action<> onLanded) {
  constexpr float WAY_BACK = 70, SECONDS_BACK = 0.18f, SECONDS_TO_DIVE = 0.5f;
  // Item i starts after 0.15 * (i + 1) seconds and then needs 0.18 + 0.15 + 0.5 = 0.83. Three
  // items thus land after 0.98, 1.13 and 1.28 seconds.
  constexpr float SECONDS_BETWEEN_ITEMS = 0.15f, SECONDS_BEFORE_DIVE = 0.15f;
  Object* body = item->object;
  item->HideGlowEffect();
  // Both scales of the flight refer to this one, not to each other: 0.8 grows to 0.88, then
  // shrinks to 0.4.
  const Vec3 from = body->LocalPosition(), scale = body->LocalScale();
  // The target is brought into the popup's space, in which the local position of the copy is
  // given. The result points from the target to the item.
  const Vec2 away = Vec2(from) - object->ToLocal(target);
  const float distance = away.Length();
  // Guards the division. An item that is already at its target has no direction to move back in.
  // Otherwise, 300 to the right of the target gives a step of (70, 0).
  const bool isAtTarget = distance <= 1e-5f;
  const Vec2 back = isAtTarget ? Vec2() : away / distance * WAY_BACK;
  Tweens::Sequence()
      .SetTarget(body)
      .SetRealTime()
      .AppendInterval(SECONDS_BETWEEN_ITEMS * float(index + 1))
      .Append(Tweens::MoveLocal(body, from + Vec3(back.x, back.y, 0), SECONDS_BACK).SetEase(eEase::OutQuad))
      .Join(Tweens::Scale(body, scale * 1.1f, SECONDS_BACK).SetEase(eEase::OutQuad))
      .AppendInterval(SECONDS_BEFORE_DIVE)
      .Append(Tweens::Move(body, target, SECONDS_TO_DIVE).SetEase(eEase::InQuad))
      .Join(Tweens::Scale(body, scale * 0.5f, SECONDS_TO_DIVE).SetEase(eEase::InQuad))
      .OnComplete(Do(item, [=] {
    onLanded();
    Destroy(item->object);
  }));
}
