// TextFaults.h: looks for texts that players can't read well. sheet tells of them for each menu, drive and tours at each
// picture in another language.
#pragma once
#include <string>
#include <vector>

class Object;

// One line for each text below this object that shows a key or an empty mark, shrinks a lot or leaves its place.
std::vector<std::string> TextFaults(const Object* root);
