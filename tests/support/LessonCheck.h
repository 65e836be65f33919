// LessonCheck.h: checks that each new kind of ball, cover and token is explained to the player in the first level that has it,
// and that the level editor has a picture of each ball.
#pragma once
#include <map>

#include "level/config/LevelConfig.h"
#include "support/ContentCheck.h"

class LessonCheck {
 public:
  void See(int number, const LevelConfig& level);
  // Call this after See has been called for all levels.
  std::vector<ContentFault> Compare() const;

 private:
  struct First {
    const Object* kind;  // Its template. Balls with the same template are one kind.
    int level;
  };
  void Note(const std::string& name, const Object* kind, int level);

  std::map<std::string, First> balls;  // and covers
  std::map<std::string, int> others;   // By the panel that explains them.
  std::map<ExtraPropType, int> tokens;
};
