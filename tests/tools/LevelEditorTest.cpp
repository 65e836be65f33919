// The level editor's files and its way back: what a designer must not lose.
#include <gtest/gtest.h>

#include <array>
#include <filesystem>
#include <set>

#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/layouts/Scenes.h"
#include "engine/pictures/Picture.h"
#include "engine/screen/Device.h"
#include "engine/ui/Label.h"
#include "level/balls/BallStyle.h"
#include "level/config/LevelConfigList.h"
#include "support/AssetFolder.h"
#include "support/Bed.h"
#include "support/Errors.h"
#include "tools/ballrows/BallRow.h"
#include "tools/ballrows/EPatternArea.h"
#include "tools/ballrows/EPatternItem.h"
#include "tools/ballrows/ListClipboard.h"
#include "tools/cheats/GameMenuCheat.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/LevelBosses.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/levelfiles/LevelFiles.h"
#include "tools/levelfiles/LevelList.h"
#include "tools/levelfiles/ManyLevels.h"
#include "tools/pathtool/EditPathManager.h"
#include "tools/testing/TestManager.h"

namespace {
// A folder of the designer's own, with a copy of level 7.
LevelConfig StartEditor() {
  std::string data = Bed::NewDataFolder(), folder = data + "/Designs";
  Bed::Start({.data = data});
  // Index 6 is the file 7.txt, as indexes count from 0. The path is asked for before the folder
  // changes, because later PathOf looks in the designer's folder.
  std::string game = LevelFiles::PathOf(6);
  Files::MakeFolder(folder);
  EXPECT_TRUE(Files::Write(folder + "/7.txt", Files::Read(game).value()));
  // Folder and index are set before the scene loads, so that the editor starts with the copy and
  // not with the game's file.
  LevelEditorUI::SetLevelFolder(folder);
  LevelEditorUI::SetLevelIndex(6);
  Device::SetFrameSize({1920, 1080});
  Scenes::Load("LevelToolScene");
  Bed::Frames(3);
  return LevelFiles::Read(6).value();
}
}  // namespace

TEST(LevelFiles, ALevelThatPlaysTheFileOfAnotherGetsItsOwn) {
  LevelConfig level = StartEditor();
  std::string folder = LevelFiles::Folder();
  auto fileOf = [](int index) { return LevelConfigList::I->GetLevelPath(index); };
  // Both loops need a list in which two later levels play the file of an earlier one. In a list
  // that leads to the files 1, 1, 1, `again` would be index 1 and `next` index 2.
  int again = 0;  // the first level that is an earlier one once more, as in the game
  while (fileOf(again) == std::to_string(again + 1)) again++;
  int next = again + 1;  // and then that comes again
  while (fileOf(next) != fileOf(again)) next++;
  std::string original = folder + "/" + fileOf(again) + ".txt";
  // Puts the shared file into the designer's folder, so that PathOf finds it there and the game's
  // own file stays out of the test.
  EXPECT_TRUE(Files::Write(original, Json::Write(level)));
  int steps = level.stepCount;
  EXPECT_EQ(LevelFiles::PathOf(again), original);
  std::string own = LevelFiles::OwnPath(again);
  level.stepCount = steps + 1;
  // Save returns what went wrong, so an empty text means that the file is written.
  EXPECT_EQ(LevelFiles::Save(level, own), "");
  EXPECT_NE(Files::Read(original), Files::Read(LevelFiles::PathOf(again)));

  // The next start knows it by its file alone.
  LevelConfigList::Set(nullptr);
  EXPECT_EQ(LevelFiles::Read(again)->stepCount, steps + 1);
  // Only the level that was saved has got a file; the other one that shares the original still
  // reads the old steps.
  EXPECT_EQ(LevelFiles::Read(next)->stepCount, steps);
  // Save doesn't make folders: a mistyped one is named instead.
  EXPECT_EQ(LevelFiles::Save(level, folder + "/missing/7.txt"), "There is no folder " + folder + "/missing");
}

// Players get them only if the list names them.
struct GameLevels : AssetFolder {
  // The "%" is the file of the second level, which the test fills in. The third level plays file 1
  // until it gets its own.
  static constexpr const char* LIST = R"({"levelSortingData":[{"levelIndex":1,"levelConfigIndex":1},
      {"levelIndex":2,"levelConfigIndex":%},{"levelIndex":3,"levelConfigIndex":1}]})";
};
TEST_F(GameLevels, NewOnesOfTwoEditorsAreListed) {
  std::string list = folder / "Configs/LevelConfigList.json", own = folder / "Levels/Normal/3.txt";
  Put("Configs/LevelConfigList.json", Text::Replace(LIST, "%", "1"));
  Put("Levels/Normal/1.txt", "{}");
  EXPECT_EQ(LevelFiles::PathOf(2), folder / "Levels/Normal/1.txt");
  // Goes straight to the disk, behind the back of the list that was read above. Save must add its
  // entry to this newer list: if it wrote the one in memory, level 2 would lead to file 1 again,
  // and the check for "2" below would fail.
  EXPECT_TRUE(Files::Write(list, Text::Replace(LIST, "%", "2")));  // the other editor
  EXPECT_EQ(LevelFiles::ReasonToAsk(own), "");
  // The path was chosen before this, so Save has to go by the path and not by the folder that is
  // set now.
  LevelEditorUI::SetLevelFolder("/another");  // was typed meanwhile
  EXPECT_EQ(LevelFiles::Save(LevelConfig(), own), "");
  LevelEditorUI::SetLevelFolder("");
  EXPECT_EQ(LevelFiles::PathOf(2), own);
  auto written = Json::ReadNew<LevelConfigList>(Files::Read(list).value());
  EXPECT_EQ(written.GetLevelPath(1), "2");
  EXPECT_EQ(written.GetLevelPath(2), "3");

  // A script adds the next one: a designer who opens it sees it, and not the one that was played in its place.
  EXPECT_TRUE(Files::Write(folder / "Levels/Normal/4.txt", "{}"));
  EXPECT_TRUE(Files::Write(list, Text::Replace(Files::Read(list).value(), "]", ", {\"levelIndex\": 4, \"levelConfigIndex\": 4}]")));
  // Drops what is known of the list, so that index 3 leads to the new entry.
  LevelList::ReadAgain();
  EXPECT_EQ(LevelFiles::PathOf(3), folder / "Levels/Normal/4.txt");

  // One that was copied there by hand is nobody's to replace.
  EXPECT_TRUE(Files::Write(folder / "Levels/Normal/4.txt", "{}"));
  // Above there was no question for a path without a file. Here a file is there that the editor
  // has neither opened nor written.
  EXPECT_NE(LevelFiles::ReasonToAsk(folder / "Levels/Normal/4.txt"), "");
}

TEST(LevelRange, IsReadFromWhatADesignerTypes) {
  EXPECT_EQ(LevelRange::Parse("5,7"), (LevelRange{5, 7}));
  // A single number leaves the end open, which means 300; an empty text means the whole range.
  EXPECT_EQ(LevelRange::Parse(" 12 "), (LevelRange{12, 300}));
  EXPECT_EQ(LevelRange::Parse(""), (LevelRange{1, 300}));
  // Refused are words, a range that runs backwards, a third number, a level 0, and a comma with
  // nothing behind it.
  for (const char* wrong : {"a", "7,5", "1,2,3", "0", "5,"}) EXPECT_FALSE(LevelRange::Parse(wrong)) << wrong;
}

TEST(LevelEditor, EachFileHasItsOwnWayBack) {
  StartEditor();
  // A frame runs before the switch, so the editor has had an update since the last change to its
  // level.
  auto open = [](int index) {
    Bed::Frames();
    LevelEditorUI::SetLevelIndex(index);
    Editor().LoadLevel();
  };
  auto now = [] { return Editor().levelConfig.stepCount; };
  int before = now();
  // BackupData notes the state before a change, so it has to come first. The tests then change
  // levelConfig directly, and Undo leads back to what was noted.
  Editor().BackupData();
  Editor().levelConfig.stepCount = 33;
  open(11);  // no file yet: the copy stays
  EXPECT_EQ(now(), 33);
  // The copy takes over the content, but not the steps: those belong to the file of level 7.
  EXPECT_FALSE(Editor().CanUndo());
  Editor().BackupData();
  Editor().levelConfig.stepCount = 12;
  EXPECT_TRUE(Editor().SaveLevel());

  open(6);  // what was left there unsaved is a step back
  EXPECT_EQ(now(), before);
  // The steps lead from the file to the unsaved 33, and from there to the first state. The third
  // Undo finds nothing earlier and changes nothing.
  Editor().Undo();
  EXPECT_EQ(now(), 33);
  Editor().Undo();
  EXPECT_EQ(now(), before);
  Editor().Undo();
  EXPECT_EQ(now(), before);
  EXPECT_EQ(LevelEditorUI::LevelIndex(), 6);
  Editor().Redo();
  EXPECT_EQ(now(), 33);
  Editor().BackupData();
  Editor().levelConfig.stepCount = 44;
  // A new change after going back cuts off the steps that lay ahead.
  EXPECT_FALSE(Editor().CanRedo());
  EXPECT_TRUE(Editor().SaveLevel());
  EXPECT_EQ(LevelFiles::Read(6)->stepCount, 44);
  EXPECT_EQ(LevelFiles::Read(11)->stepCount, 12);

  // So does what is done to many levels at once.
  LevelConfig other = Editor().levelConfig;
  other.stepCount = 55;
  // Replace works on the file alone, without the editor. Still, the 44 that it replaces is one
  // step back when the level is opened.
  EXPECT_TRUE(LevelFiles::Replace(LevelFiles::OwnPath(6), other));
  open(6);
  EXPECT_EQ(now(), 55);
  Editor().Undo();
  EXPECT_EQ(now(), 44);

  // It writes nothing where nothing differs, and ends with the first file that fails.
  std::string file = LevelFiles::OwnPath(6), byHand = Text::Replace(Files::Read(file).value(), ",", ", ");
  EXPECT_TRUE(Files::Write(file, byHand));
  EXPECT_FALSE(LevelFiles::Replace(file, other));
  EXPECT_EQ(Files::Read(file), byHand);
  // The failed write logs an error, which would fail this test if it were not announced.
  ExpectError("No space left on device");
  Files::FailWrites(true);
  // Without a difference Replace would not try to write, and nothing could fail.
  other.stepCount = 66;
  EXPECT_EQ(LevelFiles::RunBatch([&] { return std::to_string(LevelFiles::Replace(file, other)); }).message,
            "It ended early: Could not write " + file);
  Files::FailWrites(false);
}

TEST(LevelEditor, SaveReplacesOnlyWhatWasOpenedHere) {
  LevelConfig level = StartEditor();
  std::string file = LevelFiles::OwnPath(6);
  auto now = [] { return Editor().levelConfig.stepCount; };
  // None of these three saves asks: the first replaces what was opened, the second what the editor
  // wrote itself, and the third finds no file to replace.
  EXPECT_TRUE(Editor().SaveLevel());
  EXPECT_TRUE(Editor().SaveLevel());
  Files::Delete(file);
  EXPECT_TRUE(Editor().SaveLevel());

  // Another designer has saved the level, too: replacing that version leaves a way back to it.
  level.stepCount = 77;
  std::string theirs = Json::Write(level);
  EXPECT_TRUE(Files::Write(file, theirs));
  Editor().BackupData();
  Editor().levelConfig.stepCount = 12;
  // False means that nothing is written yet, because a question is open. In this question answer 0
  // replaces the file and answer 1 leaves it.
  EXPECT_FALSE(Editor().SaveLevel());
  EXPECT_EQ(Files::Read(file), theirs);
  Editor().question->OnAnswer(0);
  EXPECT_EQ(LevelFiles::Read(6)->stepCount, 12);
  // The step back leads to the other designer's 77, though this editor never showed it before.
  Editor().Undo();
  EXPECT_EQ(now(), 77);
  EXPECT_TRUE(Editor().SaveLevel());

  // A designer who has changed nothing sees what is new. A level with a stray comma is there, and stays.
  Bed::Frames();
  // An empty file is treated as a damaged one, too, and not as a level that has yet to be made.
  for (const std::string& text : {std::string("{\"stepCount\": 5,, }"), std::string()}) {
    EXPECT_TRUE(Files::Write(file, text));
    Editor().LoadLevel();
    EXPECT_NE(Editor().textMessage->Shown().find("can't be read: "), std::string::npos);
    EXPECT_FALSE(Editor().SaveLevel());
    Editor().question->OnAnswer(1);
    // Play would have to save first, so it asks the same question and must not touch the file
    // before the answer.
    Editor().Play();
    EXPECT_TRUE(Editor().question->ActiveInTree());
    EXPECT_EQ(Files::Read(file), text);
    Editor().question->OnAnswer(1);
    Editor().SaveLevel();
    Editor().question->OnAnswer(0);
    // The replaced text can't become a step back, as it isn't a readable level. It is kept as a
    // file beside the level.
    EXPECT_EQ(Files::Read(LevelFiles::Folder() + "/7.damaged"), text);
  }
}

// A newer game has written it, or somebody by hand.
TEST(LevelEditor, WhatCantBeReadIsNamedAndLeavesTheFileOnlyAfterAQuestion) {
  StartEditor();
  std::string file = LevelFiles::OwnPath(6), level = Files::Read(file).value();
  std::string newer = "{\"wind\": 3,\n\"ballSpeed\": \"fast\"," + level.substr(level.find('{') + 1);
  EXPECT_TRUE(Files::Write(file, newer));
  Editor().LoadLevel();
  EXPECT_EQ(Editor().textMessage->Shown(), "Not all of 7.txt can be read: line 1: LevelConfig has no field \"wind\", and 1 more");
  EXPECT_FALSE(Editor().SaveLevel());
  Editor().question->OnAnswer(1);
  EXPECT_EQ(Files::Read(file), newer);
  LevelConfig other = Editor().levelConfig;
  // Makes the level differ, so that the batch has a reason to write. It must stop all the same,
  // since writing would lose what it can't read.
  other.stepCount++;
  EXPECT_FALSE(LevelFiles::RunBatch([&] { return std::to_string(LevelFiles::Replace(file, other)); }).isWhole);
  EXPECT_EQ(Files::Read(file), newer);

  EXPECT_FALSE(Editor().SaveLevel());
  Editor().question->OnAnswer(0);
  EXPECT_EQ(Files::Read(LevelFiles::Folder() + "/7.damaged"), newer);
  // Now the file is the one that the editor wrote, so there is no question any more.
  EXPECT_TRUE(Editor().SaveLevel());
  EXPECT_TRUE(Files::Write(file, Text::Replace(newer, "\"wind\": 3,", "")));
  Editor().LoadLevel();
  EXPECT_EQ(Editor().textMessage->Shown(), "Not all of 7.txt can be read: line 2: \"fast\" does not fit ballSpeed");
}

TEST(LevelEditor, WhatACrashHasLeftIsOfferedUntilItIsSavedOrUnwanted) {
  StartEditor();
  auto open = [] {
    Bed::Frames();
    Editor().LoadLevel();
    return Editor().textMessage->Shown();
  };
  Editor().BackupData();
  Editor().levelConfig.stepCount = 33;
  EXPECT_EQ(open(), Snapshots::LEFT);
  // Opening the level once more doesn't use up the offer.
  EXPECT_EQ(open(), Snapshots::LEFT);
  Editor().Undo();
  EXPECT_EQ(Editor().levelConfig.stepCount, 33);
  Bed::Frames();
  // Back to what the file holds. Neither saved nor refused, the changes are offered again.
  Editor().Redo();  // only looked at
  EXPECT_EQ(open(), Snapshots::LEFT);
  Editor().Undo();
  Bed::Frames();
  // Leave asks because there are unsaved changes, and calls the function once the designer has
  // answered.
  Editor().Leave("Go on", [] { Editor().LoadLevel(); });
  Bed::Tap("question/Save");
  EXPECT_EQ(open(), "");
  EXPECT_EQ(Editor().levelConfig.stepCount, 33);

  // A pull in the night has changed the file: the designer is told that a step back leads to what was there before.
  Editor().BackupData();
  Editor().levelConfig.stepCount = 44;
  Bed::Frames();
  std::string file = LevelFiles::OwnPath(6);
  // Makes the file newer than the changes that were left. The message has to differ, since the
  // file is no longer the one they were made on.
  std::filesystem::last_write_time(file, std::filesystem::file_time_type::clock::now() + std::chrono::hours(9));
  EXPECT_EQ(open(), Snapshots::LEFT_BEFORE);

  // Changes that the designer doesn't want are a step back, and never offered again.
  Editor().Undo();
  Editor().Leave("Go on", [] { Editor().LoadLevel(); });
  Bed::Tap("question/Go on without saving");
  EXPECT_EQ(open(), "");
  EXPECT_EQ(Editor().levelConfig.stepCount, 33);
  // Giving up ends the offer, but the 44 stays within reach of Undo.
  Editor().Undo();
  EXPECT_EQ(Editor().levelConfig.stepCount, 44);
}

// The next level has no file yet, so it begins as a copy of this one.
TEST(LevelEditor, ChangesThatWereGivenUpDontComeAlong) {
  StartEditor();
  const int before = Editor().levelConfig.stepCount;
  Editor().BackupData();
  Editor().levelConfig.stepCount = before + 1;
  Bed::Frames();
  Editor().Leave("Go on", [] {
    // Index 11 has no file and copies the level that is left. That must be the state before the
    // change which the designer has just refused.
    LevelEditorUI::SetLevelIndex(11);
    Editor().LoadLevel();
  });
  Bed::Tap("question/Go on without saving");
  EXPECT_EQ(Editor().levelConfig.stepCount, before);
}

// A designer has begun an own chain where a fight had its acts: the acts are played no longer, but they are work, and stay.
TEST(LevelEditor, ListsThatAChainTakesThePlaceOfAreShownAndKept) {
  size_t count = StartEditor().pathInfos[0].fixedBalls.size();
  // Looks for the row by its place, the name of the list that it edits.
  auto isShown = [] {
    return std::ranges::any_of(Editor().object->GetAllInChildren<BallRow>(),
                               [](BallRow* row) { return row->place == "fixedBallInfos"; });
  };
  EXPECT_FALSE(isShown());
  Editor().BackupData();
  PathInfo& path = Editor().levelConfig.pathInfos[0];
  // Now both lists are filled. The chain in fixedBalls takes precedence, and the row for the other
  // list must appear nevertheless.
  path.fixedBallInfos = path.fixedBalls;
  Bed::Frames();
  EXPECT_TRUE(isShown());
  Editor().Play();
  // Play saves the level, and the list that isn't played must still be in the file with all its
  // balls.
  EXPECT_EQ(LevelFiles::Read(6)->pathInfos[0].fixedBallInfos.size(), count);
}

// Several levels may share one.
TEST(LevelEditor, PatternsAreWrittenByTheirButtonAloneAndAskWhenTheyAreLeft) {
  StartEditor();
  std::string file = LevelFiles::Folder() + "/LevelPatterns/3.txt";
  Files::MakeFolder(LevelFiles::Folder() + "/LevelPatterns");
  EXPECT_TRUE(Files::Write(file, R"({"id":3,"ballList":[{"style":1},{"style":2}]})"));
  std::string before = Files::Read(file).value();
  Editor().OnPatterns();
  Bed::Frames(3);
  auto* pattern = Editor().patterns->GetInChildren<EPatternItem>();
  // Changes to patterns use the editor's own Undo and Redo. The Redo at the end leaves the pattern
  // cleared, so that there is something unsaved when the window closes.
  pattern->OnClear();
  Bed::Frames();
  EXPECT_EQ(pattern->Count(), 0);
  Editor().Undo();
  EXPECT_EQ(pattern->Count(), 2);
  Editor().Redo();

  Engine::Close();
  EXPECT_FALSE(Engine::Quitting());
  Bed::Tap("question/Cancel");
  // The button that opened the page also leaves it, and asks because of the unsaved change.
  Editor().OnPatterns();
  Bed::Tap("question/Go back without saving");
  EXPECT_FALSE(Editor().patternsPage->ActiveSelf());
  EXPECT_EQ(Files::Read(file), before);

  Editor().OnPatterns();
  Bed::Frames(3);
  // The page has read the file again: the two balls are back in the same item.
  EXPECT_EQ(pattern->Count(), 2);
  pattern->OnAdd();
  // One more space is enough to make it another file than the one opened. So "Save" leads to a
  // second question, and the file stays as it is until that is answered.
  EXPECT_TRUE(Files::Write(file, before + " "));  // a colleague has saved it meanwhile
  Editor().OnPatterns();
  Bed::Tap("question/Save");
  EXPECT_EQ(Files::Read(file), before + " ");
  Bed::Tap("question/Replace it");
  EXPECT_FALSE(Editor().patternsPage->ActiveSelf());
  // The two balls from the file and the one that was added.
  EXPECT_EQ(LevelFiles::ReadPattern(3)->ballList.size(), 3u);
}

// In a folder of the designer's own they lie beside those of the game, and one with the same number would take its place.
TEST(LevelEditor, ANewPatternLeavesThoseOfTheGameAloneAndCountsOnceItHasBalls) {
  StartEditor();
  Editor().OnPatterns();
  Bed::Frames(3);
  Editor().patterns->OnNew();
  int made = Editor().patterns->GetInChildren<EPatternItem>()->config.id;
  // The new number must be free among the game's patterns, too, though the file will lie in the
  // designer's folder.
  EXPECT_FALSE(Resources::Exists(Text::Format("Levels/LevelPatterns/{0}", made), ".txt"));

  LevelConfig level = LevelFiles::New();
  // The level refers to the pattern by number only. Problem is asked three times below: without a
  // file, with an empty pattern, and with three balls, which is the first time that nothing is
  // wrong.
  level.pathInfos[0].patternInfo = {.maxBall = 50, .patternIds = {{.patternId = made}}};
  std::string start = Text::Format("path 1 takes pattern {0}, which ", made);
  EXPECT_EQ(LevelFiles::Problem(level), start + "is missing or can't be read");
  PatternConfig pattern{.id = made, .ballList = {}};
  EXPECT_EQ(LevelFiles::Save(pattern, LevelFiles::PatternPath(made)), "");
  EXPECT_EQ(LevelFiles::Problem(level), start + "has no balls");
  pattern.ballList.assign(3, {.style = BallStyle::Red, .clearStyle = BallStyle::Red});
  EXPECT_EQ(LevelFiles::Save(pattern, LevelFiles::PatternPath(made)), "");
  EXPECT_EQ(LevelFiles::Problem(level), "");
}

// The editor must say so before players find out. The map still opens, so that the designer can mend it there.
TEST(LevelEditor, LevelsThatPlayersCantWinOrSeeAreNamed) {
  Bed::Start({});
  // `problem` is a part of the message that must come; an empty one means that the level is in
  // order. Each case starts from a new level.
  const struct {
    const char* problem;
    void (*change)(LevelConfig& level);
  } CASES[] = {
      {"12 Orange can't be collected",
       [](LevelConfig& level) { level.levelTargetInfos = {{TargetType::Collect, BallStyle::Orange, 12}}; }},
      {"", [](LevelConfig& level) { level.levelTargetInfos = {{TargetType::Collect, BallStyle::Red, 12}}; }},
      {"phones don't show its gun", [](LevelConfig& level) { level.towerInfos[0].SetPosition({3, 0, 0}); }},
      {"",
       [](LevelConfig& level) {
    // The gun stands where it did in the case before, but the larger scale of the camera brings it
    // into view.
    level.towerInfos[0].SetPosition({3, 0, 0});
    level.cameraScale = 1.5f;
  }},
      {"lasts no second", [](LevelConfig& level) { level.towerMoveType = GunType::GoldMiner; }},
      {"lasts no second",
       [](LevelConfig& level) {
    LevelBosses::Add(level);
    // A boss fight needs time: with 0 seconds it would be over at once.
    level.levelBossTime = 0;
  }},
  };
  for (const auto& each : CASES) {
    LevelConfig level = LevelFiles::New();
    each.change(level);
    const std::string problem = LevelFiles::Problem(level);
    // The empty text is found in any message, so the next check alone would let a problem pass
    // where none is expected.
    EXPECT_EQ(problem.empty(), std::string(each.problem).empty()) << problem;
    EXPECT_NE(problem.find(each.problem), std::string::npos) << problem;
    EXPECT_EQ(EditPathManager::MapOf(level)->Problem(), "") << problem;
  }
}

// The game refuses levels without scores for three stars.
TEST(LevelEditor, MissingScoresAreNoChangeOfTheDesignersAndPlaySavesThem) {
  LevelConfig level = StartEditor();
  const std::string file = LevelFiles::OwnPath(6);
  // One score instead of three. The editor fills in the others when it loads the level.
  level.starScore = {500};
  ASSERT_TRUE(Files::Write(file, Json::Write(level)));
  LevelEditorUI* editor = LevelEditorUI::I;
  editor->LoadLevel();
  Bed::Frames(3);
  // If the added scores counted as a change, the designer would be asked about something he never
  // did.
  EXPECT_FALSE(editor->IsChanged());
  editor->Play();
  // Play saves although nothing counts as changed, because the game needs the scores in the file.
  EXPECT_EQ(editor->textMessage->Shown(), "Saved level 7");
  EXPECT_EQ(LevelFiles::Read(6)->starScore.size(), 3u);
}

// Players of a downloaded level have only the game's patterns.
TEST(LevelEditor, PatternsAreCopiedIntoLevelsWherePaintedBallsStay) {
  StartEditor();
  constexpr int OWN = 4444;
  const PatternConfig pattern{.id = OWN, .ballList = std::vector<FixedBallInfo>(9, {BallStyle::Green, BallStyle::Green})};
  EXPECT_EQ(LevelFiles::Save(pattern, LevelFiles::PatternPath(OWN)), "");
  LevelConfig level = LevelFiles::New();
  const std::vector<FixedBallInfo> painted(5, {BallStyle::Purple, BallStyle::Purple});
  // The first item has a number and painted balls of its own, the second only the number of a
  // pattern that lies in the designer's folder.
  level.pathInfos[0].patternInfo.patternIds = {{.patternId = 1, .fixedBalls = painted}, {.patternId = OWN}};
  // Asked with the game's patterns alone, the level has a problem, since number 4444 isn't among
  // them.
  EXPECT_NE(LevelFiles::Problem(level, &LevelFiles::ReadGamePattern), "");
  EXPECT_EQ(LevelFiles::Save(level, LevelFiles::OwnPath(6)), "");

  ManyLevels::CopyPatternsIn();
  level = LevelFiles::Read(6).value();
  const std::vector<PattenInfoItem>& items = level.pathInfos[0].patternInfo.patternIds;
  // Balls that are there already win over the pattern of the same item; only the item without
  // balls is filled.
  EXPECT_EQ(Json::Write(items[0].fixedBalls), Json::Write(painted));
  EXPECT_EQ(Json::Write(items[1].fixedBalls), Json::Write(pattern.ballList));
  EXPECT_EQ(LevelFiles::Problem(level, &LevelFiles::ReadGamePattern), "");
}

TEST(LevelEditor, AnotherFoldersLevelIsReplacedOnlyWhenTheDesignerSaysSo) {
  StartEditor();
  std::string home = LevelFiles::Folder(), other = home + "/Other", file = other + "/7.txt";
  Files::MakeFolder(other);
  EXPECT_TRUE(Files::Write(file, "another level"));
  Editor().BackupData();
  Editor().levelConfig.stepCount = 12;
  Bed::Frames();
  // Changes where SaveLevel writes, while the level in the editor still comes from the first
  // folder. The 7.txt there was never opened, so it takes a question.
  LevelEditorUI::SetLevelFolder(other);
  EXPECT_FALSE(Editor().SaveLevel());
  EXPECT_EQ(Files::Read(file), "another level");
  Editor().question->OnAnswer(0);
  EXPECT_EQ(Json::Write(LevelFiles::Read(6).value()), Json::Write(Editor().levelConfig));
  EXPECT_TRUE(Editor().SaveLevel());
  LevelEditorUI::SetLevelFolder(home);
  Editor().LoadLevel();
  // The 12 went to the other folder only, so the first one still has its old level.
  EXPECT_NE(Editor().levelConfig.stepCount, 12);
  EXPECT_EQ(Editor().textMessage->Shown(), "") << "his changes are saved, though elsewhere";

  // A designer who has changed nothing since plays what lies in the folder that was typed.
  LevelEditorUI::SetLevelFolder(other);
  // With nothing unsaved, Play loads the file from the folder that is set now, which holds the 12.
  Editor().Play();
  EXPECT_EQ(Editor().levelConfig.stepCount, 12);
  EXPECT_FALSE(EQuestion::IsOpen());
}

TEST(LevelEditor, WhoLeavesALevelSavesItWhereItCameFrom) {
  StartEditor();
  std::string other = LevelFiles::Folder() + "/Other", file = LevelFiles::OwnPath(6);
  Files::MakeFolder(other);
  Editor().BackupData();
  Editor().levelConfig.stepCount = 12;
  Bed::Frames();
  LevelEditorUI::SetLevelFolder(other);
  // Static, so that the function can set it without capturing it.
  static bool isLeft = false;
  // Leave saves into the file that the level was opened from, whatever folder is typed by now.
  Editor().Leave("Go on", [] { isLeft = true; });
  Bed::Tap("question/Save");
  EXPECT_TRUE(isLeft);
  EXPECT_FALSE(Files::Exists(other + "/7.txt"));
  // Read by its path, because LevelFiles::Read(6) would look in the other folder.
  EXPECT_EQ(Json::ReadNew<LevelConfig>(Files::Read(file).value()).stepCount, 12);

  EXPECT_TRUE(Editor().SaveLevel()) << "the button writes into the folder of the box";
  EXPECT_TRUE(Files::Exists(other + "/7.txt"));
  Editor().Undo();
  EXPECT_NE(Editor().levelConfig.stepCount, 12) << "and the way back goes along";
}

TEST(LevelEditor, TheWindowStaysOpenWhileChangesAreNotSaved) {
  StartEditor();
  Editor().BackupData();
  Editor().levelConfig.stepCount = 12;
  Bed::Frames();
  // Closing is held back by the question. The answer "Save" writes the file and then carries on
  // with closing.
  Engine::Close();
  EXPECT_FALSE(Engine::Quitting());
  EXPECT_TRUE(Editor().question->ActiveInTree());
  Bed::Tap("question/Save");
  EXPECT_TRUE(Engine::Quitting());
  EXPECT_EQ(LevelFiles::Read(6)->stepCount, 12);
}

TEST(LevelEditor, SoItDoesOverTheMap) {
  StartEditor();
  Editor().OnMap();
  Bed::Until([] { return EditPathManager::I && EditPathManager::I->isEditing; }, 20, "the map");
  // A change on the map, so that there is something to save and to ask about.
  EditPathManager::I->AddNewPath();
  // The space makes the file differ from the one opened, so saving from the map has to ask as
  // well.
  std::string file = LevelFiles::OwnPath(6), theirs = Files::Read(file).value() + " ";
  EXPECT_TRUE(Files::Write(file, theirs));
  GameMenuCheat::I->OnSave();
  Bed::Tap("question/Cancel");
  EXPECT_EQ(Files::Read(file), theirs);
  // Cancel has saved nothing, so the new path is still unsaved and closing asks again.
  Engine::Close();
  EXPECT_FALSE(Engine::Quitting());
  Bed::Tap("question/Close without saving");
  EXPECT_TRUE(Engine::Quitting());
}

// While it is taken no camera draws on the screen.
TEST(LevelEditor, APictureOfTheMapIsTaken) {
  StartEditor();
  Editor().OnMap();
  Bed::Until([] { return EditPathManager::I && EditPathManager::I->isEditing; }, 20, "the map");
  std::string file = LevelFiles::Folder() + "/map.png";
  EXPECT_TRUE(TestManager::CaptureTo(file, {216, 384}));
  const Picture picture = Picture::Decode(Files::Read(file).value());
  EXPECT_EQ(Int2(picture.width, picture.height), Int2(216, 384));
  std::set<std::array<uint8_t, 4>> colors;
  // Four bytes make a pixel. A plain background with a few lines would have few colors, while a
  // painted ground has more than a thousand among the 216 * 384 pixels.
  for (size_t i = 0; i < picture.rgba.size(); i += 4)
    colors.insert({picture.rgba[i], picture.rgba[i + 1], picture.rgba[i + 2], picture.rgba[i + 3]});
  EXPECT_GT(colors.size(), 1000) << "the level's ground is missing";
}

TEST(LevelEditor, ABossIsTheGoalUntilHeIsRemoved) {
  Bed::Start({});
  LevelConfig level = LevelFiles::New();
  // The targets from before the boss, as text, to compare them at the end.
  std::string before = Json::Write(level.levelTargetInfos);
  LevelBosses::Add(level);
  EXPECT_EQ(level.levelTargetInfos[0].type, TargetType::Boss);
  EXPECT_EQ(level.Problem(), "");
  Vec2 place = level.bossInfos[0].GetPosition();
  // A boss must not be placed on the gun, nor the second one on the first, where he could hardly
  // be seen or grabbed.
  EXPECT_GT((place - Vec2(level.towerInfos[0].GetPosition())).Length(), 1);
  LevelBosses::Add(level);
  EXPECT_GT((place - Vec2(level.bossInfos[1].GetPosition())).Length(), 1);
  level.bossInfos.pop_back();
  // OnRemoved is called after the boss has left the list. One is still there, so the goal stays;
  // only after the last one do the former targets return.
  LevelBosses::OnRemoved(level);
  EXPECT_EQ(level.levelTargetInfos[0].type, TargetType::Boss);
  level.bossInfos.clear();
  LevelBosses::OnRemoved(level);
  EXPECT_EQ(Json::Write(level.levelTargetInfos), before);
}

// Also of one that can't be played yet.
TEST(LevelEditor, TheMapOfAnyLevelOpensThatIsNotDamaged) {
  Bed::Start({});
  EXPECT_EQ(EditPathManager::MapOf({})->Problem(), "");
  EXPECT_EQ(LevelFiles::New().Problem(), "");
  LevelConfig tooShort = LevelFiles::New();
  // Far more balls than the path has room for: the level can't be played, but its map opens so
  // that this can be mended.
  tooShort.pathInfos[0].startCount = 500;
  EXPECT_NE(tooShort.Problem(), "");
  EXPECT_EQ(EditPathManager::MapOf(tooShort)->Problem(), "");
  LevelConfig damaged = LevelFiles::New();
  // Without its last node the curve ends in a handle instead of a point, so there is no path that
  // the map could show.
  damaged.pathInfos[0].nodeGroups[0].nodeInfos.pop_back();
  EXPECT_NE(EditPathManager::MapOf(damaged)->Problem(), "");
}

TEST(LevelEditor, AForeignClipboardChangesNothing) {
  StartEditor();
  // From no text at all to lists that look nearly right: one without "Items", one whose items have
  // the fields of a point instead of a ball, and one where "Items" is a number.
  for (const char* text : {"", "milk, eggs", "{}", "[1, 2]", "{\"Items\":[{\"x\":1,\"y\":2}]}", "{\"Items\":3}"}) {
    DeviceInfo::SetClipboard(text);
    EXPECT_FALSE(ListClipboard::Read<FixedBallInfo>()) << text;
  }
  ListClipboard::Copy(std::vector<FixedBallInfo>(3));
  EXPECT_EQ(ListClipboard::Read<FixedBallInfo>()->size(), 3u);
  // An empty list is a valid copy, and differs from a clipboard that holds no list.
  DeviceInfo::SetClipboard("{\"Items\":[]}");
  EXPECT_TRUE(ListClipboard::Read<FixedBallInfo>()->empty());
}
