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
  Ref<Object> missing;  // Tells the designer that the level has no file of its own yet, or none that can be read.

 protected:
  void Show() override;
};

// EPath: one path: its length and its balls. A path can have a fixed chain, or patterns. Only without both does the game use the
// "other" lists: colors to draw from, and groups in the middle of the chain.
class EPath : public RecordView {
  FIELDS(EPath)
  Ref<Label> title, length;
  Ref<Object> others;   // The lists that the game uses only without a fixed chain and without patterns.
  Ref<Object> waiting;  // Tells the designer that these lists hold balls which the game doesn't use.
  Ref<BallRow> center;  // The template for a group in the middle of the chain.

 protected:
  void Show() override;

 private:
  void ShowOthers(const PathInfo& path);
};

// EPathPatternManager: the patterns that a path uses.
class EPathPatternManager : public RecordList {
  FIELDS(EPathPatternManager)
  void OnAdd() override;
};

// A picture of the map: which level this is, how its paths run, and the chain as the player first sees it.
class EMapPicture : public RecordView {
  FIELDS(EMapPicture)
  Ref<Image> ground, thing;  // `thing` is the template for what lies on the ground.
  Ref<LineRenderer> curve;   // The template for the curves.
  Ref<EPathBall> ball;
  Ref<Object> gun;
  Ref<Image> boss;

 protected:
  void Show() override;

 private:
  using Balls = std::vector<std::pair<Vec2, const FixedBallInfo*>>;  // Where each ball lies in the picture, and what it is.
  void ShowGround(const LevelConfig& level);
  void ShowThings(const LevelConfig& level);
  void ShowPaths(const LevelConfig& level);
  void ShowTracks(std::vector<std::vector<Vec2>> tracks);
  void ShowBalls(const Balls& balls);
  void ShowGuns(const LevelConfig& level);
  void ShowBosses(const LevelConfig& level);
  static void AddChain(const PathInfo& path, const std::vector<Vec2>& way, Balls& balls);

  // In units of the world: the width of a ball, and the distance between the points with which a curve is drawn.
  static constexpr float BALL = 0.45f, STEP = 0.08f;
  float unit = 1;  // How long one unit of the world is in this picture.
};

// ECommonViewer: the scores for one, two and three stars.
class ECommonViewer : public RecordView {
  FIELDS(ECommonViewer)
  std::vector<Ref<RecordBox>> stars;
  void Awake() override;
  // The designer has typed the score for this star, from 0. The other two follow it: each score is twice the one before.
  void GenStars(int typed);

 private:
  void OnStarTyped();
};

// EBossViewer: adds and removes bosses, and shows the settings of the first one.
class EBossViewer : public RecordView {
  FIELDS(EBossViewer)
  Ref<Object> boss;            // The settings of the first boss.
  Ref<RecordBox> style;
  void Awake() override;
  void OnAddBoss();
  void OnRemoveBoss();

 protected:
  void Show() override;
};

// ETargetItem: one target of the level: its kind, and what exactly the player has to collect or to beat.
class ETargetItem : public RecordRow {
  FIELDS(ETargetItem)
  Ref<RecordBox> kind;
  Ref<Dropdown> subTarget;     // What the player has to collect, or which boss to beat.
  void Awake() override;

 protected:
  void Show() override;

 private:
  // Offers all that the player can collect or beat in a target of this kind.
  void UpdateSubTargetDropDown();
  void OnKind();
  void OnSubTarget(int option);
  std::vector<BallStyle> styles;  // What the options of `subTarget` stand for.
};
