// EditPathManager.h: the path tool, with which designers edit the map of a level: its paths, guns, bosses and decoration.
//
// While the tool edits, nothing is played. `level` holds the level as it will be saved, and the session (RollixController) only
// draws a copy of it. The session needs a copy because a level that is loaded for play is changed: balls get new colors and are
// used up. Each point of a path has a marker (PointControl). Dragging it changes `level`, and the curve is drawn anew at once.
//
//   EditPathManager.cpp            begins and ends editing, undo and redo, markers
//   EditPathManager.Commands.cpp   commands on whole curves and on selected points
//   EditPathManager.Input.cpp      keys, selection, zoom, new points
//
// A command first calls BackupPathData, then changes `level`, then calls Reload. Markers are found by their indexes in the level:
// no pointer into its lists may be kept, since these move in memory when they grow.
#pragma once
#include "framework/core/Singleton.h"
#include "gameplay/session/LevelStop.h"
#include "tools/editor/Snapshots.h"
#include "tools/pathtool/PointControl.h"

class SpriteRenderer;
class TextRenderer;
class WorldPicker;

class EditPathManager : public ManualSingletonMono<EditPathManager> {
  FIELDS(EditPathManager)
  Ref<PointControl> pointTemplate;
  Ref<Object> selectionRegion, insertNotify, bound;
  Ref<SpriteRenderer> grid, fakeHolder;
  Ref<TextRenderer> textPointInfo;
  Ref<WorldPicker> picker;
  float dragSpeed = 2;
  bool isEditing = false;
  Ref<PointControl> currentPoint;
  std::vector<Ref<PointControl>> listSelectedPoints;  // In the order in which the designer selected them.
  Event<> OnSelectedPointChanged, OnPointControlChanged;
  Event<> OnReloaded;  // `level` is another level now, or has changed.

  // ---- Kept in the preferences
  static float gridSize();
  void SetgridSize(float size);
  static float scaleSpeed();
  static void SetscaleSpeed(float speed);
  static bool isShowGrid();
  void SetisShowGrid(bool on);

  void Awake() override;
  void Start() override;
  void Update() override;
  void OnDestroy() override;

  // ---- Edit mode
  // A copy of a level that the session can always show, even if the level can't be played yet: it has a path, a gun, and one
  // ball. Only a damaged level still has a Problem.
  static std::shared_ptr<LevelConfig> MapOf(LevelConfig level);
  void SetupPath();
  void StopEditing();      // Is also called when a level is loaded for play.
  void Reload();           // Draws the level anew. Call it after lists of `level` have changed.
  bool IsChanged() const;  // Does `level` differ from its file?
  void SetSaved();         // `level` has just been saved.
  void Forget();           // Gives up all changes that are not saved.
  LevelConfig level;       // The level that is edited. While a level is played, it is that level as its file has it.

  // ---- Undo and redo
  void BackupPathData();  // Call this before each change: it keeps a step for Undo.
  void Undo();
  void Redo();
  bool CanUndo() const { return isEditing && Steps().CanUndo(); }
  bool CanRedo() const { return isEditing && Steps().CanRedo(); }

  // ---- Markers
  std::vector<NodeInfo>& Nodes(CurvePlace curve);
  std::vector<PointControl*> PointsOf(CurvePlace curve) const;
  // The curve that commands work on. It belongs to the current point, or else to the first selected one.
  std::optional<CurvePlace> GetSelectedCurvePoint() const;
  void Choose(PointControl* point, bool keepsSelection = false);
  void ClearSelection();
  void ChooseNone();
  // The points that move together: all selected ones, or else the current point.
  std::vector<PointControl*> Moving() const;
  void Redraw(const std::vector<PointControl*>& changed);
  void Redraw(CurvePlace curve);
  void ShowPlace(const std::string& text, Vec2 place);

  // ---- Commands. Without the selection that it needs, a command changes nothing. Most then tell the designer why.
  // Makes the path run the other way.
  void Revert();
  void AddNewPath();
  void DeletePath();
  void CopyPath();
  void PastePath();
  void ClearCurvePoints();
  void MakeSelectedPointsSameX() { Align(0); }
  void MakeSelectedPointsSameY() { Align(1); }
  void DistributePointByX() { Distribute(0); }
  void DistributePointByY() { Distribute(1); }
  void AddBridge();
  void AddTreeHole();
  void AddDrill();
  void AddGun();
  void ShowFakeHolder();  // Lays the next trial picture over the gun's place. After the last one it shows none.
  void DeletePoint(PointControl* point);
  void ResetCamera();
  Event<std::string> OnProblem;    // Why a command was refused.
  Event<std::string> OnTakenBack;  // What an undo or redo has changed, in words.

 private:
  static void ApplyScaleSpeed();
  void OnLevelLoaded();
  // As GetSelectedCurvePoint, but without a selection it tells the designer to click a point.
  std::optional<CurvePlace> CurveForCommand();
  // The selection by places in the level, which stay the same when markers are made anew.
  struct PointPlace {
    CurvePlace curve;
    int index;
  };
  struct Selection {
    std::vector<PointPlace> points;
    std::optional<PointPlace> current;
  };
  Selection RememberSelection() const;
  void Restore(const Selection& selection);
  PointControl* FindPoint(PointPlace place) const;
  void ShowMarkers();
  void ShowChain(bool on);
  static void Complete(LevelConfig& level);  // Gives the level a path and a gun if it has none.
  void ShowStep(const char* said, const LevelConfig& before);
  void ApplyCamera();
  void AddAdornment(AdornmentStyle style);
  bool RemovePoint(CurvePlace curve, int index);
  void Align(int axis);
  void Distribute(int axis);
  // .Input
  void ReadKeys();
  void DeleteChosenPoints();
  void SelectRegion();
  void Turn(Vec2 pointer);
  void BackupForWheel();
  void MoveCurve(Vec2 pointer);
  void Zoom();
  void ShowInsertPlace(Vec2 pointer);
  void InsertPoint(CurvePlace curve, int section, Vec2 place, Vec2 tangent);

  static constexpr double LONG_AGO = -10;
  std::vector<Ref<PointControl>> points;  // All markers. Those that are not needed now are hidden.
  Snapshots& Steps() const { return Snapshots::Of(file); }
  std::string file;       // The file that the level belongs to.
  std::string savedText;  // The level as text, as it was read or saved.
  LevelStop stopsPlay, stopsClock;
  Vec2 corner, grabbed;          // Where a selection, or a move of a curve, began.
  std::vector<NodeInfo> turned;  // The curve as it was before the designer began to turn or move it. Empty otherwise.
  double wheeledAt = LONG_AGO;   // When the wheel was turned last. See BackupForWheel.
};

inline EditPathManager& Tool() { return *EditPathManager::I; }
