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

#include "HomeServer.h"
#include "calls/SharedTexts.h"
#include "calls/Turns.h"

class Network {
 public:
  enum class ePortTaken { GiveUp, Wait };       // what to do while another program has the port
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

  // One call, while it is answered.
  struct Visit {
    HomeServer& server;
    HomeServer::Request request;
    std::function<std::string()> findUser;  // gives the caller's login name, which takes a moment
  };
  void Answer(HomeServer& server, const httplib::Request& request, httplib::Response& response);
  HomeServer::Reply Ask(const Visit& visit);
  void Send(HomeServer::Reply reply, httplib::Response& response);
  void SendLater(const Visit& visit, const std::string& type, httplib::Response& response);

  const int port;
  httplib::Server sockets;
  socket_t door = -1;  // the socket on which calls arrive
  std::atomic<bool> isEnding = false;
  Turns turns;
  SharedTexts largeAnswers;
};
