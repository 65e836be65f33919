// Options.h: how a home server is started.
#pragma once
#include <cstdint>
#include <functional>
#include <string>

namespace home {

// Fixed: the game remembers whole addresses.
constexpr const char* ADDRESS = "http://127.0.0.1:51002";

struct Slip;

struct Options {
  std::string store = ":memory:";  // the database file
  // Folders; those that the build has put beside this program when empty.
  std::string content;             // what designers edit
  std::string built;               // pages that the build has drawn
  std::string assets;              // of the game: names, forbidden words
  std::string country = "us";
  bool isCountryKnown = true;      // else games tell it by their language
  bool developer = false;          // the designers' tools may call too
  std::string owner;               // the login name of who runs it: his tools alone may change something
  int people = 1;                  // how many play as one user of the machine: what one person may do, they may so often
  int wordCost = 14;               // how slowly secret words are hashed: see SecretWord.h
  std::string shelf;               // the folder where they keep files; none when empty
  std::function<int64_t()> clock;  // Unix seconds; the machine's when empty
  std::function<void(const Slip&)> onSlip;  // in what designers write; printed when empty
  // For tests: ids and tokens come out the same in each run; requests are kept for Seen.
  uint64_t seed = 0;
  bool remember = false;
};

}  // namespace home
