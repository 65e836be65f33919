// LevelPanels.cpp: the panels for a level's paths, map, stars, boss and targets.
#include "tools/editor/LevelPanels.h"

#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/render/Atlas.h"
#include "engine/render/LineRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/session/LevelPaths.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "tools/editor/BallPalette.h"
#include "tools/editor/BallRow.h"
#include "tools/editor/LevelBosses.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/editor/LevelFiles.h"
#include "tools/editor/RecordBox.h"

FIELDS_OF(EPathArea, path, missing)
FIELDS_OF(EPath, title, length, others, waiting, center)
FIELDS_OF(EPathPatternManager)
FIELDS_OF(EMapPicture, ground, thing, curve, ball, gun, boss)
FIELDS_OF(ECommonViewer, stars)
FIELDS_OF(EBossViewer, boss, style)
METHODS_OF(EBossViewer, OnAddBoss, OnRemoveBoss)
FIELDS_OF(ETargetItem, kind, subTarget)

// ---- Paths

void EPathArea::Show() {
  const LevelEditorUI& editor = *LevelEditorUI::I;
  const int levelIndex = LevelEditorUI::LevelIndex();
  ShowCopies(path->object, editor.ShowsPaths() ? editor.levelConfig.pathInfos.size() : 0);

  const bool playsFileOfAnother = editor.ShowsPaths() && !editor.IsChanged() && !LevelFiles::OwnsFile(levelIndex);
  missing->SetActive(playsFileOfAnother || !editor.ShowsPaths());
  std::string message = "There is no file for this level yet.\nSave makes it, as a copy of the level that was open before.";
  if (playsFileOfAnother) message = LevelFiles::DescribeSharedFile(levelIndex) + "\nSave gives it a copy of its own.";
  else if (Files::Exists(LevelFiles::PathOf(levelIndex)))
    message = "The file of this level can't be read.\nSave asks before anything takes its place.";
  missing->GetInChildren<Label>(true)->SetText(message);
}

void EPath::Show() {
  const PathInfo* path = As<PathInfo>();
  if (!path) return;
  std::string name = "Path " + std::to_string(Text::ToInt(place).value_or(0) + 1);
  title->SetText(name);
  length->SetText(Text::Format("Path Length = {0:0.0}", LevelPaths::LengthOf(*path)));
  for (BallRow* row : object->GetAllInChildren<BallRow>(true))
    if (row->place.starts_with("fixedBall") && row->object->Parent()->GetInParents<RecordView>() == this)
      row->name = name + " - " + row->place;
  for (Object* row : ShowCopies(center->object, path->centerFixedBallInfos.size())) {
    auto* balls = row->Get<BallRow>();
    int group = int(*Text::ToInt(balls->place));
    balls->place = Text::Format("centerFixedBallInfos.{0}.fixedBallInfos", group);
    balls->name = Text::Format("{0} - centerFixedBallInfos {1}", name, group + 1);
  }
  ShowOthers(*path);
}

// With a fixed chain, the other lists are hidden if they are empty. Those with balls stay visible, although the game doesn't use
// them, so that the designer can still see and remove these balls.
void EPath::ShowOthers(const PathInfo& path) {
  const bool hasChain = !path.fixedBalls.empty();
  bool hasBalls = false;
  std::vector<BallRow*> rows = others->GetAllInChildren<BallRow>(true);
  std::erase(rows, center.Get());  // This is only a template.
  for (BallRow* row : rows) {
    const bool isCenterGroup = row->object->Parent() == center->object->Parent();
    if (isCenterGroup && !row->object->ActiveSelf()) continue;  // A spare copy: the path has fewer groups.
    if (row->Count() > 0) hasBalls = true;
    row->SetActive(!hasChain || row->Count() > 0);
  }
  others->SetActive(!hasChain || hasBalls);
  waiting->SetActive(hasBalls && (hasChain || !path.patternInfo.patternIds.empty()));
}

// The first pattern of a path also sets how many balls the chain has. Without a number it never ends, and then the player can't
// reach some targets.
void EPathPatternManager::OnAdd() {
  constexpr int USUAL_BALL_COUNT = 50;
  RecordList::OnAdd();
  auto* path = object->Parent()->GetInParents<RecordView>()->As<PathInfo>();
  if (path && path->patternInfo.patternIds.size() == 1 && path->patternInfo.maxBall <= 0)
    path->patternInfo.maxBall = USUAL_BALL_COUNT;
}

// ---- The map

void EMapPicture::Show() {
  constexpr float HEIGHT = 9.6f;  // The height of what a phone shows, in units of the world.
  const LevelConfig& level = LevelEditorUI::I->levelConfig;
  unit = object->Size().y / (HEIGHT * level.cameraScale);
  ShowGround(level);
  ShowThings(level);
  ShowPaths(level);
  ShowGuns(level);
  ShowBosses(level);
}

void EMapPicture::ShowGround(const LevelConfig& level) {
  Res<Sprite> picture = Atlas::Find("MapBgs/" + level.customBg);
  ground->SetSprite(picture);
  if (picture) ground->object->SetSizeDelta(picture->size / picture->pixelsPerUnit * unit);
}

void EMapPicture::ShowThings(const LevelConfig& level) {
  std::vector<Object*> things = ShowCopies(thing->object, level.mapItems.size());
  for (size_t i = 0; i < things.size(); i++) {
    const MapItemConfig& item = level.mapItems[i];
    Res<Sprite> look = Atlas::Find("MapBgItems/" + item.spriteName);
    things[i]->Get<Image>()->SetSprite(look);
    if (!look) continue;
    things[i]->SetPivot(look->pivot);
    things[i]->SetSizeDelta(look->size / look->pixelsPerUnit * unit);
    things[i]->SetAnchoredPosition(Vec2(item.p) * unit);
    things[i]->SetLocalScale(item.s);
    things[i]->SetLocalAngles(item.a);
  }
}

void EMapPicture::ShowPaths(const LevelConfig& level) {
  std::vector<std::vector<Vec2>> tracks;
  Balls balls;
  for (const PathInfo& path : level.pathInfos) {
    if (!LevelEditorUI::I->ShowsPaths()) break;
    std::vector<Vec2> way;  // The points of all curves of this path, one after the other. Portals lead from curve to curve.
    for (const Spline& line : LevelPaths::CurvesOf(path)) {
      std::vector<Vec2>& track = tracks.emplace_back();
      for (float at = 0; at < line.Length() + STEP; at += STEP) track.push_back(line.PositionAt(at) * unit);
      way.insert(way.end(), track.begin(), track.end());
    }
    AddChain(path, way, balls);
  }
  ShowTracks(std::move(tracks));
  ShowBalls(balls);
}

// Adds the balls of a path as they stand after the opening push, when the player can shoot for the first time.
void EMapPicture::AddChain(const PathInfo& path, const std::vector<Vec2>& way, Balls& balls) {
  // The part of the path that the chain covers if the level doesn't say how many balls come out.
  constexpr float USUAL_PUSH = 0.3f;
  const std::vector<FixedBallInfo>& sent = path.fixedBalls.empty() ? path.fixedBallInfos : path.fixedBalls;
  size_t shown = path.startCount > 0 ? size_t(path.startCount) : size_t(USUAL_PUSH * float(way.size()) * STEP / BALL);
  for (size_t i = 0; i < std::min(shown, sent.size()); i++) {
    size_t place = size_t(float(shown - i) * BALL / STEP);
    if (place < way.size()) balls.emplace_back(way[place], &sent[sent.size() - 1 - i]);
  }
}

void EMapPicture::ShowTracks(std::vector<std::vector<Vec2>> tracks) {
  constexpr float WIDTH = 0.44f;  // Units of the world, as in the next functions.
  std::vector<Object*> lines = ShowCopies(curve->object, tracks.size());
  for (size_t i = 0; i < lines.size(); i++) {
    auto* line = lines[i]->Get<LineRenderer>();
    line->points = std::move(tracks[i]);
    line->startWidth = line->endWidth = WIDTH * unit;
  }
}

void EMapPicture::ShowBalls(const Balls& balls) {
  std::vector<Object*> chain = ShowCopies(ball->object, balls.size());
  for (size_t i = 0; i < chain.size(); i++) {
    chain[i]->SetAnchoredPosition(balls[i].first);
    chain[i]->SetLocalScale(BALL * unit / chain[i]->Size().y);
    chain[i]->Get<EPathBall>()->Show(*balls[i].second, int(i));
  }
}

void EMapPicture::ShowGuns(const LevelConfig& level) {
  constexpr float SIDE = 1.3f;
  std::vector<Object*> guns = ShowCopies(gun, level.towerInfos.size());
  for (size_t i = 0; i < guns.size(); i++) {
    guns[i]->SetAnchoredPosition(Vec2(level.towerInfos[i].GetPosition()) * unit);
    guns[i]->SetSize(Vec2(SIDE, SIDE) * unit);
  }
}

void EMapPicture::ShowBosses(const LevelConfig& level) {
  constexpr float SIDE = 1.6f;
  std::vector<Object*> bosses = ShowCopies(boss->object, level.bossInfos.size());
  for (size_t i = 0; i < bosses.size(); i++) {
    bosses[i]->SetAnchoredPosition(Vec2(level.bossInfos[i].GetPosition()) * unit);
    bosses[i]->SetSize(Vec2(SIDE, SIDE) * unit);
    for (const TargetIconConfig& icon : RollixGlobalConfig::I->targetIconConfigs)
      if (icon.targetType == TargetType::Boss && icon.ballStyle == BallStyle(level.bossInfos[i].style))
        bosses[i]->Get<Image>()->SetSprite(icon.icon);
  }
}

// ---- Stars

void ECommonViewer::Awake() {
  for (RecordBox* box : stars) box->onTyped.Add(this, &ECommonViewer::OnStarTyped);
}

void ECommonViewer::OnStarTyped() {
  for (int i = 0; i < int(stars.size()); i++)
    if (stars[size_t(i)]->input->Focused()) return GenStars(i);
}

void ECommonViewer::GenStars(int typed) {
  std::vector<int>& score = LevelEditorUI::I->levelConfig.starScore;
  if (typed >= int(score.size()) || score.size() < 3) return;
  // First the score for two stars, then the others from it. The one that the designer has typed stays.
  if (typed == 0) score[1] = score[0] * 2;
  if (typed == 2) score[1] = score[2] / 2;
  if (typed != 0) score[0] = score[1] / 2;
  if (typed != 2) score[2] = score[1] * 2;
}

// ---- Boss

static void MatchBoss() { LevelBosses::Match(LevelEditorUI::I->levelConfig); }

void EBossViewer::Awake() { style->onTyped.Add(&MatchBoss); }
void EBossViewer::Show() { boss->SetActive(!LevelEditorUI::I->levelConfig.bossInfos.empty()); }

void EBossViewer::OnAddBoss() {
  LevelEditorUI::I->BackupData();
  LevelBosses::Add(LevelEditorUI::I->levelConfig);
}
void EBossViewer::OnRemoveBoss() {
  LevelEditorUI::I->BackupData();
  LevelEditorUI::I->levelConfig.bossInfos.clear();
  LevelBosses::OnRemoved(LevelEditorUI::I->levelConfig);
}

// ---- Targets

void ETargetItem::Awake() {
  kind->onTyped.Add(this, &ETargetItem::OnKind);
  subTarget->onChanged.Add(this, &ETargetItem::OnSubTarget);
}

void ETargetItem::Show() {
  RecordRow::Show();
  const std::vector<LevelTargetInfo>& targets = LevelEditorUI::I->levelConfig.levelTargetInfos;
  // The game uses further targets only if the first one is to collect something. Those that it doesn't use look pale.
  const bool isUsed = place == "0" || (!targets.empty() && targets[0].type == TargetType::Collect);
  object->GetOrAdd<CanvasGroup>()->alpha = isUsed ? 1 : 0.5f;
  UpdateSubTargetDropDown();
}

void ETargetItem::UpdateSubTargetDropDown() {
  const auto* target = As<LevelTargetInfo>();
  if (!target) return;
  std::vector<std::string> names;
  std::vector<Res<Sprite>> icons;
  styles.clear();
  auto add = [&](BallStyle style, const Res<Sprite>& icon, const std::string& name) {
    styles.push_back(style);
    icons.push_back(icon);
    names.push_back(name);
  };
  const RollixGlobalConfig& game = *RollixGlobalConfig::I;
  if (target->type == TargetType::Collect)
    for (int color = 0; color < COLOR_COUNT; color++)
      add(BallStyle(color), LevelEditorUI::I->palette->IconOf(BallStyle(color), BallStyle(color)), NameOf(BallStyle(color)));
  for (const TargetIconConfig& config : game.targetIconConfigs) {
    if (config.targetType != target->type || !config.icon) continue;
    // For other targets, `ballStyle` holds the number of a boss or the like. The name of a ball would mislead the designer,
    // so the option is called as its picture.
    const std::string picture = config.icon->name.substr(config.icon->name.rfind('/') + 1);
    add(config.ballStyle, config.icon, target->type == TargetType::Collect ? NameOf(config.ballStyle) : picture);
  }
  if (std::ranges::count(styles, target->subType) == 0)
    add(target->subType, nullptr, target->type == TargetType::Boss ? NameOf(BossStyle(target->subType)) : NameOf(target->subType));
  subTarget->icons = std::move(icons);
  subTarget->SetOptions(std::move(names), int(std::ranges::find(styles, target->subType) - styles.begin()));
}

// The designer has chosen another kind of target. If what was to be collected before doesn't fit the new kind, its first option
// is chosen.
void ETargetItem::OnKind() {
  auto* target = As<LevelTargetInfo>();
  if (!target) return;
  const BallStyle before = target->subType;
  target->subType = BallStyle::None;  // Otherwise the list of options would include the old choice in any case.
  UpdateSubTargetDropDown();
  bool fits = std::ranges::count(styles, before) > 0;
  target->subType = fits || styles.empty() ? before : styles.front();
  MatchBoss();
  UpdateSubTargetDropDown();
}

void ETargetItem::OnSubTarget(int option) {
  LevelEditorUI::I->BackupData();
  auto* target = As<LevelTargetInfo>();
  if (!target) return;
  target->subType = styles.at(size_t(option));
  std::vector<BossInfos>& bosses = LevelEditorUI::I->levelConfig.bossInfos;
  if (target->type == TargetType::Boss && !bosses.empty()) bosses[0].style = BossStyle(target->subType);
  MatchBoss();
}
