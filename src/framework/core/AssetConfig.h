// AssetConfig.h: fixed configuration that exists once, from assets/Configs/<Type>.json.
//
//   BallConfig::I->GetConfig(0)
//
// `I` loads it on first use. Without a file it reads as none, with a log line.
#pragma once
#include "engine/core/Fields.h"

// None, with a log line, when there is no such file.
std::shared_ptr<Resource> LoadConfig(const std::string& type);

template <class T>
struct ConfigOf {
  T* Get() const { return T::FindInstance(); }
  explicit operator bool() const { return Get() != nullptr; }
  T* operator->() const {
    T* config = Get();
    if (!config) throw MissingReference(PrettyTypeName<T>());
    return config;
  }
  T& operator*() const { return *operator->(); }
};

template <class T>
class AssetConfig : public Resource {
 public:
  static constexpr ConfigOf<T> I{};

  static T* FindInstance() {
    if (!instance) instance = std::static_pointer_cast<T>(LoadConfig(T::StaticType().name));
    return instance.Get();
  }
  // Another one in its place, or none to load it anew.
  static void Set(Res<T> config) { instance = config; }

 private:
  static inline Res<T> instance;
};
