/*
 * Writes terms and values into the labels of a popup's ribbon, colours its parts through
 * GlobalLooks, and hides it while a ribbon higher in the menu stack is open. Awake collects the
 * labels of both lines, so the title setters reach nothing before it has run. Menu events and
 * OnDisable lead to OnStackChanged, which works out the covered state afresh and rescales only on
 * a change. SetColorTitle also stores the type on which Type falls back.
 */
#include "menus/widgets/TitleBannerItem.h"

#include "config/GlobalLooks.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseUIMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/util/HexColor.h"

FIELDS_OF(TitleBannerItem, type, Optional(imgLeft1), Optional(imgLeft2), Optional(imgRight), Optional(imgHighlight), lstImgBoard,
          imgBoardDifficult, Optional(imgBoardBoss), Optional(imgIconBoss), Optional(closePos))

namespace {
using Labels = std::vector<Ref<Label>>;

void Write(const Labels& line, const std::string& term) {
  for (const Ref<Label>& label : line) {
    label->SetActive(!term.empty());
    label->SetTerm(term);
  }
}

void WriteValue(const Labels& line, const std::string& name, const std::string& value) {
  for (const Ref<Label>& label : line) {
    label->SetActive(!value.empty());
    label->SetValue(name, value);
  }
}

// With index 1 of three objects, 0 and 2 go off and 1 goes on. An index outside the list, such as
// -1, turns all of them off. Null entries are skipped but keep their place.
void ShowOnly(const std::vector<Ref<Object>>& objects, int index) {
  for (size_t i = 0; i < objects.size(); i++)
    if (objects[i]) objects[i]->SetActive(int(i) == index);
}
}  // namespace

// Only direct children with a label of their own start a line. For the children picture, label A,
// label B, label C, A and B become the lines, and C is left alone.
void TitleBannerItem::Awake() {
  Labels* lines[] = {&textTitle1, &textTitle2};
  size_t line = 0;
  for (Object* child : object->Children()) {
    if (line == std::size(lines) || !child->Get<Label>()) continue;
    for (Label* label : child->GetAllInChildren<Label>(true)) lines[line]->push_back(label);
    line++;
  }
}

void TitleBannerItem::OnEnable() {
  Listen(CanvasManager::EventOnMenuPushed, &TitleBannerItem::OnStackChanged);
  Listen(CanvasManager::EventOnMenuPopped, &TitleBannerItem::OnStackChanged);
}
void TitleBannerItem::OnDisable() { OnStackChanged(nullptr); }
void TitleBannerItem::OnStackChanged(BaseUIMenu*) {
  // An inactive ribbon looks for a null menu, finds none, and so counts as uncovered, which gives
  // it its scale back.
  const BaseUIMenu* ownMenu = ActiveInTree() ? GetInParents<BaseUIMenu>() : nullptr;
  const std::vector<BaseUIMenu*> open = CanvasManager::GetAllOpenedUI();  // from the lowest to the highest
  const auto own = std::ranges::find(open, ownMenu);
  const auto hasRibbon = [](const BaseUIMenu* menu) {
    return menu->UILayer >= eUILayer::Popup && menu->GetInChildren<TitleBannerItem>();
  };
  // The test against end() has to come first, as own + 1 is valid only for a menu that was found.
  // With three open menus and this one at index 1, only index 2 is asked.
  const bool isCoveredNow = own != open.end() && std::any_of(own + 1, open.end(), hasRibbon);
  if (isCovered == isCoveredNow) return;
  isCovered = isCoveredNow;
  // At scale 0 the object stays active, so ActiveInTree still holds when the next menu event
  // comes.
  object->SetLocalScale(isCovered ? 0 : 1);
}

// ---- Texts

void TitleBannerItem::SetTitle(const std::string& text) { Write(textTitle1, text); }
void TitleBannerItem::SetTitle(const std::string& text1, const std::string& text2) {
  Write(textTitle1, text1);
  Write(textTitle2, text2);
}
// An empty list changes nothing, a single text leaves the second line as it was, and texts after
// the second are ignored.
void TitleBannerItem::SetTitle(const std::vector<std::string>& textList) {
  if (!textList.empty()) SetTitle(textList[0]);
  if (textList.size() > 1) Write(textTitle2, textList[1]);
}

void TitleBannerItem::SetTitleWithParams(const std::string& nameParams, const std::string& text) {
  WriteValue(textTitle1, nameParams, text);
}
// Unless both lines have labels, neither is written.
void TitleBannerItem::SetTitleWithParams(const std::string& nameParams, const std::string& text1, const std::string& text2) {
  if (textTitle1.empty() || textTitle2.empty()) return;
  WriteValue(textTitle1, nameParams, text1);
  WriteValue(textTitle2, nameParams, text2);
}
void TitleBannerItem::SetTitleWithParams(const std::string& nameParams, const std::vector<std::string>& textList) {
  if (textList.size() > 1) SetTitleWithParams(nameParams, textList[0], textList[1]);
  else if (!textList.empty()) SetTitleWithParams(nameParams, textList[0]);
}

// ---- Colours

eTitleBannerType TitleBannerItem::Type() const {
  if (!imgLeft1) return type;
  // The picture goes before the stored type, which counts only when GlobalLooks answers None.
  const eTitleBannerType typeOfPicture = GlobalLooks::I->GetTitleBannerTypeByRibbon(imgLeft1->sprite);
  return typeOfPicture == eTitleBannerType::None ? type : typeOfPicture;
}

void TitleBannerItem::SetColorTitle(GlobalLooks::Banner banner) {
  type = banner.type;
  SetMaterialTitle(GlobalLooks::I->GetMatTitleBanner(banner));
  // The type's number is the index, so the list must follow the order of eTitleBannerType.
  ShowOnly(imgBoardDifficult, int(type));
  if (!imgBoardBoss || !imgIconBoss) return;
  imgBoardBoss->SetColor(SharedHelper::GetColorByHex(GlobalLooks::I->GetHexColorBgSkullTitleBanner(banner)));
  imgIconBoss->SetSprite(GlobalLooks::I->GetSpriteSkullTitleBanner(banner));
}

void TitleBannerItem::SetMaterialTitle(const Res<Material>& material) {
  for (const Ref<Image>& image : {imgLeft1, imgLeft2, imgRight, imgHighlight})
    if (image) image->material = material;
}

void TitleBannerItem::SetBannerBoss(GlobalLooks::Banner banner) { ShowOnly(lstImgBoard, GlobalLooks::GetCurIndexBoss(banner)); }

void TitleBannerItem::SetBackgroundTileSpriteFollowDifficult(int difficultIndex) {
  // Unlike in SetMaterialTitle, the highlight is left out here.
  for (const Ref<Image>& image : {imgLeft1, imgLeft2, imgRight})
    if (image) GlobalLooks::I->SetDifficultBackgroundTilePopupImage(image, difficultIndex);
}
