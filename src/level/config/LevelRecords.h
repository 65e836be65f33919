// LevelRecords.h: reads the records of levels. A record is built into the game, or lies in a downloaded file that takes its
// place, or in a file of the level editor.
//
// A `level` is an index, counted from 0. A saved file that is asked for twice in a row is read only once.
#pragma once
#include <memory>
#include <string>

#include "engine/core/Map.h"

class RollixController;
enum class LevelMode : int;
struct LevelConfig;

class LevelRecords {
 public:
  // What menus show of levels that aren't played now.
  struct Facts {
    int difficulty = 0;
    int starScore = 0;  // the score that brings all stars
  };

  explicit LevelRecords(const RollixController& session) : session(session) {}
  // The record of a downloaded level, or of the daily challenge. Null if there is none in place of this level, or if it
  // can't be played.
  std::shared_ptr<LevelConfig> ReadDownloaded(int level, LevelMode mode);
  // The first level comes in place of one that can't be played.
  std::shared_ptr<LevelConfig> ReadBuiltIn(int level, LevelMode mode) const;
  // A file of the level editor. If it can't be played, this throws.
  std::shared_ptr<LevelConfig> ReadEdited(const std::string& file);
  // The files may have changed, so all are read anew from now on.
  void Forget();

  Facts FactsOf(int level);  // of a level of the map
  static bool IsLevelExist(const std::string& folderPath, int level);  // among the built-in ones

 private:
  std::string DownloadedFile(int level, LevelMode mode) const;

  const RollixController& session;  // knows which levels were downloaded, and which folder testers have chosen
  std::string lastLoadPath;  // the saved file that was read last
  std::shared_ptr<LevelConfig> lastRecord;  // what was in it
  Map<std::string, Facts> knownFacts;  // by file
};
