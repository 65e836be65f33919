// OtherGame.h: a second player's game beside the one that runs here, in a process of its own. Both go on frame by frame, and the
// first one's server answers both.
//
//   OtherGame other([](OtherGame::Seat& seat) { … });    // before any game runs here
//   Bed::beside = [&] { other.Frame(&server); };
//   other.Play("tap MainMenu/Team");                      // returns when it is done
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "HomeServer.h"

class OtherGame {
  using Words = std::vector<std::string>;
  // What the two processes say to each other, by turns.
  class Wire {
   public:
    explicit Wire(int socket = -1) : socket(socket) {}
    void Send(const Words& words) const;
    Words Receive() const;  // empty: nobody is there any more
    void Close();

   private:
    int socket;
  };

 public:
  // Where the second game sits, in its own process.
  class Seat {
   public:
    explicit Seat(Wire wire) : wire(wire) {}
    // Frames pass until there is a line to play.
    std::string NextLine();
    // After each frame: the first game has its turn. A problem ends both.
    void EndFrame(const std::string& problem = "");
    void Await();
    HomeServer::Reply Ask(const HomeServer::Request& request) const;

    std::string time;  // of the first game's device
    int shots = 0;     // pictures of both

   private:
    Wire wire;
    std::string line;
    bool isIdle = false;
  };

  // `play` begins with the first line, and leads the other game until the first one ends.
  explicit OtherGame(const std::function<void(Seat&)>& play);
  ~OtherGame();
  OtherGame(const OtherGame&) = delete;

  void Play(const std::string& line, int& shots);
  void Frame(HomeServer* server);  // none when both ask one that stands elsewhere

 private:
  Wire wire;
  int process = 0, shots = 0;
  std::string line;
  bool isReady = false;
};
