// LevelChanges.cpp: names in words what an undo or redo has changed.
#include "tools/levelfiles/LevelChanges.h"

#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "level/config/LevelConfig.h"

namespace {
// Names of fields, and what designers call them.
const Map<std::string, const char*> WORDS = {{"levelTargetInfos", "the targets"},
                                             {"starScore", "the scores for stars"},
                                             {"towerMoveType", "the kind of gun"},
                                             {"towerInfos", "the place of the gun"},
                                             {"towerBallInfos", "the gun's first balls"},
                                             {"gunStartAngle", "the gun's angle"},
                                             {"bossInfos", "the boss"},
                                             {"extraPropInfos", "the tokens"},
                                             {"adornmentInfos", "bridges, tunnels or drills"},
                                             {"mapItems", "things on the ground"},
                                             {"cameraScale", "how much of the map one sees"},
                                             {"customBg", "the ground"},
                                             {"customLine", "the look of the lines"},
                                             {"customLineSize", "the width of the lines"},
                                             {"customBridge", "the look of bridges"},
                                             {"customTreeHole", "the look of tunnels"}};

// Calls `tell` with the name of each field that differs.
template <class T, class F>
void EachChange(const T& before, const T& after, F&& tell) {
  // Fields are compared by their JSON text, so lists and nested records need no comparison of
  // their own. A difference deep inside a field counts once, for the whole field. Names come in
  // the order in which the type lists its fields.
  for (const FieldInfo& field : T::StaticType().fields)
    if (Json::Write(*field.type, field.In(&before)) != Json::Write(*field.type, field.In(&after))) tell(field.name);
}
}  // namespace

// Goes through the fields of the level and descends only into its paths. If "cameraScale" and
// "customBg" differ, the result has both "how much of the map one sees" and "the ground", with a
// comma between them.
std::string NameChanges(const LevelConfig& before, const LevelConfig& after) {
  std::vector<std::string> changes;
  auto add = [&](const std::string& change) {
    // Several fields can lead to the same words: all those that WORDS lacks become "the level's
    // numbers". Each phrase is kept once, at its first place.
    if (!std::ranges::count(changes, change)) changes.push_back(change);
  };
  EachChange(before, after, [&](const std::string& field) {
    if (field != "pathInfos") return add(WORDS.Get(field, "the level's numbers"));
    // With another number of paths, equal positions no longer mean the same path: without the
    // first of three, each later one would seem changed. So the paths aren't compared one by one.
    if (before.pathInfos.size() != after.pathInfos.size()) return add("a whole path");
    for (size_t i = 0; i < after.pathInfos.size(); i++)
      EachChange(before.pathInfos[i], after.pathInfos[i], [&](const std::string& part) {
        // Any part of a path other than "nodeGroups" counts as its balls. Index 0 is shown as path
        // 1.
        add(Text::Format(part == "nodeGroups" ? "the curve of path {0}" : "the balls of path {0}", i + 1));
      });
  });
  // Empty if both versions are equal.
  return Text::Join(changes, ", ");
}
