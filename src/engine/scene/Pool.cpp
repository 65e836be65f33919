/*
 * Lends out copies of templates and takes them back switched off. Between calls an instance stands
 * in one of two lists, spawned or idle, beside the handle of its template; Take and TakeBack move
 * it across. Pools that have woken also share one list, in which they are found by name.
 */
#include "engine/scene/Pool.h"

#include "engine/core/Log.h"
#include "engine/scene/TreeCopier.h"

FIELDS_OF(Pool)

// All pools that have woken, for Pools::Find.
static std::vector<Ref<Pool>> pools;

void Pool::Awake() { pools.push_back(this); }

// An instance that has the template's placement, but is still switched off.
Object* Pool::Take(const Object* original, Object* parent) {
  if (!original) throw MissingReference("Object");
  if (!parent) parent = object;
  Object* taken = nullptr;
  // The instance that was given back last is taken first. Those that were destroyed meanwhile leave the list.
  for (size_t i = idle.size(); i-- > 0 && !taken;) {
    // A destroyed instance passes the next test whatever its template: taken stays null, the entry
    // is erased and the search goes on. Erasing shifts only entries that were already looked at,
    // since i counts down.
    const bool isDestroyed = !idle[i].object;
    if (!isDestroyed && idle[i].original != original->GetHandle()) continue;
    taken = idle[i].object;
    idle.erase(idle.begin() + ptrdiff_t(i));
  }
  if (taken) {
    taken->SetParent(parent, eKeep::LocalPlace);
    TreeCopier::PlaceLike(taken, original);
  } else {
    taken = TreeCopier::CloneAsleep(original, parent);
  }
  // Entered while the object is still switched off, so that TakeBack can already find it when
  // Spawn runs its OnEnable.
  spawned.push_back({original->GetHandle(), taken});
  return taken;
}

Object* Pool::Spawn(const Object* original, Object* parent) {
  Object* taken = Take(original, parent);
  taken->SetActive(true);
  return taken;
}

Object* Pool::Spawn(const Object* original, Vec3 position, float angle, Object* parent) {
  Object* taken = Take(original, parent);
  // Place and angle come before SetActive, so that OnEnable already sees them.
  taken->SetPosition(position);
  taken->SetAngle(angle);
  taken->SetActive(true);
  return taken;
}

void Pool::Prepare(const Object* original, int count) {
  if (!original) return Log::Error("the pool \"" + object->name + "\" can't prepare what has no template");
  const auto isOfTemplate = [&](const Instance& each) { return each.original == original->GetHandle() && each.object; };
  const auto existing = std::ranges::count_if(spawned, isOfTemplate) + std::ranges::count_if(idle, isOfTemplate);
  // With 2 living instances spawned, 1 idle and a count of 5, i runs through 3 and 4 and makes two
  // more.
  for (auto i = existing; i < count; i++) idle.push_back({original->GetHandle(), TreeCopier::CloneAsleep(original, object)});
}

// Gives false when the object isn't spawned.
bool Pool::TakeBack(Handle returned) {
  const auto found = std::ranges::find(spawned, returned, [](const Instance& each) { return each.object.GetHandle(); });
  if (found == spawned.end()) return false;
  const Instance instance = *found;
  spawned.erase(found);
  // Its OnDisable may destroy it, or use this pool. So the instance can be taken again only after that.
  if (instance.object) instance.object->SetActive(false);
  if (instance.object) instance.object->SetParent(object, eKeep::LocalPlace);
  // An instance that was destroyed by its handler goes into the list as well; Take drops the entry
  // when its search meets it.
  idle.push_back(instance);
  return true;
}

void Pool::Despawn(Object* returned) {
  if (!returned || !returned->ActiveSelf()) return;
  const bool isOurs = TakeBack(returned->GetHandle());
  if (!isOurs) Log::Warning("\"" + returned->Path() + "\" is not from the pool \"" + object->name + "\"");
}

void Pool::DespawnAll() {
  // Goes through a copy, since TakeBack erases from the list and handlers may change it, too.
  for (const Instance& instance : std::vector(spawned)) TakeBack(instance.object.GetHandle());
}

std::vector<Object*> Pool::Spawned() const {
  std::vector<Object*> all;
  for (const Instance& instance : spawned)
    if (instance.object) all.push_back(instance.object);
  return all;
}

Pool* Pools::Create(std::string_view name, Object* parent) {
  // Without a parent nothing is searched, so each such call makes a new object, even if the name
  // is in use.
  Object* home = parent ? parent->Find(name) : nullptr;
  if (!home) home = Object::Create(std::string(name), parent);
  return home->GetOrAdd<Pool>();
}

Pool* Pools::Find(std::string_view name) {
  // Destroyed pools must go first, since the loop reads the object of each one. Of several pools
  // with the same name, the one that woke first is found.
  std::erase_if(pools, [](const Ref<Pool>& pool) { return !pool; });
  for (const Ref<Pool>& pool : pools)
    if (pool->object->name == name) return pool;
  return nullptr;
}
