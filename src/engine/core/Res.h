// Res.h: a shared resource, such as a sprite, a sound or a font.
//
//   Res<Sprite> icon = Resources::Load<Sprite>("Sprites/Coin");
//
// All that use a resource share one copy of it. Resources.h tells how to load them.
#pragma once
#include <concepts>
#include <memory>
#include <string>

#include "engine/core/Ref.h"

// Base of all that is loaded once and shared: sprites, sounds, clips, fonts, materials, configuration.
class Resource {
 public:
  virtual ~Resource() = default;
  std::string name;  // its path in the folder of assets, without extension
};

// A resource, or none. Like a Ref, it throws MissingReference when `->` or `*` is used on none.
template <class T>
class Res {
 public:
  Res() = default;
  Res(std::nullptr_t) {}
  Res(std::shared_ptr<T> resource) : resource(std::move(resource)) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Res(const Res<U>& other) : resource(other.Shared()) {}

  T* Get() const { return resource.get(); }
  T* operator->() const {
    if (!resource) throw MissingReference(PrettyTypeName<T>());
    return resource.get();
  }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return bool(resource); }
  // The same resource, not an equal one.
  bool operator==(const Res& other) const { return resource == other.resource; }
  const std::shared_ptr<T>& Shared() const { return resource; }

 private:
  std::shared_ptr<T> resource;
};
