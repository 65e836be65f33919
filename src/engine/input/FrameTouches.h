// FrameTouches.h: the fingers that are on the screen in the present frame, and those that have left it in this frame. The
// buttons of the mouse count as fingers, too.
#pragma once
#include "engine/input/Input.h"

class FrameTouches {
 public:
  // Forgets the fingers that have left. The others stay where they are.
  void BeginFrame();

  void Press(int id, Vec2 at);
  void Move(int id, Vec2 at);
  void Release(int id);
  void ForgetAll() { touches.clear(); }

  // After a stall one frame gets many changes at once. What these two refuse must wait for the next frame: a second press of
  // the same finger would be lost, and a movement of the mouse after its button was let go would move the place of the click.
  bool CanPress(int id) const;
  bool CanMove(int id) const;

  const std::vector<Touch>& All() const { return touches; }
  const Touch* Find(int id) const;
  bool AnyDown() const;
  // Where the first finger is, or where it was last.
  Vec2 PointerPosition() const { return pointer; }

  // A number that no finger has stands for the mouse.
  void SetOverInterface(int id, bool over);
  bool IsOverInterface(int id) const;

 private:
  Touch* FindToChange(int id) { return const_cast<Touch*>(Find(id)); }

  std::vector<Touch> touches;
  Vec2 pointer;
  bool isMouseOverInterface = false;
};
