// GiftBox.h: the gifts that wait for the player on the server. OnlineManager's record keeps them in two lists: GiftInbox is
// the mail, such as help from teammates or the gift of a code. GiftRankings are the prizes of a season and the gift of an
// update.
//
//   GiftBox::I->Claim({gift.giftId}, {.chestType = eChestType::Chest06});   // gives what is in it, and shows that
//
// What is claimed disappears from the lists at once. ClaimedGifts remembers it, and tells the server.
#pragma once
#include "framework/core/Singleton.h"
#include "services/messages/GiftRecords.h"

struct ChestReward;

class GiftBox : public SingletonMono<GiftBox> {
  FIELDS(GiftBox)
  // Asks the server for both lists. Only the newest question counts; all earlier ones give false.
  Task<bool> Refresh();
  // The same, but only if the last question is five minutes old, or ten seconds if it got no answer. True if it needn't ask.
  Task<bool> RefreshIfOld();

  // Gives what is in these gifts, and shows all of it together. Gifts that were claimed already are left out.
  void Claim(const std::vector<std::string>& giftIds, const ChestReward& show);
  void Claim(const std::vector<std::string>& giftIds);
  // Takes a gift out of its list, and notes it as claimed. The caller must give what is in it in the same step. None if
  // there is no such gift, if it was claimed before, or if its cards belong to another progress of the player. Such a gift
  // leaves the list, too, so nobody asks for it again. One that only a newer version of the game can give stays there, and
  // waits.
  [[nodiscard]] std::optional<OnlineGiftInfo> Take(const std::string& giftId);

  void SetHasNewMail(bool has);  // The mailbox has a badge.

  bool HasUpdateGift() const;  // the one that thanks the player for updating the game
  Task<bool> AskForUpdateGift();  // It comes with the next Refresh.

 private:
  void TakeAnswer(const OnlineGiftData& reply);

  double lastRefresh = 0;  // seconds since the game's start
  int refreshes = 0;  // how many were begun
};
