// SocketIo.h: a lasting connection to a server, over which both sides can send events at any time. The chat uses it.
//
//   chat->On("news", {this, &ChatScreen::OnNews});        // OnNews(const std::string& record)
//   chat->Open("https://chat.example", "/chat");
//   chat->Emit("join", Json::Write(record));              // an event has a name and one record, as JSON
//
// It connects by itself, and does so again whenever the connection breaks, until Close. The events "connect" and "disconnect"
// tell of that; their record is empty. Events that are sent without a connection are lost, and so are those that were on their
// way when it broke. Code that needs them sent must send them again on "connect". A handler may call Close, but must not destroy
// the connection.
//
// The server can speak first, because the game always keeps one GET request open: the server answers it as soon as it has
// something to say, and the game sends the next one. What the game itself sends goes by POST requests, one after the other.
#pragma once
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/net/Http.h"
#include "engine/routines/Routine.h"

class SocketIo : public Tracked {
 public:
  using Handler = Action<const std::string&>;

  ~SocketIo() override { Close(); }
  // Several handlers of one event are called in the order in which they were added.
  void On(const std::string& event, Handler handler) { handlers[event].push_back(std::move(handler)); }
  // Does nothing while it is open already.
  void Open(const std::string& server, const std::string& channel);
  void Close();
  bool IsOpen() const { return isOpen; }
  void Emit(const std::string& event, const std::string& record);

 private:
  // ---- The connection. It begins with a greeting, in which the server gives it a session.
  void Greet();
  Task<> GreetLater(int connection);
  void Lose(const std::string& reason);
  // Forgets all that belongs to the present connection.
  void Drop();

  // ---- Sending
  HttpRequest Request(const char* method, float timeout) const;
  void Post(const std::string& packet);
  void PostNext();

  // ---- Receiving
  void Listen();
  void Take(const std::string& packets);
  void TakePacket(const std::string& packet);
  void TakeGreeting(const std::string& json);
  void TakeEvent(std::string content);
  void Raise(const std::string& event, const std::string& record);

  Map<std::string, std::vector<Handler>> handlers;
  std::string server, channel;
  bool isWanted = false;  // between Open and Close
  bool isOpen = false;    // the server has let the game into the channel
  std::string session;    // empty until the server has greeted
  int connection = 0;     // counts the connections, so that late answers to earlier ones are recognized
  double delay = 0;       // seconds until the next try to connect
  float heldTime = 45;    // seconds after which a GET request that got no answer means that the connection is lost
  HttpCall listening, posting;
  bool isPosting = false;
  std::vector<std::string> waiting;  // packets for the next POST request
};
