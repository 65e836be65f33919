// Content.h: what designers edit, read anew when it has changed, and every file that games download. Whatever can't be used is
// left out, and named with its file and line.
#pragma once
#include <filesystem>
#include <stdexcept>

#include "Part.h"

namespace home {

struct JsonText;

// Throws what else is wrong.
inline void Expect(bool isRight, const std::string& otherwise) {
  if (!isRight) throw std::runtime_error(otherwise);
}

// Thrown for a name that nothing here has. Whoever listens to slips can say which ones there are.
struct UnknownName : std::runtime_error {
  enum eKind { Reward, Event, Table };
  UnknownName(eKind kind, const std::string& name, const std::string& problem)
      : std::runtime_error(problem), kind(kind), name(name) {}
  eKind kind;
  std::string name;
};

// Why something can't be used.
struct Slip {
  std::string file;
  int line = 0;
  std::string problem;
  const UnknownName* unknown = nullptr;  // when that is all
  bool isUsed = false;                   // it works, but for this
};

// Names in tables count in any case.
bool IsSame(const std::string& one, const std::string& other);
struct InAnyCase {
  bool operator()(const std::string& one, const std::string& other) const;
};
using Row = std::map<std::string, std::string, InAnyCase>;  // of a table, by column

class Content : public Part {
 public:
  using Part::Part;
  // A file of the content folder.
  const json& Read(const std::string& file) const;
  const json& ReadJson(const std::string& path) const;
  std::vector<Row> Table(const std::string& name) const;
  static int Number(std::string cell);  // "1,500" is one, too
  // The goods of a reward table's line.
  static json Items(const Row& row);
  static bool GivesAll(const Row& row);  // what it names; else a slip costs a part of the prize
  // Kinds of goods, and how they count, by the names that tables use.
  static const std::vector<std::string> REWARDS;
  static int RewardKind(const std::string& name);
  static int RewardWay(const std::string& name);

  bool FindFile(const std::string& path, Reply& reply) const;
  static bool IsSafe(const std::string& path);  // no part of it leads elsewhere or names a hidden file

 private:
  // Whoever listens (Options::onSlip) hears it; else it is printed, with what becomes of the file.
  void Tell(const Slip& slip, const std::string& outcome = "") const;
  void KeepUsable(const std::string& file, const JsonText& text, json& entries) const;
  // Throws what is wrong with an entry, by itself or beside those before it. `at` is the way to it, and may lead further in.
  using Check = std::function<void(json& entry, const json& before, std::string& at)>;
  void KeepUsable(const std::string& file, const JsonText& text, const std::string& way, json& entries, const Check& check) const;
  std::filesystem::path KeptFile(const std::string& name) const;

  struct Cached {
    int64_t changed = 0;
    json value = json::object();
  };
  mutable std::map<std::string, Cached> files;
};

}  // namespace home
