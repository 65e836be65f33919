// OlderMessages.h: fetches the messages of a room that are older than the shown ones, page by page.
#pragma once
#include "engine/core/Event.h"
#include "services/messages/ChatMsg.h"

class OlderMessages : public Tracked {
 public:
  Event<const std::vector<ResponseMsgInfo>&> onPage;
  Event<> onNoPage;  // The server doesn't give the page. The player may ask again.

  // Says where in the room's history the oldest shown message stands. At 0 there are no older ones.
  void BeginAt(int oldestShown);
  // Asks for the page before, if there is one that isn't on its way yet.
  void LoadMoreMessage();
  // A page that still comes is left out.
  void ForgetPage() { pageDue.reset(); }
  bool IsLoading() const;

 private:
  void OnPage(const ListMsg::Response& reply);
  void OnNoPage();

  int lastMessageOffsetValue = 0;  // the place of the oldest shown message
  std::optional<double> pageDue;   // A page was asked for, and should be here by then. Seconds since the game's start.
};
