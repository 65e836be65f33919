// ItemRewardFlyPopup.cpp: copies rewards, and lets each kind fly to its place, one after the other.
#include "menus/rewards/ItemRewardFlyPopup.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/scene/Pool.h"
#include "framework/menus/CanvasManager.h"
#include "framework/sound/SoundController.h"
#include "menus/greeting/HomeFlights.h"
#include "menus/rewards/CoinFlyPopup.h"
#include "menus/rewards/RewardItemBase.h"
#include "menus/rewards/StarFlyPopup.h"

FIELDS_OF(ItemRewardFlyPopup, Optional(vfx))

namespace {
using Items = ItemRewardFlyPopup::Items;

void PlayGetSound() {
  if (SoundController::I) SoundController::I->PlayTapSound(eSoundInfoType::common_getitem);
}

void ShowItems(const Items& items, bool show) {
  for (const Ref<RewardItemBase>& item : items)
    if (item) item->SetActive(show);
}

// Moves the items of one kind out of the list.
Items TakeKind(Items& items, bool (*isOfKind)(ePrimitiveRewardType)) {
  // Both lists keep the order of the items, so coins[0] in CRFlyToTarget is the first coin that
  // was passed in.
  Items taken, others;
  for (const Ref<RewardItemBase>& item : items) {
    if (isOfKind(item->Type)) taken.push_back(item);
    else others.push_back(item);
  }
  items = others;
  return taken;
}

bool IsStar(ePrimitiveRewardType type) { return type == ePrimitiveRewardType::Star; }

void FadeOut(const Items& items) {
  constexpr float SECONDS = 1;
  for (const Ref<RewardItemBase>& item : items) item->PlayAnimFade(SECONDS, true);
}

// Counts what hasn't landed yet. Each of the things gets an action of `Expect`, and `co_await landings.All()` waits for them.
class Landings {
 public:
  // Counts at once, before the thing sets off, so that All can't see zero too early. The action
  // shares the counter, and so may outlive this object. It must run exactly once: a second run
  // would take away the count of another thing.
  Action<> Expect(const Tracked* owner) {
    (*missing)++;
    return Do(owner, [missing = missing] { (*missing)--; });
  }
  auto All() const {
    // Holds only a plain pointer to the counter, so the Landings must live until the wait is over.
    // As a local of the waiting routine it does.
    return Until([missing = missing.get()] { return *missing == 0; });
  }

 private:
  std::shared_ptr<int> missing = std::make_shared<int>(0);
};
}  // namespace

// Makes a copy under this popup with the place, angle and scale of the original, and notes it in
// `copies`, so that OnDisable can clear it away.
RewardItemBase* ItemRewardFlyPopup::Copy(const RewardItemBase* item) {
  RewardItemBase* copy = Instantiate(item, object);
  copies.push_back(copy->object);
  copy->object->SetPosition(item->object->Position());
  copy->object->SetAngle(item->object->Angle());
  copy->object->SetLocalScale(item->GetScaleHasFollowScaleUI());
  copy->SetTextAmount("");  // A flying number would only be in the way.
  return copy;
}

Items ItemRewardFlyPopup::CopyAll(const Items& items) {
  Items all;
  for (const Ref<RewardItemBase>& item : items) all.push_back(Copy(item));
  return all;
}

void ItemRewardFlyPopup::OnDisable() {
  // Dive destroys its copy after the landing, so some refs may be empty by now.
  for (const Ref<Object>& copy : copies)
    if (copy) Destroy(copy);
  copies.clear();
  FlyPopup::OnDisable();
}

void ItemRewardFlyPopup::HideAndForceStopAnimFly() { HideQuietly(identifier); }

// ---- Where the rewards stand

void ItemRewardFlyPopup::ShowFly(const Items& flyItems, const ItemShow& show) {
  // Bound to CanvasManager instead of the popup, because it may run one frame after the popup was
  // switched off.
  Action<> showAgain = Do(CanvasManager::I.Get(), [flyItems, wereHidden = !show.isSpawnNew] {
    if (wereHidden) ShowItems(flyItems, true);
  });
  auto* popup = flyItems.empty() ? nullptr : Open<ItemRewardFlyPopup>(false);
  if (!popup) return Skip({show.onClaimReward, show.onComplete});
  PlayGetSound();
  // The originals come back before onComplete runs, also when the flight is cut short, because
  // their return is a step of its own.
  FlightRef flight = popup->Begin({show.onClaimReward, showAgain, show.onComplete});
  Action<> end = Do(popup, [popup, flight, delay = show.delayTime] {
    flight->ReachFirst();
    popup->End(flight, delay);
  });
  const Items copies = popup->CopyAll(flyItems);
  if (!show.isSpawnNew) ShowItems(flyItems, false);
  for (const Ref<RewardItemBase>& copy : copies) {
    // Only the last copy carries the end of the flight; the others just play. If the last one has
    // no animation, the flight ends at once, after `delayTime`.
    const bool isLast = copy == copies.back();
    if (copy->anim) copy->PlayAnimCollect(true, isLast ? end : Action<>());
    else if (isLast) end();
  }
}

// ---- To their places

// The steps of a flight to the targets, by the number of steps that have run when each is done: see FlyPopup::Flight::Reach.
enum : size_t { COINS_LANDED = 1, STARS_LANDED, BOOSTERS_LANDED, FESTIVAL_LANDED };

void ItemRewardFlyPopup::ShowFlyToTarget(const Items& flyItems, const ItemFlyAction& action) {
  // The order must match the enum above: Reach(COINS_LANDED) runs one step, Reach(FESTIVAL_LANDED)
  // the first four. The fifth, onComplete, is left to End.
  const std::vector<Action<>> steps = {action.onClaimCoin, action.onClaimStar, action.onClaimBooster, action.onClaimDoubleFestival,
                                       action.onComplete};
  auto* popup = flyItems.empty() ? nullptr : Open<ItemRewardFlyPopup>(true);
  if (!popup) return Skip(steps);
  PlayGetSound();
  popup->StartRoutine(popup->CRFlyToTarget(popup->CopyAll(flyItems), action, popup->Begin(steps)));
}

// Sends the kinds off one after the other: coins, stars, boosters, festival. Each Reach runs what
// is still due up to that kind, so a kind that is missing still gets its step, in its turn, and
// one that has been reported already isn't reported twice.
Routine ItemRewardFlyPopup::CRFlyToTarget(Items items, ItemFlyAction action, FlightRef flight) {
  const Items coins = TakeKind(items, &IsCoinType), stars = TakeKind(items, &IsStar);
  // Boosters are simply what remains, so a reward of any other type flies to the play button too.
  const Items balls = TakeKind(items, &IsDoubleFestivalType), boosters = items;

  Landings coinsOver;
  if (coins.empty()) {
    // Without coins the step runs right away, and the wait below is over at once.
    flight->Reach(COINS_LANDED);
  } else {
    FadeOut(coins);
    CoinFlyPopup::Show({.StartPos = coins[0]->CoinPos(),
                        .OnFirstCoin = Do(this, [=] { flight->Reach(COINS_LANDED); }),
                        .OnComplete = coinsOver.Expect(this),
                        .isForceDisableBg = action.isForceDisableBg});
  }
  // The next kind sets off when the first coin lands, while the others still fly.
  co_await Until([&flight] { return flight->next >= COINS_LANDED; });

  if (!stars.empty()) co_await CRFlyStars(stars, action.isForceDisableBg, flight);
  flight->Reach(STARS_LANDED);

  const Ref<Object> playButton = HomeFlights::BoosterTarget();
  if (!boosters.empty()) co_await CRFlyInto(playButton, boosters);
  flight->Reach(BOOSTERS_LANDED);

  if (!balls.empty()) co_await CRFlyFestival(balls);
  flight->Reach(FESTIVAL_LANDED);

  constexpr double SECONDS_AFTER_BOOSTERS = 0.2;
  if (!boosters.empty()) co_await RealSeconds(SECONDS_AFTER_BOOSTERS);
  // The coins fly in a popup of their own and may still be counting. The wait keeps onComplete
  // from running before they are done.
  co_await coinsOver.All();
  End(flight);
}

Routine ItemRewardFlyPopup::CRFlyStars(Items stars, bool isForceDisableBg, FlightRef flight) {
  FadeOut(stars);
  int count = 0;
  // Two items with 2 and 3 stars make one flight of 5, which starts at the first item.
  for (const Ref<RewardItemBase>& star : stars) count += star->Amount;
  Landings starsOver;
  const StarFlight flyStars{.valStarFly = count,
                            .onFirstStar = Do(this, [=] { flight->Reach(STARS_LANDED); }),
                            .onComplete = starsOver.Expect(this),
                            .isForceDisableBg = isForceDisableBg};
  StarFlyPopup::Show(stars[0]->object->Position(), flyStars);
  co_await starsOver.All();
}

Routine ItemRewardFlyPopup::CRFlyFestival(Items balls) {
  co_await HomeFlights::CRBringFestivalBack();
  // Asked for only after the wait above, so that the place is the one the festival has after its
  // return.
  const Ref<Object> bar = HomeFlights::FestivalTarget();
  co_await CRFlyInto(bar, balls);
}

// Each item takes one of three ways: with a target it dives there, without one it plays its
// collecting animation in place, and without an animation it counts as landed at once. All three
// run `landed`, so the wait at the end is also over for an empty list.
Routine ItemRewardFlyPopup::CRFlyInto(Ref<Object> target, Items items) {
  Landings landings;
  for (size_t i = 0; i < items.size(); i++) {
    RewardItemBase* item = items[i];
    const Action<> landed = landings.Expect(this);
    if (target) {
      Dive(item, int(i), target->Position(), Do(this, [=, this] {
        // The target may have gone during the dive. Then the effect is left out, but the landing
        // still counts.
        if (target) LandOn(target);
        landed();
      }));
    } else if (item->anim) {
      item->PlayAnimCollect(true, landed);
    } else {
      landed();
    }
  }
  co_await landings.All();
}

void ItemRewardFlyPopup::LandOn(Object* target) {
  if (SoundController::I) SoundController::I->PlaySound(eSoundInfoType::bubble_fall);
  if (vfx) pool->Spawn(vfx, target->Position(), 0, pool->object);
  Bump(target);
}

// The reward first moves back a little, away from its target, then dives there.
void ItemRewardFlyPopup::Dive(RewardItemBase* item, int index, Vec3 target, Action<> onLanded) {
  constexpr float WAY_BACK = 70, SECONDS_BACK = 0.18f, SECONDS_TO_DIVE = 0.5f;
  constexpr float SECONDS_BETWEEN_ITEMS = 0.15f, SECONDS_BEFORE_DIVE = 0.15f;
  Object* body = item->object;
  item->HideGlowEffect();
  const Vec3 from = body->LocalPosition(), scale = body->LocalScale();
  // Points from the target to the reward, in the popup's own coordinates. With the reward at (0,
  // 0) and the target at (0, 300), it is (0, -300), and `back` becomes (0, -70).
  const Vec2 away = Vec2(from) - object->ToLocal(target);
  const float distance = away.Length();
  // A reward that is already at its target has no direction, and dividing by its distance would
  // give no usable number. It then stays in place before the dive.
  const bool isAtTarget = distance <= 1e-5f;
  const Vec2 back = isAtTarget ? Vec2() : away / distance * WAY_BACK;
  // The index staggers the rewards: the first sets off after 0.15 s, the second after 0.3 s.
  // Moving back, pausing and diving take 0.18 + 0.15 + 0.5 = 0.83 s, so they land after 0.98 s and
  // 1.13 s. Both scales refer to the size at the start, not to each other.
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
