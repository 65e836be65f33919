// ShownWhile.h: shows an object as long as this lives. So a cover that takes all touches can't stay by mistake, not even if the
// routine that needs it is stopped:
//
//   const ShownWhile cover(blockUI);
//   co_await Seconds(0.8f);
#pragma once
#include "engine/scene/Object.h"

class [[nodiscard]] ShownWhile {
 public:
  explicit ShownWhile(Object* object) : object(object) { object->SetActive(true); }
  ~ShownWhile() {
    if (object) object->SetActive(false);
  }
  ShownWhile(const ShownWhile&) = delete;

 private:
  Ref<Object> object;
};
