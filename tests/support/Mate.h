// Mate.h: another player in the team of the game that runs here. It has no game of its own: it only sends the requests to the
// server that such a game would send. Each function throws if the server refuses its request, and says why.
//
//   Mate ben(server, "Ben");
//   ben.Join(TeamManager::TeamID());
//   ben.Say("Hello!");
//   EXPECT_TRUE(ben.Heard("to you"));
#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string>

class HomeServer;

class Mate {
 public:
  Mate(HomeServer& server, const std::string& name);  // A new player.
  // The same player after a restart of the server. `login` is what Login() returned before.
  static Mate Again(HomeServer& server, const std::string& name, const std::string& login);
  std::string Login() const { return account + " " + key + " " + team; }

  void Found(const std::string& teamName);  // Leaves the present team for a new one.
  void Join(const std::string& team);
  const std::string& Team() const { return team; }

  void Say(const std::string& text);
  void AskForHelp();
  void HelpLastRequest();               // Answers the newest request for help by somebody else.
  bool Heard(const std::string& text);  // Has the team's chat said this since the mate joined it?

  // Only for the head of a team:
  void Remove(const std::string& player);
  void AskOfTeam(int requiredLevel);  // Sets the level that players need to join the team.
  void CloseTeam();                   // From now on the team is private.

 private:
  enum class ePage { None, Latest };  // The messages that the mate gets on entering the chat.

  Mate() = default;
  nlohmann::json Call(const std::string& method, const std::string& path, const nlohmann::json& body);
  void EnterChat(ePage page);
  void Emit(const std::string& event, const nlohmann::json& record);
  void Listen();
  void Hear(const std::string& packet);
  void Note(const nlohmann::json& message);

  HomeServer* server = nullptr;
  std::string name, account, key, token;  // The token is good until the server is restarted, the key forever.
  std::string id, team, socket, heard;
  int lastRequest = 0;
};
