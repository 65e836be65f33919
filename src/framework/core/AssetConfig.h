// AssetConfig.h: base of configurations that exist once. Each is read from the file assets/Configs/<Type>.json.
//
//   BallConfig::I->GetConfig(0)
//
// The first use of `I` loads the file. If there is none, `I` is empty, and the log says so.
#pragma once
#include "engine/types/Fields.h"

// Null if there is no such file.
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
  // Replaces the configuration. With null, the next use takes that of the game's assets again, with all that was changed in it.
  static void Set(Res<T> config) { instance = config; }

 private:
  static inline Res<T> instance;
};
