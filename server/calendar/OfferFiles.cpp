#include "calendar/OfferFiles.h"

#include <filesystem>

#include "World.h"
#include "edited/JsonText.h"

namespace home {

namespace fs = std::filesystem;

static const std::string FOLDER = "liveops/", RULES = FOLDER + "data/GOfferSettings.csv";

// ---- The rules

static std::vector<Slip> SlipsInRules(const TableCheck& check, const GoodFiles::Texts& texts) {
  // Other tables have a row for remarks below the names of their columns.
  const std::string& csv = texts.at(RULES);
  const size_t endOfNames = std::min(csv.find('\n'), csv.size());
  const std::string withRemarks = csv.substr(0, endOfNames) + "\n" + csv.substr(endOfNames);
  std::vector<Slip> slips;
  for (const TableCheck::Slip& slip : check.SlipsIn("liveops", {{"GOfferSettings", withRemarks}}))
    slips.push_back({.file = RULES, .line = std::max(1, int(slip.line) - 1), .problem = slip.text});
  return slips;
}

// ---- The groups of players

// Objects refer to each other by their `gid`. A condition that is missing would count as met, and put players into groups to
// which they don't belong.
static std::vector<Slip> SlipsInGroups(const GoodFiles::Texts& texts) {
  std::map<std::string, json> files;
  std::set<json> known;
  for (const auto& [file, text] : texts) {
    const JsonText marks(text);
    if (!marks.slip.empty()) return {{.file = file, .line = marks.slipLine, .problem = marks.slip}};
    try {
      files[file] = json::parse(text, nullptr, true, true).at("objs");
      for (const json& object : files[file]) known.insert(object.at("gid"));
    } catch (const std::exception& error) {
      return {{.file = file, .line = 1, .problem = error.what()}};
    }
  }
  std::vector<Slip> slips;
  for (const auto& [file, objects] : files)
    for (size_t i = 0; i < objects.size(); i++)
      for (const auto& [name, value] : objects[i].items()) {
        const bool isReference = name.ends_with("GID") || name.ends_with("GIDs");
        if (!isReference) continue;
        for (const json& gid : value)
          if (!known.contains(gid))
            slips.push_back({.file = file,
                             .line = JsonText(texts.at(file)).LineOf("objs/" + std::to_string(i)),
                             .problem = "nothing has the gid " + gid.dump() + ", which stands in " + name});
      }
  return slips;
}

// ---- All of them

GoodFiles::Group OfferFiles::Rules() const {
  return {{RULES}, [this](const GoodFiles::Texts& texts) { return SlipsInRules(world.eventTables.check, texts); }};
}

GoodFiles::Group OfferFiles::Players() const {
  GoodFiles::Group group{.files = {}, .check = &SlipsInGroups};
  std::error_code missing;
  // A file that is gone goes on as it was, since players would meet the conditions that stood in it.
  for (const fs::path& folder : {fs::path(world.options.content + "/" + FOLDER), world.content.KeptFile(FOLDER)})
    for (const auto& entry : fs::directory_iterator(folder, missing))
      if (entry.path().extension() == ".json") group.files.insert(FOLDER + entry.path().filename().string());
  return group;
}

void OfferFiles::Update() { world.goodFiles.Update({Rules(), Players()}); }

GoodFiles::Texts OfferFiles::Read() {
  Update();
  GoodFiles::Texts all;
  for (const GoodFiles::Group& group : {Rules(), Players()})
    for (const std::string& file : group.files)
      if (const std::string* text = world.goodFiles.Find(file)) all[file.substr(FOLDER.size())] = *text;
  return all;
}

}  // namespace home
