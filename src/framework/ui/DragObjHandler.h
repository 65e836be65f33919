// DragObjHandler.h: raises events while the player drags this object, so that anybody can follow that.
#pragma once
#include "engine/input/Pointer.h"

class DragObjHandler : public Component, public IBeginDrag, public IDrag, public IEndDrag {
  FIELDS(DragObjHandler)
  static inline constinit Event<Object*> OnObjBeginDrag, OnObjDrag, OnObjEndDrag;

  void OnBeginDrag(PointerEvent&) override { OnObjBeginDrag(object); }
  void OnDrag(PointerEvent&) override { OnObjDrag(object); }
  void OnEndDrag(PointerEvent&) override { OnObjEndDrag(object); }
};
