// ETargetItem.cpp: offers what a target can ask for, and keeps the boss in step with the target.
#include "tools/editor/ETargetItem.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"
#include "level/balls/BallStyle.h"
#include "level/config/LevelFacts.h"
#include "level/config/RollixGlobalConfig.h"
#include "tools/ballrows/BallPalette.h"
#include "tools/editor/LevelBosses.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/editor/RecordBox.h"
#include "tools/levelfiles/LevelFiles.h"

FIELDS_OF(ETargetItem, kind, subTarget)

void ETargetItem::Awake() {
  kind->onTyped.Add(this, &ETargetItem::OnKind);
  subTarget->onChanged.Add(this, &ETargetItem::OnSubTarget);
}

void ETargetItem::Show() {
  RecordRow::Show();
  const std::vector<LevelTargetInfo>& targets = Editor().levelConfig.levelTargetInfos;
  // The game uses further targets only if the first one is to collect something. Those that it doesn't use look pale.
  const bool isUsed = place == "0" || (!targets.empty() && targets[0].type == TargetType::Collect);
  object->GetOrAdd<CanvasGroup>()->alpha = isUsed ? 1 : 0.5f;
  UpdateSubTargetDropDown();
}

// ---- The options

namespace {
struct TargetOption {
  BallStyle style;  // For a boss, the number of its BossStyle.
  std::string name;
  Res<Sprite> icon;
};

// The game's pictures for a kind of target. For other kinds than Collect, the name of a ball would mislead the designer, so the
// option is called as its picture.
TargetOption OptionFrom(const TargetIconConfig& config) {
  const std::string picture = config.icon->name.substr(config.icon->name.rfind('/') + 1);
  const bool isBall = config.targetType == TargetType::Collect;
  return {config.ballStyle, isBall ? NameOf(config.ballStyle) : picture, config.icon};
}

std::vector<TargetOption> OptionsFor(const LevelTargetInfo& target) {
  std::vector<TargetOption> options;
  if (target.type == TargetType::Collect)
    for (int color = 0; color < COLOR_COUNT; color++) {
      const auto style = BallStyle(color);
      options.push_back({style, NameOf(style), Editor().palette->IconOf(style, style)});
    }
  for (const TargetIconConfig& config : RollixGlobalConfig::I->targetIconConfigs)
    if (config.targetType == target.type && config.icon) options.push_back(OptionFrom(config));
  // What the level asks for now is offered in any case.
  const bool isOffered = std::ranges::count(options, target.subType, &TargetOption::style) > 0;
  const bool isBoss = target.type == TargetType::Boss;
  if (!isOffered) options.push_back({target.subType, isBoss ? NameOf(BossStyle(target.subType)) : NameOf(target.subType), nullptr});
  return options;
}
}  // namespace

void ETargetItem::UpdateSubTargetDropDown() {
  const auto* target = As<LevelTargetInfo>();
  if (!target) return;
  std::vector<std::string> names;
  styles.clear();
  subTarget->icons.clear();
  for (const TargetOption& option : OptionsFor(*target)) {
    styles.push_back(option.style);
    names.push_back(option.name);
    subTarget->icons.push_back(option.icon);
  }
  subTarget->SetOptions(std::move(names), int(std::ranges::find(styles, target->subType) - styles.begin()));
}

// ---- Changes

// What a target of a new kind asks for at first: the same as before if that fits, or else the first option. Of things to collect,
// only those fit that come in this level.
BallStyle ETargetItem::FirstChoice(const LevelTargetInfo& target, BallStyle before) const {
  LevelConfig level = Editor().levelConfig;
  LevelFiles::FillPatterns(level);
  const auto fits = [&](BallStyle style) { return target.type != TargetType::Collect || LevelFacts::CanCollect(level, style, 1); };
  if (std::ranges::count(styles, before) > 0 && fits(before)) return before;
  const auto first = std::ranges::find_if(styles, fits);
  return first != styles.end() ? *first : before;
}

void ETargetItem::OnKind() {
  auto* target = As<LevelTargetInfo>();
  if (!target) return;
  const BallStyle before = target->subType;
  target->subType = BallStyle::None;  // Otherwise the list of options would include the old choice in any case.
  UpdateSubTargetDropDown();
  target->subType = FirstChoice(*target, before);
  LevelBosses::Match(Editor().levelConfig);
  UpdateSubTargetDropDown();
}

void ETargetItem::OnSubTarget(int option) {
  Editor().BackupData();
  auto* target = As<LevelTargetInfo>();
  if (!target) return;
  target->subType = styles.at(size_t(option));
  std::vector<BossInfos>& bosses = Editor().levelConfig.bossInfos;
  if (target->type == TargetType::Boss && !bosses.empty()) bosses[0].style = BossStyle(target->subType);
  LevelBosses::Match(Editor().levelConfig);
}
