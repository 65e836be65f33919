// EditPathManager.h: the path tool. While it edits, the level in play is only a picture of its record: each curve has markers to
// drag, and whatever they write into the record is drawn at once.
//
//   .cpp       edit mode, markers, the way back     .Commands  what works on whole curves and on the selection
//   .Input     keys, selection, zoom, new points
//
// Commands change the record, reload, and find markers anew by their place in it: nothing points into lists that grow. The
// session only gets copies of it, for what it shows and plays is recoloured, shuffled and used up.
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
  std::vector<Ref<PointControl>> listSelectedPoints;  // in the order in which they were chosen
  Event<> OnSelectedPointChanged, OnPointControlChanged;
  Event<> OnReloaded;  // `level` is another one, or was changed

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
  // What the session shows of a level whose map is edited. Only a damaged record has a Problem.
  static std::shared_ptr<LevelConfig> MapOf(LevelConfig level);
  void SetupPath();
  void StopEditing();      // also by itself, when a level is loaded for play
  void Reload();           // the same again, after lists of the record have changed
  bool IsChanged() const;  // since its file was read or written
  void SetSaved();
  void Forget();      // all that is not saved
  LevelConfig level;  // as it will be saved, or lies in the file of the one in play

  // ---- The way back
  void BackupPathData();
  void Undo();
  void Redo();
  bool CanUndo() const { return isEditing && Steps().CanUndo(); }
  bool CanRedo() const { return isEditing && Steps().CanRedo(); }

  // ---- Markers
  std::vector<NodeInfo>& Nodes(CurvePlace curve);
  std::vector<PointControl*> PointsOf(CurvePlace curve) const;
  // The curve that commands work on: that of the current point, or of the first selected one.
  std::optional<CurvePlace> GetSelectedCurvePoint() const;
  void Choose(PointControl* point, bool keepsSelection = false);
  void ClearSelection();
  void ChooseNone();
  // The selection, or else the current point.
  std::vector<PointControl*> Moving() const;
  void Redraw(const std::vector<PointControl*>& changed);
  void Redraw(CurvePlace curve);
  void ShowPlace(const std::string& text, Vec2 place);

  // ---- .Commands: each does nothing without what it needs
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
  void ShowFakeHolder();  // the next picture of a gun's place, and after the last one none
  void DeletePoint(PointControl* point);
  void ResetCamera();
  Event<std::string> OnProblem;    // why a command was refused
  Event<std::string> OnTakenBack;  // what a step back or forth has changed

 private:
  static void ApplyScaleSpeed();
  void OnLevelLoaded();
  std::optional<CurvePlace> CurveForCommand();  // tells what to do when there is none
  void ShowMarkers();
  void ShowChain(bool on);
  static void Complete(LevelConfig& level);  // a map has a path and a gun
  void TakeBack(bool found, const LevelConfig& before, const char* said);
  void ApplyCamera();
  void AddAdornment(AdornmentStyle style);
  bool RemovePoint(CurvePlace curve, int index);
  void Align(int axis);
  void Distribute(int axis);
  // .Input
  void ReadKeys();
  void SelectRegion();
  void Turn(Vec2 pointer);
  void BackupForWheel();
  void MoveCurve(Vec2 pointer);
  void Zoom(Vec2 pointer);
  void ShowInsertPlace(Vec2 pointer);
  void InsertPoint(CurvePlace curve, int section, Vec2 place, Vec2 tangent);

  std::vector<Ref<PointControl>> points, spare;
  Snapshots& Steps() const { return Snapshots::Of(file); }
  std::string file, savedText;     // where the level belongs, and what is written there
  LevelStop stopsPlay, stopsClock;
  Vec2 corner, grabbed;          // where a selection or a move began
  std::vector<NodeInfo> turned;  // the curve before it was turned or moved; none when neither has begun
  double wheeledAt = -10;
};

inline EditPathManager& Tool() { return *EditPathManager::I; }
