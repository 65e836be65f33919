// TeamNews.h: marks for gifts and messages in the team, true until the player sees them. Nothing in the game adds marks today:
// the badge of the team goes by what the server says. This is a part of GameData.
#pragma once
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "player/RecordPart.h"

struct OnlineGiftInfo;
struct ResponseMsgInfo;

struct TeamNewsRecord {
  Map<std::string, bool> notifyGiftBox;  // by the gift's id
  Map<int, bool> notifyChat;             // by the message's id
};

class TeamNews : RecordPart {
 public:
  TeamNews(TeamNewsRecord& record, ISaveData& whole) : RecordPart(whole), record(record) {}

  static constexpr size_t limitLenghtNotify = 100;
  static inline bool isNotifyGiftBox = false, isNotifyChat = false;
  static inline constinit Event<bool> OnTeamNewsChanged;  // true: the player has seen everything
  const Map<std::string, bool>& notifyGiftBox() const { return record.notifyGiftBox; }
  const Map<int, bool>& notifyChat() const { return record.notifyChat; }
  void AddNotifyGiftBox(const std::vector<OnlineGiftInfo>& giftDatas);
  void CheckHasNotifyGift();    // Works out isNotifyGiftBox.
  void DisableNotifyGiftBox();  // The player has seen all gifts; the marks stay, as seen.
  void ClearNotifyGiftBox();    // Forgets the marks.
  void AddNotifyChat(const std::vector<ResponseMsgInfo>& msgs);
  void CheckHasNotifyChat();
  void DisableNotifyChat();
  void ClearNotifyChat();
  void UpdateNotifyIcon();

 private:
  TeamNewsRecord& record;
};
