// Tells components once a frame which colliders have begun or ceased to touch.
#include <array>

#include "engine/core/Engine.h"
#include "engine/physics/Shapes.h"
#include "engine/scene/FrameCalls.h"

namespace {
using namespace Shapes;

// By layer, a mask of the layers with which its colliders have contacts.
std::array<uint32_t, 32> contactMasks = [] {
  std::array<uint32_t, 32> masks;
  masks.fill(ALL_LAYERS);
  return masks;
}();

// A component that is to hear that a collider of its object touches another one.
struct Contact {
  Ref<Component> listener;
  Ref<Collider> other;
  float gap = 0;
  bool operator==(const Contact& contact) const {
    return listener.GetHandle() == contact.listener.GetHandle() && other.GetHandle() == contact.other.GetHandle();
  }
};
std::vector<Contact> contacts, lastContacts;  // of this frame, and of the one before it

bool Contains(const std::vector<Contact>& list, const Contact& contact) {
  return std::find(list.begin(), list.end(), contact) != list.end();
}

void FindContactsOf(const Ref<Component>& listener) {
  const Object* object = listener->object;
  const uint32_t mask = contactMasks[IndexOfLayer(object->physicsLayer)];
  const size_t first = contacts.size();
  for (uint32_t own = object->collider; own != 0; own = At(own).next) {
    const Circle& around = At(own).around;
    ForEachNear(around, {}, 0, [&](uint32_t place) {
      Collider* other = At(place).collider;
      if (other->object == object || !IsOnLayerOf(other, mask)) return;
      const bool isTriggerAmongThem = other->isTrigger || At(own).collider->isTrigger;
      if (!isTriggerAmongThem || !DoTouch(own, place)) return;
      const Contact contact{listener, other, FindNearest(place, around.center).gap};
      if (!Contains(contacts, contact)) contacts.push_back(contact);
    });
  }
  // The nearest one comes first. The places of shapes depend on what was there before, and replays must play alike.
  std::stable_sort(contacts.begin() + ptrdiff_t(first), contacts.end(),
                   [](const Contact& a, const Contact& b) { return a.gap < b.gap; });
}

// Handlers may disable or destroy anything, so all is looked at again before each call.
void TellContact(const Contact& contact, void (Component::*handler)(Collider*)) {
  if (!contact.listener || !contact.listener->Running() || !contact.other) return;
  Guarded("a contact handler", [&] { (contact.listener.Get()->*handler)(contact.other); });
}

void StepContacts() {
  UpdateMoved();
  std::swap(contacts, lastContacts);
  contacts.clear();
  for (const Ref<Component>& listener : FrameCalls::TriggerHandlers())
    if (listener && !listener->object->Ending()) FindContactsOf(listener);

  for (const Contact& contact : lastContacts)
    if (!Contains(contacts, contact)) TellContact(contact, &Component::OnTriggerExit);
  for (const Contact& contact : contacts) {
    if (Contains(lastContacts, contact)) continue;
    const bool isStillThere = contact.other && contact.other->Running();
    if (isStillThere) TellContact(contact, &Component::OnTriggerEnter);
  }
}
Engine::Step stepContacts(ePhase::Physics, &StepContacts);
}  // namespace

void Physics::SetContacts(int layer, int otherLayer, bool on) {
  const auto set = [&](int a, int b) {
    uint32_t& mask = contactMasks[IndexOfLayer(a)];
    if (on) mask |= BitOfLayer(b);
    else mask &= ~BitOfLayer(b);
  };
  set(layer, otherLayer);
  set(otherLayer, layer);
}
