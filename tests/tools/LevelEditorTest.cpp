// The level editor's files and its way back: what a designer must not lose.
#include <gtest/gtest.h>

#include "engine/core/DeviceInfo.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Scenes.h"
#include "engine/render/Device.h"
#include "support/Bed.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/editor/LevelFiles.h"
#include "tools/editor/ListClipboard.h"

namespace {
// A folder of the designer's own, with a copy of level 7.
LevelConfig StartEditor() {
  std::string data = Bed::NewDataFolder(), folder = data + "/Designs";
  Bed::Start({.data = data});
  std::string game = LevelFiles::PathOf(6);
  Files::MakeFolder(folder);
  Files::Write(folder + "/7.txt", Files::Read(game).value());
  LevelEditorUI::SetLevelFolder(folder);
  LevelEditorUI::SetLevelIndex(6);
  Device::SetFrameSize({1920, 1080});
  Scenes::Load("LevelToolScene");
  Bed::Frames(3);
  return LevelFiles::Read(6).value();
}
LevelEditorUI& Editor() { return *LevelEditorUI::I; }
}  // namespace

TEST(LevelFiles, OnlyLevelsWithAFileOfTheirOwnAreWritten) {
  LevelConfig level = StartEditor();
  EXPECT_TRUE(LevelFiles::OwnsFile(59));
  for (int index : {120, 998}) {  // they play the files of other levels
    EXPECT_FALSE(LevelFiles::OwnsFile(index));
    EXPECT_FALSE(LevelFiles::Save(level, index));
  }
  EXPECT_EQ(Files::List(LevelFiles::Folder()).size(), 1u);
  LevelEditorUI::SetLevelFolder(LevelFiles::Folder() + "/missing");
  EXPECT_FALSE(LevelFiles::Save(level, 6));
}

TEST(LevelFiles, Ranges) {
  EXPECT_EQ(LevelFiles::Range("5,7"), (Int2{5, 7}));
  EXPECT_EQ(LevelFiles::Range(" 12 "), (Int2{12, 300}));
  EXPECT_EQ(LevelFiles::Range(""), (Int2{1, 300}));
  for (const char* wrong : {"a", "7,5", "1,2,3", "0", "5,"}) EXPECT_FALSE(LevelFiles::Range(wrong)) << wrong;
}

TEST(LevelEditor, StepsBackLeadToTheLevelThatWasChanged) {
  LevelConfig level = StartEditor();
  std::string before = Json::Write(Editor().levelConfig);
  Editor().BackupData();
  Editor().levelConfig.stepCount = 33;
  std::string after = Json::Write(Editor().levelConfig);
  LevelEditorUI::SetLevelIndex(11);  // no file yet: the copy stays
  Editor().LoadLevel();
  EXPECT_EQ(Json::Write(Editor().levelConfig), after);
  Editor().Undo();
  EXPECT_EQ(LevelEditorUI::LevelIndex(), 6);
  EXPECT_EQ(Json::Write(Editor().levelConfig), before);
  Editor().Redo();
  EXPECT_EQ(Json::Write(Editor().levelConfig), after);
  Editor().Undo();
  Editor().BackupData();
  Editor().levelConfig.stepCount = 44;
  EXPECT_FALSE(Editor().CanRedo());
  EXPECT_TRUE(Editor().SaveLevel());
  EXPECT_EQ(LevelFiles::Read(6)->stepCount, 44);
  EXPECT_FALSE(Files::Exists(LevelFiles::PathOf(11)));
}

TEST(LevelEditor, AnotherFoldersLevelIsReplacedOnlyWhenTheDesignerSaysSo) {
  StartEditor();
  std::string other = LevelFiles::Folder() + "/Other", file = other + "/7.txt";
  Files::MakeFolder(other);
  Files::Write(file, "another level");
  LevelEditorUI::SetLevelFolder(other);
  EXPECT_FALSE(Editor().SaveLevel());
  EXPECT_EQ(Files::Read(file), "another level");
  Editor().question->OnAnswer(0);
  EXPECT_EQ(Json::Write(LevelFiles::Read(6).value()), Json::Write(Editor().levelConfig));
  EXPECT_TRUE(Editor().SaveLevel());
}

TEST(LevelEditor, TheWindowStaysOpenWhileChangesAreNotSaved) {
  StartEditor();
  Editor().BackupData();
  Editor().levelConfig.stepCount = 12;
  Bed::Frames();
  Engine::Close();
  EXPECT_FALSE(Engine::Quitting());
  EXPECT_TRUE(Editor().question->ActiveInTree());
  Bed::Tap("question/Save");
  EXPECT_TRUE(Engine::Quitting());
  EXPECT_EQ(LevelFiles::Read(6)->stepCount, 12);
}

TEST(LevelEditor, AForeignClipboardChangesNothing) {
  StartEditor();
  for (const char* text : {"", "milk, eggs", "{}", "[1, 2]", "{\"Items\":[{\"x\":1,\"y\":2}]}", "{\"Items\":3}"}) {
    DeviceInfo::SetClipboard(text);
    EXPECT_FALSE(ListClipboard::Read<FixedBallInfo>()) << text;
  }
  ListClipboard::Copy(std::vector<FixedBallInfo>(3));
  EXPECT_EQ(ListClipboard::Read<FixedBallInfo>()->size(), 3u);
  DeviceInfo::SetClipboard("{\"Items\":[]}");
  EXPECT_TRUE(ListClipboard::Read<FixedBallInfo>()->empty());
}
