// WorldPicker.h: gives presses and drags of the left button to things in the world of a level that is being edited, as Pointer
// does for widgets. They have a collider on LAYER_TOOL, which no ball asks for. What a panel covers is never pressed.
#pragma once
#include "engine/ui/Pointer.h"

constexpr int LAYER_TOOL = 20;

// Places are in the world.
struct IWorldDrag {
  virtual void OnWorldPress(Vec2 at) = 0;
  virtual void OnWorldDrag(Vec2 at) = 0;
  virtual void OnWorldRelease() {}
};

class WorldPicker : public Component {
  FIELDS(WorldPicker)
  void Awake() override { Pointer::CountAll(this); }
  void OnDisable() override { LetGo(); }
  void LetGo() { held = nullptr; }
  void Update() override;
  static Object* Under(Vec2 at);
  bool Holds() const { return bool(held); }

 private:
  IWorldDrag* Taker() const;
  Ref<Object> held;
};
