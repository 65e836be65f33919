// ModePVPSearchMenu.h: the screen before a match. It seems to search for an opponent, whom the computer plays, and then
// shows both players.
//
//   ModePVPSearchMenu::Show({.onFound = [] { GameManager::I->StartPVPGame(3); }});
//
// The home closes meanwhile. The match is loaded behind this screen, and begins when the screen has gone.
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "level/session/LevelStop.h"
#include "liveops/boards/BotPlayerData.h"

class ClipPlayer;
class GunPicture;
class Image;
class Label;

struct PvpSearch {
  Action<> onFound;  // has to load the match
  Action<> onCancel = {};  // called when the player has cancelled the search, and is at home again
  // ---- For a duel. Otherwise a random opponent is found
  std::optional<BotPlayerData> opponent = {};  // with the points so far
  int playerScore = 0;  // the player's points so far
};

class ModePVPSearchMenu : public BaseUIMenu {
  FIELDS(ModePVPSearchMenu)
  static constexpr const char* identifier = "ModePVPSearchMenu";
  Ref<Image> playerAvatarImage, opponentAvatarImage;
  Ref<Label> playerNameText, playerScoreText, opponentNameText, opponentScoreText;
  std::vector<std::string> opponentNames;  // for random opponents. Without any, EventBotNameConfig gives a name.
  Ref<Object> cancelButton;
  Ref<Label> txtQueueTime;  // For a duel: a countdown of the seconds that the search may take.
  // For a duel: the search takes so many seconds, from the first number to below the second one.
  Vec2 queueTimeRandom = {2, 5};
  Ref<ClipPlayer> versus;  // has the clips "Search" and "Found"
  Ref<GunPicture> playerGun, opponentGun;
  Ref<Image> opponentShade;  // During the search: shadows of guns that pass by.
  std::vector<Ref<Image>> scenes;  // pictures of the world in which the match takes place

  static void Show(const PvpSearch& search);
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnClickCancelButton(); }
  void OnClickCancelButton();

  void OnDisable() override;

 private:
  enum class eState { Searching, Cancelled, Found };
  struct Player {
    std::string name;
    Res<Sprite> avatar;
    int score = 0;
  };
  Player ChooseOpponent() const;
  void ShowPlayer();
  void ShowScore(Label* text, int score) const;
  void ShowWorld(const std::string& world);
  void RunActionAfterSearch();
  void ShowOpponent();

  Routine CRRun();  // from the search until this screen closes
  Routine CRPassFaces();
  Routine CRCountDown();
  Routine CRCountQueue();  // shows the seconds meanwhile

  PvpSearch search;
  bool isOpponentKnown = false;  // Otherwise a random one is found.
  Player opponent;
  LevelStop waits;  // The match stands still until this screen has gone.
  eState state = eState::Searching;
};
