// PathToolInput.h: keys and the mouse in the path tool. It turns them into commands of EditPathManager. Markers and handles take
// drags with the left button by themselves: see WorldPicker.h.
//
//   Ctrl + Z, Ctrl + Shift + Z, Ctrl + Y   undo and redo
//   Delete, Ctrl + D                       deletes or doubles what is selected
//   right button                           draws a frame, which selects points. With Shift held, it adds them
//   K + drag                               turns the whole curve
//   Z + middle button, Z + wheel           moves and widens the whole curve
//   middle button, wheel                   moves the view, and changes how much of the map players see
//   Ctrl + click on a curve                inserts a point there
#pragma once
#include "tools/pathtool/PointControl.h"

class EditPathManager;
struct Touch;

class PathToolInput {
 public:
  explicit PathToolInput(EditPathManager& tool) : tool(tool) {}
  void Update();        // Call this in each frame in which the map is edited.
  void LetGo();         // Ends all drags at once.
  void EndWheelStep();  // The next turn of the wheel is a new step for Undo.

 private:
  // A drag that turns or moves a whole curve.
  struct CurveDrag {
    enum eKind { Turn, Move } kind;
    CurvePlace curve;
    Vec2 from;                     // Where the mouse was pressed.
    std::vector<NodeInfo> before;  // The curve as it was then.

    bool IsHeld() const;
  };
  void ReadKeys();
  void SelectRegion();
  void BeginRegion(Vec2 at);
  void EndRegion();
  void DragCurve(Vec2 pointer);
  void BeginCurveDrag(Vec2 pointer);
  void WidenCurve(Vec2 pointer);
  void MoveView();
  void BackupForWheel();
  void ShowInsertPlace(Vec2 pointer);

  static constexpr double LONG_AGO = -10;
  EditPathManager& tool;
  std::optional<CurveDrag> drag;
  std::optional<Vec2> corner;   // Where the frame that selects points begins. Empty if none is being drawn.
  double wheeledAt = LONG_AGO;  // When the wheel was turned last.
};
