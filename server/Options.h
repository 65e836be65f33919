// Options.h: how a home server is started.
#pragma once
#include <cstdint>
#include <functional>
#include <string>

namespace home {

// This must stay as it is: the game remembers whole addresses, with this one in them.
constexpr const char* ADDRESS = "http://127.0.0.1:51002";

struct Slip;

struct Options {
  std::string store = ":memory:";  // the database's file

  // Folders. Where one is empty, the server takes the one that the build has put beside the program.
  std::string content;  // what designers edit: events, tables, teams
  std::string built;    // pages that the build has drawn
  std::string assets;   // the game's own: names of computed players, blocked words, levels

  std::string country = "us";   // of this computer
  bool isCountryKnown = true;   // if not, each game tells its country by its language

  bool developer = false;  // also answers designers' tools; only those of the owner may change something
  std::string owner;       // the login name of the user who runs the server
  int people = 1;          // how many people share one user of this computer. Each user may do so many times as much
  int wordCost = 14;       // how slowly secret words are hashed: see SecretWord.h
  std::string shelf;       // the folder where designers' tools keep their files; empty: they can't

  std::function<int64_t()> clock;           // gives Unix seconds; empty: the computer's clock
  std::function<void(const Slip&)> onSlip;  // hears of mistakes in what designers write; empty: they are printed
  bool takesMistakes = false;  // also hands out tables with mistakes: for `content`, which looks for all of them by itself

  // For tests.
  uint64_t seed = 0;      // not 0: ids and tokens come out the same in each run
  bool remember = false;  // keeps all requests, for HomeServer::Seen
};

}  // namespace home
