// FriendScoreBoards.h: two boards below the popup of a level (see EventBoards.h). One shows how others did in this level;
// the other one tells guests how to keep their progress.
#pragma once
#include "menus/eventbase/EventBoards.h"
#include "services/messages/RankingRecords.h"

class AvatarItem;
class BaseButton;
class Image;
class Label;

// FriendScoreView: one player's place and score.
class FriendScoreView : public BaseUIComp {
  FIELDS(FriendScoreView)
  static constexpr size_t MAX_NAME_LENGTH = 8;  // Longer names are cut.
  Ref<Object> groupSelected;                    // shown for the player's own place
  Ref<Image> boardNumber;
  Ref<Label> boardNumberText, usernameText, bestScoreText;
  Ref<AvatarItem> avatar;
  void SetData(const LevelScoreInfo& info, int index, bool isPlayer);
};

// BoardFriendScore: the scores of others, for levels that the player has won before.
class BoardFriendScore : public BoardEventBase {
  FIELDS(BoardFriendScore)
  Ref<Object> loadingIcon, scroller, content;
  Ref<FriendScoreView> friendScoreViewPf;

  bool CanShow(const std::string& popup, bool isHardLevel) const override;
  void UpdateUI() override;

 private:
  Task<> ShowScore();
  void ShowRows(std::vector<LevelScoreInfo> rows);
  std::vector<Ref<FriendScoreView>> views;
  struct KnownScores {
    std::vector<LevelScoreInfo> scores;
    double validUntil = 0;  // in seconds since the start. Then the server is asked again, since friends play on.
  };
  static inline Map<int, KnownScores> cachedLevelScoreInfosDict;  // by the level's index
};

// BoardSignInSocial: invites guests to sign in, because their progress only lies on this device.
class BoardSignInSocial : public BoardEventBase {
  FIELDS(BoardSignInSocial)
  Ref<BaseButton> savingProgressButton;
  bool CanShow(const std::string& popup, bool isHardLevel) const override;
  void Awake() override;
};
