// EPatternChoice.cpp: offers all patterns, each with the picture of its first ball.
#include "tools/ballrows/EPatternChoice.h"

#include "engine/ui/Dropdown.h"
#include "tools/ballrows/BallPalette.h"
#include "tools/editor/LevelEditorUI.h"

FIELDS_OF(EPatternChoice, dropdown)

void EPatternChoice::Awake() { dropdown->onChanged.Add(this, &EPatternChoice::OnChosen); }

void EPatternChoice::Show() {
  const int* chosen = As<int>();
  if (!chosen) return;
  const BallPalette& palette = *Editor().palette;
  std::vector<std::string> names;
  ids.clear();
  dropdown->icons.clear();
  auto add = [&](const PatternConfig& pattern) {
    ids.push_back(pattern.id);
    names.push_back(std::to_string(pattern.id));
    const std::vector<FixedBallInfo>& balls = pattern.ballList;
    dropdown->icons.push_back(balls.empty() ? palette.unknown : palette.IconOf(balls.back().style, balls.back().clearStyle));
  };
  for (const PatternConfig& pattern : Editor().PatternsForPaths()) add(pattern);
  if (!std::ranges::count(ids, *chosen)) add({.id = *chosen});
  dropdown->SetOptions(std::move(names), int(std::ranges::find(ids, *chosen) - ids.begin()));
}

void EPatternChoice::OnChosen(int option) {
  Editor().BackupData();
  if (int* chosen = As<int>()) *chosen = ids.at(size_t(option));
}
