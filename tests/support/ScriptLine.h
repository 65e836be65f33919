// ScriptLine.h: reads the words of a script's line: numbers, times and places.
#pragma once
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace ScriptLine {
using Words = std::vector<std::string>;
Words Split(const std::string& text);  // Words with spaces stand in quotes.

// These throw a BedError if the text says something else.
double Number(const std::string& text);
double TimeSpan(const std::string& text);  // Reads a time such as "+1d" or "-90m". Returns seconds.
int MouseButton(const std::string& name);  // The finger number that Input uses for this button of the mouse.
// Reads a place: "540,960", the path of a widget, or "+0,300", which is counted from `before`.
Vec2 Point(const std::string& text, Vec2 before = {});
}  // namespace ScriptLine
