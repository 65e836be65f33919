// JsonCheck.h: checks settings and levels against the records into which the game reads them. It reports missing commas, entries
// that the game doesn't read or that stand there twice, values of the wrong kind, and names of things that don't exist: rewards,
// packs, pictures, texts, worlds, bosses and levels.
#pragma once
#include "support/ContentCheck.h"

struct TypeInfo;

// `file` is only the name for messages; `text` is what it holds. If the record is only a part of the file, `way` leads to it:
// "Values/free_chest".
std::vector<ContentFault> CheckJson(const std::string& file, const std::string& text, const TypeInfo& type,
                                    const std::string& way = "");

// The cards of the collection and their sets, in "Configs/CollectionSetCardConfig".
std::vector<ContentFault> CheckCards(const std::string& file, const std::string& text);
