// BallFeed.h: which balls come onto a path next. A path's record has lists of balls. Whenever the last ball has left the
// start, the next list is put there, until the record has no more.
//
// Records describe this in one of three ways:
//
//   New format   a fixed list once, then patterns: short lists that are drawn by chance, until enough balls have come
//   Old format   a first list, some lists for the middle in any order, and a last list. All of it may repeat
//   Acts         the fight with a boss: each list comes again and again until the boss has lost enough hearts
#pragma once
#include "level/balls/BallColors.h"
#include "level/config/LevelConfig.h"

class PathController;

class BallFeed {
 public:
  // Begins with the first list. `removedColors` are left out of this level; runs of them get other colors.
  void Start(const PathInfo& path, bool hasActs, std::vector<BallStyle> removedColors);
  // All lists come once more, from the first on.
  void Restart();
  // Puts the next list behind the path's chain.
  void PutNextList(PathController& path);
  // Nothing more comes, whatever the record says.
  void Stop() { isMoreToCome = false; }
  bool IsMoreToCome() const { return isMoreToCome; }

  // ---- Acts
  int Act() const { return act; }
  int ActCount() const { return int(lists.size()); }
  void GoToAct(int next) { act = next; }

  // By chance one of the path's colors. If it has none, a color of the level.
  BallStyle GetRandomColor() const;

 private:
  void FindColors(const std::vector<BallInfo>& balls);
  void PutList(PathController& path, std::vector<FixedBallInfo>& balls);
  // Runs of a removed color become runs of one that the path has.
  void ReplaceRemovedColors(std::vector<FixedBallInfo>& balls) const;
  // ---- New format
  bool IsNewFormat() const { return !fixedList.empty() || HasPatterns(); }
  bool HasPatterns() const { return !patterns.patternIds.empty(); }
  void ReadPatterns();
  void PutFixedList(PathController& path);
  void PutPattern(PathController& path);
  std::vector<FixedBallInfo>* GetRandomPattern();
  // ---- Old format, and acts
  void ArrangeOldLists(const PathInfo& path);
  void PutOldList(PathController& path);
  void ArrangeActs(const PathInfo& path);
  void PutAct(PathController& path);

  std::vector<BallStyle> removedColors;
  std::vector<BallStyle> colors;  // of this path, without the removed ones
  bool isMoreToCome = true;

  // ---- New format
  std::vector<FixedBallInfo> fixedList;
  bool isFixedListDue = true;
  PatternInfo patterns;
  int patternBalls = 0;  // that have come

  // ---- Old format, and acts
  std::vector<std::vector<FixedBallInfo>> lists;  // in the order in which they come
  size_t nextList = 0;
  bool isRepeated = false;   // After the last list it goes on with `firstRepeated`.
  size_t firstRepeated = 0;
  bool hasActs = false;
  int act = 0;  // an index in `lists`
};
