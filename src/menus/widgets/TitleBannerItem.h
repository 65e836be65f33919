// TitleBannerItem.h: the ribbon with the title of a popup, in the colour of the level's difficulty. Among its children, the
// first label is the first line of the title, and the next one its second line. While another popup with a ribbon lies
// above, this ribbon is hidden.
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
  eTitleBannerType type = eTitleBannerType::Blue;         // for ribbons whose picture says nothing of its type
  Ref<Image> imgLeft1, imgLeft2, imgRight, imgHighlight;  // the parts that take the colour
  std::vector<Ref<Object>> lstImgBoard;                   // one for each of the three bosses
  std::vector<Ref<Object>> imgBoardDifficult;             // one for each type
  Ref<Image> imgBoardBoss, imgIconBoss;                   // a plate with a skull
  Ref<Object> closePos;                                   // where the popup's close button belongs

  eTitleBannerType Type() const;

  // The texts are terms. An empty one hides its line.
  void SetTitle(const std::string& text);
  void SetTitle(const std::string& text1, const std::string& text2);
  void SetTitle(const std::vector<std::string>& textList);
  // Sets a parameter of the terms that the lines show already.
  void SetTitleWithParams(const std::string& nameParams, const std::string& text);
  void SetTitleWithParams(const std::string& nameParams, const std::string& text1, const std::string& text2);
  void SetTitleWithParams(const std::string& nameParams, const std::vector<std::string>& textList);

  // A GlobalLooks::Banner is made from a type, or from a level's difficulty.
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
  std::vector<Ref<Label>> textTitle1, textTitle2;  // Each line may consist of several labels, such as its shadow.
};
