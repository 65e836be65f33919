// Mate.h: another player's game, in the team of the one that runs here; as far as the server sees it.
//
//   Mate ben(server, "Ben", TeamManager::TeamID());
//   ben.Say("Hello!");
//   EXPECT_TRUE(ben.Heard("to you"));
#pragma once
#include <string>

class HomeServer;

class Mate {
 public:
  Mate(HomeServer& server, const std::string& name, const std::string& team = "");  // without one he founds his own
  void Say(const std::string& text);
  void AskForHelp();
  void HelpLastRequest();  // the newest one of others that he has heard of
  void Remove(const std::string& player);
  void AskOfTeam(int requiredLevel);  // of who wants to join
  void CloseTeam();                   // it is private from now on
  const std::string& Team() const { return team; }
  bool Heard(const std::string& text);  // since he came

 private:
  std::string Call(const std::string& method, const std::string& path, const std::string& body);
  void Emit(const std::string& event, const std::string& record);
  void Listen();

  HomeServer& server;
  std::string token, id, team, socket, heard;
  int lastRequest = 0;
};
