// LevelList.cpp: reads and writes the game's list of levels.
#include "tools/levelfiles/LevelList.h"

#include <filesystem>

#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "level/config/LevelConfigList.h"
#include "tools/levelfiles/DesignFile.h"

// The build's folder of assets is a link to the sources. The list is written among the sources.
static std::string ListPath() {
  const std::string path = Resources::Folder() + "Configs/LevelConfigList.json";
  std::error_code error;
  const std::string real = std::filesystem::canonical(path, error).string();
  return error ? path : real;
}

void LevelList::ReadAgain() {
  std::optional<LevelConfigList> list = DesignFile::Read<LevelConfigList>(ListPath()).record;
  if (list) LevelConfigList::I->levelSortingData = std::move(list->levelSortingData);
}

// The game's list as text, in the same form as the script make_levels.py writes it: two entries in each line.
static std::string ListAsText(const std::vector<LevelSortingInfor>& order) {
  std::string text = "{\n  \"levelSortingData\": [\n";
  for (size_t i = 0; i < order.size(); i++) {
    const bool isFirstInLine = i % 2 == 0;
    const bool isLast = i + 1 == order.size();
    text += isFirstInLine ? "    " : " ";
    text += Text::Format("{{\"levelIndex\": {0}, \"levelConfigIndex\": {1}}}", order[i].levelIndex, order[i].levelConfigIndex);
    if (!isLast) text += ",";
    if (isLast || !isFirstInLine) text += "\n";
  }
  return text + "  ]\n}\n";
}

// The list is read again first, since another editor may have added a level to it.
std::string LevelList::Add(int number) {
  const std::string path = ListPath();
  std::vector<LevelSortingInfor> order;
  try {
    order = DesignFile::Load<LevelConfigList>(path).levelSortingData;
  } catch (const std::exception& error) {
    return error.what();
  }
  auto entry = std::ranges::lower_bound(order, number, {}, &LevelSortingInfor::levelIndex);
  if (entry == order.end() || entry->levelIndex != number) entry = order.insert(entry, LevelSortingInfor());
  entry->levelIndex = entry->levelConfigIndex = number;
  if (!Files::Write(path, ListAsText(order))) return "Could not write " + path;
  LevelConfigList::I->levelSortingData = std::move(order);
  return "";
}
