// LessonCheck.h: do the game's levels teach what is new in them where it first comes? And does the level editor show all balls?
#pragma once
#include <map>

#include "gameplay/session/LevelConfig.h"
#include "support/ContentCheck.h"

class LessonCheck {
 public:
  void See(int number, const LevelConfig& level);
  // When all levels have been seen.
  std::vector<ContentFault> Compare() const;

 private:
  struct First {
    const Object* kind;  // its template: a cloud that has cheered up is still a cloud
    int level;
  };
  void Note(const std::string& name, const Object* kind, int level);

  std::map<std::string, First> balls;  // and covers
  std::map<std::string, int> others;   // by the panel that teaches them
  std::map<ExtraPropType, int> tokens;
};
