// LevelSurvey.h: a table of the balls in the game's own levels, even if the designer has chosen another folder. Balls of patterns are
// left out.
#pragma once
#include <string>

namespace LevelSurvey {
std::string ExportCSV();
}
