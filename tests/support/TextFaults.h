// TextFaults.h: finds texts that players can't read well. The program `sheet` reports them for each menu, and `drive` for each
// picture that it takes in another language than English.
#pragma once
#include <string>
#include <vector>

class Object;

// Returns a line for each text below this object that shows a key instead of words, lacks a value, is shrunk a lot, or leaves its
// box.
std::vector<std::string> TextFaults(const Object* root);
