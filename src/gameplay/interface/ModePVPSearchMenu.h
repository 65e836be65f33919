// ModePVPSearchMenu.h: looks for somebody to play a match against, and shows both before it begins.
//
//   ModePVPSearchMenu::Show({.onFound = [] { GameManager::I->StartPVPGame(3); }});
//
// It takes the place of the home. The match is loaded behind it and waits until it has gone.
#pragma once
#include "framework/ui/BaseUIMenu.h"
#include "gameplay/session/LevelStop.h"
#include "liveops/BotPlayerData.h"

class BaseButton;
class CanvasGroup;
class ClipPlayer;
class GunPicture;
class Image;
class Label;

struct PvpSearch {
  Action<> onFound;                            // starts the match
  Action<> onCancel = {};                      // the player is at home again
  std::optional<BotPlayerData> opponent = {};  // who will be found, with his points; else anybody
  int playerScore = 0;                         // with an opponent: the player's points
};

class ModePVPSearchMenu : public BaseUIMenu {
  FIELDS(ModePVPSearchMenu)
  static constexpr const char* identifier = "ModePVPSearchMenu";
  Ref<Image> playerAvatarImage, opponentAvatarImage;
  Ref<Label> playerNameText, playerScoreText, opponentNameText, opponentScoreText;
  std::vector<std::string> opponentNames;  // none: those of all computed players
  Ref<Object> cancelButton;                // until somebody is found
  Ref<Label> txtQueueTime;                 // of a duel: the seconds that a search may take
  Vec2 queueTimeRandom = {2, 5};           // and how many it takes, whole ones, without the second number
  Ref<ClipPlayer> versus;                  // "Search" and "Found"
  Ref<GunPicture> playerGun, opponentGun;
  Ref<Image> opponentShade;                // of guns that pass by
  std::vector<Ref<Image>> scenes;          // the world of the match, behind both

  static void Show(const PvpSearch& search);
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnClickCancelButton(); }
  void OnClickCancelButton();

  void OnDisable() override;

 private:
  void UpdateUI();
  void ShowWorld(const std::string& world);
  void ShowOpponent();
  Routine CRSearch();     // faces pass by
  Routine CRCountDown();  // both have been seen
  Routine CRCountQueue();
  Routine RunActionAfterSearch();
  Routine RunPop();
  PvpSearch search;
  LevelStop waits;  // the match, for both to be seen
  float queueTime = 0;
  bool isFound = false;
};
