// FriendScoreBoards.h: boards below a level's popup: how others did in this level; and for guests, how to keep their progress.
#pragma once
#include "menus/widgets/EventBoards.h"
#include "online/records/RankingRecords.h"

class AvatarItem;
class BaseButton;
class Image;
class Label;

// One player's place.
class FriendScoreView : public BaseUIComp {
  FIELDS(FriendScoreView)
  static constexpr size_t MAX_NAME_LENGTH = 8;
  Ref<Object> groupSelected;  // it is the player himself
  Ref<Image> boardNumber;
  Ref<Label> boardNumberText, usernameText, bestScoreText;
  Ref<AvatarItem> avatar;
  void SetData(const LevelScoreInfo& info, int index, bool isPlayer);
};

// Levels that the player plays again.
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
  struct Known {
    std::vector<LevelScoreInfo> scores;
    double until = 0;  // then they are asked for again, since friends play on
  };
  static inline Map<int, Known> cachedLevelScoreInfosDict;
};

// Progress that only lies on this device.
class BoardSignInSocial : public BoardEventBase {
  FIELDS(BoardSignInSocial)
  Ref<BaseButton> savingProgressButton;
  bool CanShow(const std::string& popup, bool isHardLevel) const override;
  void Awake() override;
};
