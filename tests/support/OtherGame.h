// OtherGame.h: runs the game of a second player beside the one that runs here, in a process of its own. Both games take turns,
// frame by frame, and the first player's server answers both.
//
//   OtherGame other([](OtherGame::Seat& seat) { … });    // Before a game starts here.
//   Bed::beside = [&] { other.Frame(&server); };
//   other.Play("tap MainMenu/Team");                      // Returns once it is done.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "HomeServer.h"

class OtherGame {
  using Words = std::vector<std::string>;
  // The connection between the two processes. They send messages by turns.
  class Wire {
   public:
    explicit Wire(int socket = -1) : socket(socket) {}
    void Send(const Words& words) const;
    Words Receive() const;  // Empty if the other process has ended.
    void Close();

   private:
    int socket;
  };

 public:
  // The second player's side, in its own process.
  class Seat {
   public:
    explicit Seat(Wire wire) : wire(wire) {}
    // Lets frames pass until the first game sends a line to play, and returns it.
    std::string NextLine();
    // Call this after each frame: it is the first game's turn then. A problem ends both games.
    void EndFrame(const std::string& problem = "");
    void Await();
    HomeServer::Reply Ask(const HomeServer::Request& request) const;

    std::string time;  // The time on the first player's device.
    int shots = 0;     // How many pictures both players have taken.

   private:
    Wire wire;
    std::string line;
    bool isIdle = false;
  };

  // `play` runs the second game in the new process, until the first game ends.
  explicit OtherGame(const std::function<void(Seat&)>& play);
  ~OtherGame();
  OtherGame(const OtherGame&) = delete;

  void Play(const std::string& line, int& shots);
  void Frame(HomeServer* server);  // nullptr if both use a server that runs elsewhere.

 private:
  Wire wire;
  int process = 0, shots = 0;
  std::string line;
  bool isReady = false;
};
