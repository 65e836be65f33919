// TeamRequests.cpp: asks the chat server, and gives what its answer brings.
#include "social/chat/TeamRequests.h"

#include "cards/CollectionManager.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/rewards/CoinFlyPopup.h"
#include "online/accounts/ServerWait.h"
#include "online/api/OnlineManager.h"
#include "online/chat/ChatManager.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"

// The coins are the player's already. The counter shows them when they arrive there.
static void LetCoinsFly(int amount, Vec3 from) {
  auto coins = std::make_shared<CoinsOnTheWay>();
  coins->Add(amount);
  CoinFlyPopup::Show({.StartPos = from, .ValCoinFly = amount, .OnFirstCoin = Do(GameData::I.Get(), [coins] { coins->Land(); })});
}

bool TeamRequests::TellIfNotConnected() {
  const bool isConnected = ChatManager::I->Status() == CHAT_STATUS::Joined;
  if (!isConnected) MessageMenu::Show(eMessageText::ConnectProblem);
  return !isConnected;
}

void TeamRequests::Help(int msgId, Vec3 coinsFrom, Action<> onFail) {
  ChatManager& chat = *ChatManager::I;
  const int countWhenAsked = chat.CountOfHelps();
  const auto onAnswer = [coinsFrom, onFail, countWhenAsked](const ChatMsg::ResponseActiveHelp& reply) {
    const bool hasHelped = reply.IsSuccess() && !reply.info.msgs.empty();
    if (!hasHelped) return onFail();
    OnlineManager::I->ClearOnlineDataCache({eOnlineCacheType::MyTeamFullInfo});  // It lists how often each member has helped.
    GameTracking::TrackingTeamHelp(reply.helpScore, OnlineManager::I->DateJoinTeam());
    const int coins = ChatManager::I->ThankForHelp(reply.helpScore, countWhenAsked);
    if (coins > 0) LetCoinsFly(coins, coinsFrom);
  };
  chat.RequestActiveHelp(msgId, Do(&chat, onAnswer), Do(&chat, [onFail](int, const std::string&) { onFail(); }));
}

void TeamRequests::Cancel(int msgId) {
  // Both callbacks hold the wait, so it ends with the answer.
  auto wait = std::make_shared<ServerWait>(ServerWait::MayLeave);
  const auto fail = [wait](int status, const std::string&) {
    const bool isGone = status == int(eResponseCode::ERR_NOT_EXISTS);  // The player has left an earlier wait, and tapped again.
    if (!isGone) wait->TellError();
  };
  const auto onAnswer = [wait, fail](const ChatMsg::ResponseCancelHelp& reply) {
    if (!reply.IsSuccess() || reply.info.msgs.empty()) return fail(reply.statusCode, reply.message);
    auto request = ReadReply<ChatMsg::MsgHelpPackInfo>(reply.info.msgs[0].msg).value_or(ChatMsg::MsgHelpPackInfo());
    for (int card : request.cards) CollectionManager::I->IncreaseCardQuantity(card);
    if (!reply.giftId.empty()) OnlineManager::I->AddToDeleteGiftTeamChest(reply.giftId);
    OnlineManager::I->Save();
    OnlineManager::I->UpdateGiftData();  // Some cards come back by mail.
    if (!request.cards.empty() && !wait->IsLeft()) TextFlyPopup::Show({.term = "CardsAreBack_Name"});
  };
  ChatManager& chat = *ChatManager::I;
  chat.RequestCancelHelp(msgId, Do(&chat, onAnswer), Do(&chat, fail));
}
