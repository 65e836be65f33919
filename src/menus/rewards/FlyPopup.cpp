#include "menus/rewards/FlyPopup.h"

#include "engine/scene/Pool.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"

FIELDS_OF(FlyPopup, maxCoin, Optional(pool), Optional(piece), config)

void FlyPopup::Flight::Reach(size_t count) {
  while (next < std::min(count, steps.size())) {
    const Action<> step = steps[next];
    next++;  // Counted before it runs, since the step may end the flight.
    step();
  }
}

BaseUIMenu* FlyPopup::OpenFor(const char* identifier, bool isForceDisableBg) {
  BaseUIMenu* open = CanvasManager::IsSpecificUIShown(identifier);
  if (open) return open;
  ShowOptions options;
  options.isShowBlackUI = options.isPlaySound = false;
  options.isForceDisableBg = isForceDisableBg;
  return BaseMenu::Show(identifier, {}, options);
}

FlyPopup::FlightRef FlyPopup::Begin(std::vector<Action<>> steps) {
  auto flight = std::make_shared<Flight>();
  flight->steps = std::move(steps);
  flights.push_back(flight);
  screenOfFlight = object->Size();
  return flight;
}

void FlyPopup::Skip(const std::vector<Action<>>& steps) {
  for (const Action<>& step : steps) step();
}

void FlyPopup::End(const FlightRef& flight, float delay) {
  if (delay > 0) {
    Tweens::DelayedCall(delay, Do(this, [=, this] { End(flight); }));
    return;
  }
  const bool wasFlying = std::erase(flights, flight) > 0;
  if (!wasFlying) return;
  if (flights.empty()) HideQuietly(UIIdentifier);
  flight->Reach(flight->steps.size());
}

void FlyPopup::HideQuietly(const std::string& identifier) {
  BaseMenu::Hide(identifier, {.isUpdateSiblingBlackUI = false, .isPlaySound = false});
}

void FlyPopup::EndAll() {
  std::vector<Ref<FlyPopup>> open;  // A list of its own, since closing changes the one of CanvasManager.
  for (BaseUIMenu* menu : CanvasManager::GetAllOpenedUI()) {
    auto* popup = dynamic_cast<FlyPopup*>(menu);
    if (popup && !popup->IsClosing()) open.push_back(popup);
  }
  for (const Ref<FlyPopup>& popup : open)
    if (popup) HideQuietly(popup->UIIdentifier);
}

// If the window has changed its shape, the counters are elsewhere now, so the flights end.
void FlyPopup::OnRectChange() {
  const bool isFlying = !flights.empty() && !IsClosing();
  if (isFlying && object->Size() != screenOfFlight) HideQuietly(UIIdentifier);
}

void FlyPopup::OnDisable() {
  shown--;
  if (pool) {
    for (Object* flying : pool->Spawned()) Tweens::Kill(flying);  // Otherwise they would land unseen, but with their sounds.
    pool->DespawnAll();
  }
  if (flights.empty()) return;
  RunStepsLater(flights);
  flights.clear();
}

Task<> FlyPopup::RunStepsLater(std::vector<FlightRef> ended) {
  co_await NextFrame();
  for (const FlightRef& flight : ended) flight->Reach(flight->steps.size());
}

void FlyPopup::Bump(Object* target) {
  constexpr float SECONDS = 0.25f;
  // One name for each target: a new bump replaces only an earlier one of the same target.
  const std::string id = "bump " + std::to_string(target->GetHandle().slot);
  Tweens::Kill(id);
  target->SetExtraScale(1.12f);
  Tweens::Field<&Object::ExtraScale, &Object::SetExtraScale>(target, 1, SECONDS).SetEase(eEase::OutBack).SetRealTime().SetId(id);
}

void FlyPopup::Fly(int count, const std::vector<Vec3>& starts, Vec3 end, bool isHalfCurve, Action<int> onLanded) const {
  PieceFlight{pool, piece, config, count, starts, end, isHalfCurve, std::move(onLanded)}.Start();
}
