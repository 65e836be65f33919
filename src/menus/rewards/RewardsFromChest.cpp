/*
 * Brings reward pictures to their places, either directly or by a staggered flight out of a chest.
 * Both ways match items to places by index through PlaceAt. FlyOut sorts the items only after that
 * match, so the kind of reward changes when an item sets off, not where it lands.
 */
#include "menus/rewards/RewardsFromChest.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/tweens/Tween.h"
#include "menus/rewards/RewardItemBase.h"

// `places` must hold at least one entry. With two places, items 1, 2 and 3 all get place 1.
static Vec3 PlaceAt(const std::vector<Vec3>& places, size_t index) { return places[std::min(index, places.size() - 1)]; }

void RewardsFromChest::ShowAt(const Items& items, const std::vector<Vec3>& places) {
  for (size_t i = 0; i < items.size(); i++) {
    const Vec3 place = PlaceAt(places, i);
    const Vec2 inWorld = items[i]->object->Parent()->ToWorld(place);
    items[i]->PlayAnimShow({inWorld.x, inWorld.y, 0}, place, 0);
  }
}

// The rewards come out in this order: what players like best comes last.
enum class eAppearance { Coins, Things, Times, Cards };
// The order of the checks counts: a coin type that is added as time ranks with Times, not Coins.
static eAppearance AppearanceOf(const RewardItemBase& item) {
  if (item.Stays()) return eAppearance::Cards;
  if (IsAddTime(item.AddType)) return eAppearance::Times;
  return IsCoinType(item.Type) ? eAppearance::Coins : eAppearance::Things;
}

// The reward flies out of the chest in an arc.
static void FlyInArc(RewardItemBase* item, Vec3 chest, Vec3 to, float delay) {
  constexpr float HEIGHT_OF_ARC = 110, PART_OF_WAY_AT_TOP = 0.7f, SECONDS = RewardsFromChest::SECONDS_OF_FLIGHT;
  Object* body = item->object;
  const float scale = body->LocalScale().x;
  const Vec3 start = body->Parent()->ToLocal(chest);
  // The top lies 70% along the way and 110 above the higher end: from x 0 to x 100 it is at x 70.
  const Vec3 top = {start.x + (to.x - start.x) * PART_OF_WAY_AT_TOP, std::max(start.y, to.y) + HEIGHT_OF_ARC, 0};
  body->SetLocalPosition(start);
  // Until its delay has passed, the item waits in the chest at scale 0, unseen.
  body->SetLocalScale(0);
  Tweens::PathLocal(body, {top, to}, SECONDS).SetEase(eEase::OutSine).SetDelay(delay).SetRealTime();
  Tweens::Scale(body, scale, SECONDS).SetEase(eEase::OutBack).SetDelay(delay).SetRealTime();
}

float RewardsFromChest::FlyOut(const Items& items, const std::vector<Vec3>& places, Vec3 chest) {
  constexpr float SECONDS_BETWEEN_ITEMS = 0.05f;
  struct Flight {
    RewardItemBase* item;
    Vec3 place;
  };
  std::vector<Flight> flights;
  for (size_t i = 0; i < items.size(); i++) flights.push_back({items[i], PlaceAt(places, i)});
  // The sort is stable, so rewards of the same kind keep the order of `items`.
  std::ranges::stable_sort(flights, {}, [](const Flight& flight) { return AppearanceOf(*flight.item); });
  for (size_t i = 0; i < flights.size(); i++) FlyInArc(flights[i].item, chest, flights[i].place, float(i) * SECONDS_BETWEEN_ITEMS);
  // This leaves out the flight itself: four items give 0.15, and the last lands SECONDS_OF_FLIGHT
  // later.
  return flights.empty() ? 0 : float(flights.size() - 1) * SECONDS_BETWEEN_ITEMS;
}
