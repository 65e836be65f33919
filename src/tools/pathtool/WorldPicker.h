// WorldPicker.h: finds out which thing of a map the designer presses, and tells it of the press and of the drag that follows.
// Pointer does the same for widgets. A thing that can be pressed implements IWorldDrag, and has a collider on LAYER_TOOL, which
// balls ignore. Things below a panel can't be pressed.
#pragma once
#include "engine/input/Pointer.h"

constexpr int LAYER_TOOL = 20;

// IWorldDrag: what a thing does when it is pressed and dragged. `at` is the mouse's position in the world.
struct IWorldDrag {
  virtual void OnWorldPress(Vec2 at) = 0;
  virtual void OnWorldDrag(Vec2 at) = 0;
  virtual void OnWorldRelease() {}
};

class WorldPicker : public Component {
  FIELDS(WorldPicker)
  void Awake() override { Pointer::CountAll(this); }
  void OnDisable() override { LetGo(); }
  void LetGo() { held = nullptr; }  // Ends a drag at once.
  void Update() override;
  static Object* Under(Vec2 at);  // The smallest thing at this place.
  bool Holds() const { return bool(held); }

 private:
  IWorldDrag* Dragged() const;
  Ref<Object> held;
};
