// Content.h: gives out what designers edit in server/content, and all files that games download.
//
// A changed file holds at once, without a restart. An entry with a mistake is left out, and the mistake is named with its file
// and line. If a whole file can't be read, its last good state goes on.
#pragma once
#include <filesystem>
#include <stdexcept>

#include "Part.h"

namespace home {

struct JsonText;

// How the checks of designers' files say what is wrong: throws the text if something isn't right.
inline void Expect(bool isRight, const std::string& otherwise) {
  if (!isRight) throw std::runtime_error(otherwise);
}

// Thrown for a name that doesn't exist. A program that hears of it can say which names there are.
struct UnknownName : std::runtime_error {
  enum eKind { Reward, Event, Table };
  UnknownName(eKind kind, const std::string& name, const std::string& problem)
      : std::runtime_error(problem), kind(kind), name(name) {}
  eKind kind;
  std::string name;
};

// A designer's mistake.
struct Slip {
  std::string file;
  int line = 0;
  std::string problem;
  const UnknownName* unknown = nullptr;  // if the problem is an unknown name
  bool isUsed = false;                   // the entry works all the same, except for this problem
};

// A row of a table, by column. The names in tables may be written in capitals or small letters.
bool IsSame(const std::string& one, const std::string& other);
struct InAnyCase {
  bool operator()(const std::string& one, const std::string& other) const;
};
using Row = std::map<std::string, std::string, InAnyCase>;

class Content : public Part {
 public:
  using Part::Part;

  // ---- Files that designers edit

  const json& Read(const std::string& file) const;      // of the content folder, as "teams.json"
  const json& ReadJson(const std::string& path) const;  // anywhere
  std::vector<Row> Table(const std::string& name) const;

  // ---- Cells of tables

  static int Number(std::string cell);  // "1,500" is 1500
  // The goods of a row, as mail holds them. They stand in its columns `rewardTypeList`, `rewardAmountList` and `rewardAddTypeList`.
  static json Items(const Row& row);
  // Whether `Items` has everything that the row names. If a designer's mistake costs a part of a prize, the whole row isn't used.
  static bool GivesAll(const Row& row);
  static const std::vector<std::string> REWARDS;  // the names of all kinds of goods; games know them by their places in this list
  static int RewardKind(const std::string& name);  // the place of one; throws if there is none
  static int RewardWay(const std::string& name);  // how an amount counts: 0 pieces, 1 seconds, 2 packs of cards

  // ---- Files that games download

  bool FindFile(const std::string& path, Reply& reply) const;  // false: there is no such file
  static bool IsSafe(const std::string& path);  // it leads to no other folder, and to no hidden file

 private:
  // Tells Options::onSlip of a mistake, or prints it, together with what becomes of the file.
  void Tell(const Slip& slip, const std::string& outcome = "") const;

  // Looks at one entry, and throws what is wrong with it, by itself or beside the entries before it. `path` leads to the entry;
  // the check may lead it further, to the very place of the mistake.
  using Check = std::function<void(json& entry, const json& before, std::string& path)>;
  // Take the entries that can't be used out of a file, or out of one of its lists.
  void KeepUsable(const std::string& file, const JsonText& text, json& entries) const;
  void KeepUsable(const std::string& file, const JsonText& text, const std::string& path, json& entries, const Check& check) const;

  std::filesystem::path KeptFile(const std::string& name) const;

  struct Cached {
    int64_t changed = 0;  // when the file was changed last
    json value = json::object();
  };
  mutable std::map<std::string, Cached> files;  // by path
};

}  // namespace home
