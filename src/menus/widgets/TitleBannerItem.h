// TitleBannerItem.h: the ribbon of a popup with its title, in the colour of the level's difficulty. Its first child is the
// first line, its second one a second line. It is not seen above that of a popup which lies over its own.
//
//   ribbon->SetTitle("Pause_Name");
//   ribbon->SetColorTitle(level.difficulty);
#pragma once
#include "config/GlobalLooks.h"
#include "framework/ui/BaseUIComp.h"

class BaseUIMenu;
class Label;

class TitleBannerItem : public BaseUIComp {
  FIELDS(TitleBannerItem)
  eTitleBannerType type = eTitleBannerType::Blue;         // where the ribbon has none
  Ref<Image> imgLeft1, imgLeft2, imgRight, imgHighlight;  // take the colour
  std::vector<Ref<Object>> lstImgBoard;                   // of the three bosses
  std::vector<Ref<Object>> imgBoardDifficult;             // by type
  Ref<Image> imgBoardBoss, imgIconBoss;                   // a plate with its skull
  Ref<Object> closePos;                                   // where the popup's close button belongs

  eTitleBannerType Type() const;  // that of its ribbon

  // Terms. An empty one hides its line.
  void SetTitle(const std::string& text);
  void SetTitle(const std::string& text1, const std::string& text2);
  void SetTitle(const std::vector<std::string>& textList);
  // Sets a parameter of the terms that are there.
  void SetTitleWithParams(const std::string& nameParams, const std::string& text);
  void SetTitleWithParams(const std::string& nameParams, const std::string& text1, const std::string& text2);
  void SetTitleWithParams(const std::string& nameParams, const std::vector<std::string>& textList);

  // By type, or by a level's difficulty.
  void SetColorTitle(GlobalLooks::Banner banner);
  void SetMaterialTitle(const Res<Material>& material);
  void SetBannerBoss(GlobalLooks::Banner banner);
  void SetBackgroundTileSpriteFollowDifficult(int difficultIndex);

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnStackChanged(BaseUIMenu*);
  bool isCovered = false;
  std::vector<Ref<Label>> textTitle1, textTitle2;
};
