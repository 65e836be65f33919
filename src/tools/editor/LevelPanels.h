// LevelPanels.h: those panels of the level editor that are more than boxes for values: paths, stars, the boss, targets.
#pragma once
#include "tools/editor/RecordBox.h"
#include "tools/editor/RecordList.h"

class BallRow;
class Dropdown;
class EPathBall;
class Image;
class LineRenderer;
enum class BallStyle : int;
struct FixedBallInfo;
struct LevelConfig;
struct PathInfo;

// All paths of the level.
class EPathArea : public RecordView {
  FIELDS(EPathArea)
  Ref<RecordView> path;
  Ref<Object> missing;  // says that the level has no file of its own yet, and offers a new one

 protected:
  void Show() override;
};

class EPath : public RecordView {
  FIELDS(EPath)
  Ref<Label> title, length;
  Ref<Object> others;   // lists that count only where there is neither a fixed chain nor a pattern
  Ref<Object> waiting;  // says so, where they hold balls that don't count
  Ref<BallRow> center;  // one for each group in the middle of the chain

 protected:
  void Show() override;

 private:
  void ShowOthers(const PathInfo& path);
};

class EPathPatternManager : public RecordList {
  FIELDS(EPathPatternManager)
  void OnAdd() override;
};

// A picture of the map: which level this is, how its paths run, and the chain as the player first sees it.
class EMapPicture : public RecordView {
  FIELDS(EMapPicture)
  Ref<Image> ground, thing;  // what lies on it
  Ref<LineRenderer> curve;   // one for each
  Ref<EPathBall> ball;
  Ref<Object> gun;
  Ref<Image> boss;

 protected:
  void Show() override;

 private:
  using Balls = std::vector<std::pair<Vec2, const FixedBallInfo*>>;  // with their places
  void ShowGround(const LevelConfig& level);
  void ShowThings(const LevelConfig& level);
  void ShowPaths(const LevelConfig& level);
  void ShowTracks(std::vector<std::vector<Vec2>> tracks);
  void ShowBalls(const Balls& balls);
  void ShowGuns(const LevelConfig& level);
  void ShowBosses(const LevelConfig& level);
  static void AddChain(const PathInfo& path, const std::vector<Vec2>& way, Balls& balls);

  static constexpr float BALL = 0.45f, STEP = 0.08f;  // units of the world
  float unit = 1;                                     // one of them, here
};

class ECommonViewer : public RecordView {
  FIELDS(ECommonViewer)
  std::vector<Ref<RecordBox>> stars;
  void Awake() override;
  // The other two follow the one that was typed, by halves and doubles.
  void GenStars(int typed);

 private:
  void OnStarTyped();
};

class EBossViewer : public RecordView {
  FIELDS(EBossViewer)
  Ref<Object> boss;            // what there is to set of the first one
  Ref<RecordBox> style;
  void Awake() override;
  void OnAddBoss();
  void OnRemoveBoss();

 protected:
  void Show() override;
};

class ETargetItem : public RecordRow {
  FIELDS(ETargetItem)
  Ref<RecordBox> kind;
  Ref<Dropdown> subTarget;     // what is to be collected, or which boss
  void Awake() override;

 protected:
  void Show() override;

 private:
  void UpdateSubTargetDropDown();
  void OnKind();
  void OnSubTarget(int option);
  std::vector<BallStyle> styles;
};
