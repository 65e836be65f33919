// MenuParams.h: the parameters with which a menu is opened: a list of values of any types. Only the menu itself knows what
// stands at which place. Others call its function Show, which takes the parameters by name: GuideToMainPopup::Show({.target
// = tab, .onHome = Do(this, …)});
//
//   void GuideToMainPopup::Show(const Way& way) { BaseMenu::Show(identifier, {way.onHome, way.target}); }
//   void GuideToMainPopup::Init(const MenuParams& initParams) {
//     if (!initParams) return;   // No list was given. (MenuParams::Empty() is an empty one.)
//     onHome = initParams.Get<Action<>>(0);
//     target = initParams.As<Object>(1);
//   }
//
// A value must be read as the type with which it was given: an int can't be read as a float or an enumeration. Three kinds
// are converted: any text becomes a std::string, a callback without arguments becomes an Action<>, and objects and
// components can be read as any of their base classes, as in initParams.As<Button>(1). A callback with arguments is passed
// as Action<bool>(Do(…)).
//
// Scripts and tools only have texts. MenuParam::Written("5") takes the type that its reader asks for.
#pragma once
#include <any>
#include <cassert>
#include <initializer_list>
#include <memory>
#include <optional>

#include "engine/core/Event.h"
#include "engine/types/Fields.h"

class MenuParams;

class MenuParam {
 public:
  MenuParam() = default;
  template <class T>
    requires(!std::is_same_v<std::decay_t<T>, MenuParam> && !std::is_same_v<std::decay_t<T>, MenuParams>)
  MenuParam(T&& given) {
    using V = std::decay_t<T>;
    if constexpr (std::is_null_pointer_v<V>) return;
    else if constexpr (requires { V::FromHandle(Handle()); }) target = Ref<Tracked>::FromHandle(given.GetHandle());
    else if constexpr (std::is_convertible_v<V, const Tracked*>) target = static_cast<const Tracked*>(given);
    else if constexpr (std::is_convertible_v<V, std::string_view>) value = std::string(std::string_view(given));
    else if constexpr (std::is_convertible_v<V, Action<>>) value = Action<>(std::forward<T>(given));
    else value = std::forward<T>(given);
    static_assert(!std::is_pointer_v<V> || std::is_convertible_v<V, const Tracked*> || std::is_convertible_v<V, std::string_view>,
                  "a pointer would not last: pass the value or a shared_ptr");
  }

  static MenuParam Written(std::string text) {
    MenuParam param;
    param.written = std::move(text);
    return param;
  }

  // Was a value or an object given? A text for scripts is none, since it takes any type.
  bool HasType() const { return !written && (value.has_value() || target); }

  // Null if the value has another type, or if it is an object that was destroyed.
  template <class T>
  T* As() const {
    if constexpr (std::is_base_of_v<Tracked, T> || std::is_abstract_v<T>) return dynamic_cast<T*>(target.Get());
    else {
      if constexpr (std::is_default_constructible_v<T>)
        if (T made{}; written && !std::any_cast<T>(&value) && FromText(*written, made)) value = std::move(made);
      return const_cast<T*>(std::any_cast<T>(&value));
    }
  }

 private:
  Ref<Tracked> target;
  mutable std::any value;
  std::optional<std::string> written;
};

class MenuParams {
 public:
  MenuParams() = default;
  MenuParams(std::initializer_list<MenuParam> list) : MenuParams(std::vector<MenuParam>(list)) {}
  explicit MenuParams(std::vector<MenuParam> list) : values(std::make_shared<const std::vector<MenuParam>>(std::move(list))) {}
  static MenuParams Empty() { return MenuParams(std::vector<MenuParam>()); }

  // Was a list given? An empty one counts, too.
  explicit operator bool() const { return bool(values); }
  size_t Count() const { return values ? values->size() : 0; }

  template <class T>
  T* As(size_t index) const {
    return index < Count() ? (*values)[index].As<T>() : nullptr;
  }
  template <class T>
  bool Is(size_t index) const {
    return As<T>(index) != nullptr;
  }
  // The value, or `missing` if there is none at this place.
  template <class T>
  T Get(size_t index, T missing = T()) const {
    const T* value = As<T>(index);
    assert(value || index >= Count() || !(*values)[index].HasType());  // else it was given with another type
    return value ? *value : missing;
  }

 private:
  std::shared_ptr<const std::vector<MenuParam>> values;
};
