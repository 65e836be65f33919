// Mate.h: another player in the team of the game that runs here. It has no game of its own: it only sends the requests to the
// server that such a game would send.
//
//   Mate ben(server, "Ben", TeamManager::TeamID());
//   ben.Say("Hello!");
//   EXPECT_TRUE(ben.Heard("to you"));
#pragma once
#include <string>

class HomeServer;

class Mate {
 public:
  Mate(HomeServer& server, const std::string& name, const std::string& team = "");  // Without a team, the mate founds one.
  void Say(const std::string& text);
  void AskForHelp();
  void HelpLastRequest();  // Answers the newest request for help by somebody else.
  void Remove(const std::string& player);
  void AskOfTeam(int requiredLevel);  // Sets the level that players need to join the team.
  void CloseTeam();                   // From now on the team is private.
  const std::string& Team() const { return team; }
  bool Heard(const std::string& text);  // Has the team's chat said this since the mate joined it?

 private:
  std::string Call(const std::string& method, const std::string& path, const std::string& body);
  void Emit(const std::string& event, const std::string& record);
  void Listen();

  HomeServer& server;
  std::string token, id, team, socket, heard;
  int lastRequest = 0;
};
