// EditPathManager.h: the path tool, with which designers edit the map of a level: its paths, guns, bosses and decoration.
//
// While the tool edits, nothing is played. `level` holds the level as it will be saved, and the session (RollixController) only
// draws a copy of it. The session needs a copy because a level that is loaded for play is changed: balls get new colors and are
// used up.
//
//   Tool().Change([](LevelConfig& level) { level.towerInfos.emplace_back(); });
//
// Only a drag changes `level` by itself, since it needs one step for Undo and a quick picture in each frame: see DragStep.h and
// Redraw. Everything on the map is found by its index in the level. No pointer into the level's lists may be kept, since these
// move in memory when they grow.
#pragma once
#include <functional>

#include "framework/core/Singleton.h"
#include "level/session/LevelStop.h"
#include "tools/levelfiles/EditedFile.h"
#include "tools/pathtool/PathToolInput.h"
#include "tools/pathtool/PathToolSettings.h"
#include "tools/pathtool/PointMarkers.h"

class TextRenderer;
class WorldPicker;

class EditPathManager : public ManualSingletonMono<EditPathManager>,
                        public PointMarkers,       // the markers of all points, and the selection
                        public PathToolSettings {  // the grid, and the speed of test plays
  FIELDS(EditPathManager)
  Ref<Object> selectionRegion;     // The frame that selects points.
  Ref<Object> insertNotify;        // Marks the place on a curve where a click inserts a point.
  Ref<Object> bound;               // The frame around what a phone shows.
  Ref<SpriteRenderer> fakeHolder;  // The trial picture over the gun's place.
  Ref<TextRenderer> textPointInfo;
  Ref<WorldPicker> picker;
  float dragSpeed = 2;  // Of the view.
  bool isEditing = false;
  LevelConfig level;  // The level that is edited. While a level is played, it is that level as its file has it.

  Event<> OnPointControlChanged;
  Event<> OnReloaded;              // `level` is another level now, or has changed.
  Event<std::string> OnProblem;    // Why a command was refused.
  Event<std::string> OnTakenBack;  // What an undo or redo has changed, in words.

  void Awake() override;
  void Start() override { ApplyScaleSpeed(); }
  void Update() override;

  // ---- Edit mode
  // A copy of a level that the session can always show, even if the level can't be played yet: it has a path, a gun, and one
  // ball. Only a damaged level still has a Problem.
  static std::shared_ptr<LevelConfig> MapOf(LevelConfig level);
  void SetupPath();    // Begins to edit the map of the level that is played.
  void StopEditing();  // Is also called when a level is loaded for play.

  // ---- The file
  bool IsChanged() const { return isEditing && edited.IsChanged(); }               // Are there unsaved changes?
  // Returns what went wrong, or nothing.
  [[nodiscard]] std::string SaveInto(const std::string& file) { return edited.SaveInto(file); }
  void Forget();  // Gives up all changes that are not saved.

  // ---- Changes
  void Change(const std::function<void(LevelConfig&)>& change);  // Keeps a step for Undo, and draws the changed level.
  void BackupPathData();                                         // Only keeps the step.
  void Undo();
  void Redo();
  bool CanUndo() const { return isEditing && edited.CanUndo(); }
  bool CanRedo() const { return isEditing && edited.CanRedo(); }

  // ---- While something is dragged
  std::vector<NodeInfo>& Nodes(CurvePlace curve);
  void Redraw(const std::vector<PointControl*>& changed);  // Draws the curves of these points anew.
  void Redraw(CurvePlace curve);
  void ShowPlace(const std::string& text, Vec2 place);  // Shows the text above this place. An empty one hides it.
  void SetCameraScale(float scale);                     // How much of the map players see.

  // ---- Commands on a curve: see .Commands. Without the selection that it needs, a command changes nothing. Most then tell the
  // designer why.
  void Revert();  // Makes the path run the other way.
  void AddNewPath();
  void DeletePath();
  void CopyPath();
  void PastePath();
  void ClearCurvePoints();
  // ---- Commands on points
  void MakeSelectedPointsSameX();
  void MakeSelectedPointsSameY();
  void DistributePointByX();
  void DistributePointByY();
  void InsertPoint(CurvePlace curve, int section, Vec2 place, Vec2 tangent);  // See CurveNodes.h.
  void DeletePoint(PointControl* point);
  void DeleteChosenPoints();
  // ---- Commands for what stands on the map
  void AddBridge();
  void AddTreeHole();
  void AddDrill();
  void AddGun();
  void ShowFakeHolder();  // Lays the next trial picture over the gun's place. After the last one it shows none.
  void ResetCamera();

 private:
  void OnLevelLoaded();
  static void Complete(LevelConfig& level);  // Gives the level a path and a gun if it has none.
  void Reload();                             // Draws the level anew.
  void HidePlay();
  void ShowStep(const char* said, const LevelConfig& before);
  void GuardChanges();
  // ---- .Commands
  // As GetSelectedCurvePoint, but without a selection it tells the designer to click a point.
  std::optional<CurvePlace> CurveForCommand();
  void AddAdornment(AdornmentStyle style);

  EditedFile<LevelConfig> edited{level};
  PathToolInput input{*this};
  LevelStop stopsPlay, stopsClock;
  double guardedAt = 0;  // When GuardChanges looked for changes last.
};

inline EditPathManager& Tool() { return *EditPathManager::I; }
