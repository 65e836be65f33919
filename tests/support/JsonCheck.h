// JsonCheck.h: settings and levels, held against the records that read them. Names a missing comma, entries that nobody reads or that
// stand twice, values that don't fit, and whatever is named and isn't there: a reward, pack, picture, text, world, boss, level.
#pragma once
#include "support/ContentCheck.h"

struct TypeInfo;

// `file` is only its name. The record may be a part of it: `way` leads there, as "Values/free_chest".
std::vector<ContentFault> CheckJson(const std::string& file, const std::string& text, const TypeInfo& type,
                                    const std::string& way = "");

// The cards of the collection and their sets, in "Configs/CollectionSetCardConfig".
std::vector<ContentFault> CheckCards(const std::string& file, const std::string& text);
