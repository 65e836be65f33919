// BallFeed.h: which balls come onto a path next. A path's record has lists of balls. Whenever the last ball has left the start,
// the next list is put there, until the record has no more.
//
// Records describe this in one of three ways:
//
//   New format   a fixed list once, then patterns: short lists that are drawn by chance, until enough balls have come
//   Old format   a first list, some lists for the middle in any order, and a last list. All of it may repeat
//   Acts         the fight with a boss: each list comes again and again, until the boss has lost enough hearts for the next one
#pragma once
#include "gameplay/balls/BallColors.h"
#include "gameplay/session/LevelConfig.h"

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
  int ActCount() const { return int(lists.centerFixedBallInfos.size()) + 2; }
  void GoToAct(int next) { act = next; }

  // By chance one of the path's colors. If it has none, a color of the level.
  BallStyle GetRandomColor() const;

 private:
  void FindColors(const std::vector<BallInfo>& balls);
  void ReadPatterns();
  void PutList(PathController& path, std::vector<FixedBallInfo>& balls);
  // ---- New format
  bool IsNewFormat() const { return !lists.fixedBalls.empty() || HasPatterns(); }
  bool HasPatterns() const { return !lists.patternInfo.patternIds.empty(); }
  void PutFixedList(PathController& path);
  void PutPattern(PathController& path);
  std::vector<FixedBallInfo>* GetRandomPattern();
  // ---- Old format
  void PutOldFormat(PathController& path);
  void PutMiddleList(PathController& path);
  void PutLastList(PathController& path);
  void PutAct(PathController& path);
  // Runs of a removed color become runs of one that the path has.
  void ReplaceRemovedColors(std::vector<FixedBallInfo>& balls) const;

  PathInfo lists;  // The path's own copy: patterns are filled in, and removed colors replaced.
  bool hasActs = false;
  std::vector<BallStyle> removedColors;
  std::vector<BallStyle> colors;  // of this path, without the removed ones
  bool isMoreToCome = true;

  // ---- How far it has come
  enum class eStage { First, Middle, Last, Done };
  eStage stage = eStage::First;  // In the new format the patterns are the middle.
  size_t nextMiddleList = 0;
  int patternBalls = 0;  // that have come
  int act = 0;           // counted from 0
};
