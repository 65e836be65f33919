// Network.h: takes the calls of games from this computer's own address, and sends them the home server's answers.
//
//   Network network(HomeServer::PORT);
//   if (!network.TakePort(Network::ePortTaken::Wait)) return 1;
//   network.Serve(server, Network::eCallers::Players);   // until another thread calls End
//
// One caller must never be able to stop the others. So everything that callers could use up has a limit here: memory,
// threads, and time.
#pragma once
#include <httplib.h>

#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <string>

#include "HomeServer.h"

class Network {
 public:
  enum class ePortTaken { GiveUp, Wait };  // what to do while another program has the port
  enum class eCallers { Players, Developers };  // developers may send pictures, which are large

  explicit Network(int port);

  // False: another program has the port, and this one doesn't wait for it.
  bool TakePort(ePortTaken whileTaken);
  // Answers all calls until the end. False: the network has failed.
  bool Serve(HomeServer& server, eCallers callers);
  // From any thread: lets the running calls come to their end. False: it doesn't serve yet, so there is nothing to end.
  bool End();

 private:
  void SetLimits(eCallers callers);
  void RefuseStrangers();
  void Answer(HomeServer& server, const httplib::Request& request, httplib::Response& response);
  HomeServer::Reply DecideInTurn(HomeServer& server, const HomeServer::Request& asked, const httplib::Request& request);
  void AnswerLater(HomeServer& server, const HomeServer::Request& asked, const HomeServer::Reply& reply,
                   httplib::Response& response);
  void SendShared(httplib::Response& response, HomeServer::Reply& reply);

  const int port;
  httplib::Server sockets;
  socket_t door = -1;  // the socket on which calls arrive
  std::atomic<bool> isEnding = false;

  std::atomic<int> callers = 0;  // whom the home server is answering now
  std::mutex turnsLock;
  std::map<std::string, std::mutex> turns;  // by the caller's login name

  std::mutex sharedLock;
  std::map<size_t, std::weak_ptr<const std::string>> shared;  // large answers that are being sent, by their hash
};
