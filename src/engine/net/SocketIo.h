// SocketIo.h: a lasting connection to a server that can speak first, carried by held requests.
//
//   chat->On("news", {this, &ChatScreen::OnNews});        // several handlers of an event are called in their order
//   chat->Open("https://chat.example", "/chat");
//   chat->Emit("join", Json::Write(record));              // one record, as JSON; so are those that come
//
// It connects by itself, also again after a loss, until Close. "connect" and "disconnect" are events too, with an empty text.
// What is emitted without a connection is lost, and so is what was on its way when the connection broke. An answer that isn't the
// server's, as a hotel's page, breaks it, too.
#pragma once
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/net/Http.h"

class SocketIo : public Tracked {
 public:
  using Handler = Action<const std::string&>;

  ~SocketIo() override { Close(); }
  void On(const std::string& event, Handler handler) { handlers[event].push_back(std::move(handler)); }
  void Open(const std::string& server, const std::string& channel);
  void Close();
  bool IsOpen() const { return isOpen; }
  void Emit(const std::string& event, const std::string& record);

 private:
  void Greet();
  void Listen();
  void Post(const std::string& packet);
  void PostNext();
  void Take(const std::string& packets);  // loses the connection when they are none
  void TakePacket(const std::string& packet);
  void Raise(const std::string& event, const std::string& record);
  void Lose();
  void Forget();  // what belongs to this connection
  Task<> GreetLater(int opening);
  HttpRequest Request(const char* method, float timeout) const;

  Map<std::string, std::vector<Handler>> handlers;
  std::string server, channel, session;  // the session is empty until the server has greeted
  std::vector<std::string> waiting;      // packets for the next POST
  HttpCall listening, posting;
  bool isWanted = false, isOpen = false, isPosting = false;
  int openings = 0;                      // answers to earlier ones are of no interest
  double delay = 0;
  float heldTime = 45;                   // seconds until the server must have spoken, as it has told
};
