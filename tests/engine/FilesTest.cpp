/*
 * Tries the data folder the hard way: writers are killed, the disk is full, files are damaged, and
 * strangers' files lie among the game's. Each test gets a new folder from OwnFolder, makes it the
 * data folder and looks at what is on the disk afterwards. Files and Preferences keep their state
 * for the whole process, so tests that use preferences call Reload to forget what was read from
 * another folder. Callbacks of queued writes are counted after MainThread::Run.
 */
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "engine/core/Log.h"
#include "engine/data/Terms.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/routines/MainThread.h"
#include "support/Errors.h"

struct OwnFolder : testing::Test {
  // mkdtemp replaces the X's in this very array, so folder holds the real path from then on.
  char folder[32] = "/tmp/rollix-test-XXXXXX";
  OwnFolder() { Files::SetDataFolder(::mkdtemp(folder)); }
  ~OwnFolder() override { std::filesystem::remove_all(folder); }
};

// The program is killed in the middle of writing, again and again: the file is always one of the two versions.
TEST_F(OwnFolder, KilledWritesLeaveWholeFiles) {
  std::string path = Files::DataFolder() + "_preferences", old(300000, 'a'), fresh(300000, 'b');
  ASSERT_TRUE(Files::Write(path, old));
  // The kill comes from 0.5 ms up to 500 + 14 * 400 = 6100 microseconds after the fork, to hit
  // different steps of a write. The 300000 bytes make these steps last longer.
  for (int i = 0; i < 15; i++) {
    pid_t child = ::fork();
    if (child == 0) {
      // The child writes both versions in turn until it is killed. Should a write fail, _exit ends
      // it without the exit handlers and destructors that it has copied from the test.
      for (bool odd = true; Files::Write(path, odd ? fresh : old);) odd = !odd;
      ::_exit(1);
    }
    ::usleep(useconds_t(500 + i * 400));
    ::kill(child, SIGKILL);
    ::waitpid(child, nullptr, 0);
    std::string found = Files::Read(path).value();
    ASSERT_TRUE(found == old || found == fresh);
  }
  // What the killed programs left behind is gone after the next start.
  EXPECT_TRUE(Files::TakeDataFolder());
  // Counted by the system's own listing, since Files::List would hide the unfinished files that
  // this is about.
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1);
}

TEST_F(OwnFolder, BelongsToOneGameAndComesBack) {
  EXPECT_TRUE(Files::LockDataFolder());
  // The lock counts even against the process that holds it.
  EXPECT_FALSE(Files::LockDataFolder());
  std::filesystem::remove_all(folder);
  EXPECT_TRUE(Files::Write(Files::DataFolder() + "record", "1"));
  EXPECT_EQ(std::filesystem::status(folder).permissions(), std::filesystem::perms::owner_all);
}

TEST_F(OwnFolder, LaterWritesComeInOrder) {
  std::string path = Files::DataFolder() + "page";
  int written = 0;
  for (int i = 0; i < 20; i++) Files::WriteLater(path, std::string(100000, char('a' + i)), [&](bool good) { written += good; });
  // The queue may not have reached the disk yet, but a read must already give the newest text: the
  // 20th write is full of 't', which is 'a' + 19.
  EXPECT_EQ(Files::Read(path)->back(), 'a' + 19);
  Files::WriteLater(path, "late");
  // A direct write comes after the queued ones for the same path, or "late" would replace "last".
  EXPECT_TRUE(Files::Write(path, "last"));
  EXPECT_EQ(Files::Read(path), "last");
  // The callbacks hold a reference to written, so they have to run before the test returns.
  MainThread::Run();
  EXPECT_EQ(written, 20);
}

// Downloads may be many. Levels and records of a win keep their order, and none is written twice in a row.
TEST_F(OwnFolder, WhatMustNotBeLostComesFirst) {
  std::string order;
  auto note = [&order](const char* name) { return [&order, name](bool) { order += name; }; };
  auto path = [](const char* name) { return Files::DataFolder() + name; };
  Files::HoldWrites(true);
  for (const char* name : {"x", "y", "z"}) Files::WriteLater(path(name), "1", note(name));
  Files::WriteSoon(path("levels"), "1", note("L"));
  Files::WriteSoon(path("records"), "1", note("R"));
  // This follows the other write of "records" directly, so the newer text takes the older one's
  // place and one write answers both callbacks, R and r. Had "1" reached the disk first, there
  // would be an earlier version to keep in "before". The writes of "levels" have others between
  // them and stay apart.
  Files::WriteSoon(path("records"), "2", note("r"), path("before"));
  Files::WriteSoon(path("levels"), "2", note("l"));
  // Asking for z moves it ahead of x and y, but not ahead of the four urgent writes. Hence "LRrl"
  // and then "zxy".
  EXPECT_EQ(Files::Read(path("z")), "1");
  Files::Finish(Files::DataFolder());
  MainThread::Run();
  EXPECT_EQ(order, "LRrlzxy");
  EXPECT_EQ(Files::Read(path("records")), "2");
  EXPECT_FALSE(Files::Exists(path("before")));  // there was no version before the first one
}

TEST_F(OwnFolder, FullDiskKeepsTheOldFile) {
  ExpectError("No space left on device");
  std::string path = Files::DataFolder() + "record";
  ASSERT_TRUE(Files::Write(path, "old"));
  Files::FailWrites(true);
  EXPECT_FALSE(Files::Write(path, "new"));
  Preferences::Reload();
  Preferences::SetInt("count", 1);
  EXPECT_FALSE(Preferences::Flush());
  // The one file is the old record: neither failed write has left a part of itself.
  EXPECT_EQ(Files::List(Files::DataFolder()).size(), 1u);
  Files::FailWrites(false);
  EXPECT_EQ(Files::Read(path), "old");
  // Nothing is set again here. The failed Flush must have kept the change in memory as unsaved,
  // and the Reload below proves that it is now on the disk.
  EXPECT_TRUE(Preferences::Flush());
  Preferences::Reload();
  EXPECT_EQ(Preferences::GetInt("count"), 1);
  Preferences::Reload();
}

// A level that a designer saves is for other designers, too.
TEST_F(OwnFolder, OnlyItsOwnFilesArePrivate) {
  // The umask decides the rights of ordinary new files: 0666 without 022 is 0644. It belongs to
  // the whole process, so it is put back at the end.
  mode_t usual = ::umask(022);
  // The second path lies beside the folder and not in it, so the fixture doesn't remove it.
  std::string own = Files::DataFolder() + "record", other = std::string(folder) + ".txt";
  auto rights = [](const std::string& path) { return int(std::filesystem::status(path).permissions()); };
  ASSERT_TRUE(Files::Write(own, "1") && Files::Write(other, "1"));
  EXPECT_EQ(rights(own), 0600);
  EXPECT_EQ(rights(other), 0644);
  Files::Delete(other);
  ::umask(usual);
}

// The text is that of empty preferences.
static void Fill(const std::vector<std::string>& files, const std::string& text = "end 0\n") {
  for (const std::string& file : files) {
    const std::filesystem::path path = Files::DataFolder() + file;
    std::filesystem::create_directories(path.parent_path());
    ASSERT_TRUE(Files::Write(path, text));
  }
}

// All files in the data folder and below, sorted. Files::List leaves out those that look unfinished.
static std::vector<std::string> AllFiles() {
  std::vector<std::string> files;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(Files::DataFolder()))
    if (!entry.is_directory()) files.push_back(entry.path().lexically_relative(Files::DataFolder()));
  std::ranges::sort(files);
  return files;
}

// An older game has played in somebody's folder, so this one goes on there.
TEST_F(OwnFolder, DeletesOnlyWhatTheGameHasWritten) {
  // Many of these come close to the game's names: Pictures/beach stays while Pictures/1234 goes,
  // and PvpLevels/1.txt stays while PvpLevels/1/12.txt goes. A pattern that is made wider may
  // delete somebody's work.
  const std::vector<std::string> others = {
      "20261224.mp4",         "Challenge/notes.json", "DLC/add-on.byte", "Levels/thesis.txt",    "NewLevels/1.odt",
      "Pictures/1.jpg",       "Pictures/beach",       "PvpLevels/1.txt", "analytics/access.log", "contract.damaged",
      "contract.new-2026-12", "holiday/Pictures/1",   "thesis.odt",
  };
  // These stay although the game knows them. The line is fine here, too: "preferences" stays but
  // "preferences.damaged" goes, while "store.json.damaged-2" stays.
  const std::vector<std::string> kept = {"RemoteConfig.json", "Unsaved/_home_ada_7.txt", "account_0123abcd", "preferences",
                                         "store.json",        "store.json.damaged-2"};
  const std::vector<std::string> progress = {
      "Challenge/3_Level 1.json",
      "Collection/601-4f0c.png",
      "DLC/0123456789abcdef.byte",
      "DLC/89abcdef-1234.byte",
      "DynamicEvents/Pinatas/_ConfigStatusV2",
      "Levels/12.txt",
      "Pictures/1234",
      "PromoFilms/-1234.mp4",
      "PvpLevels/1/12.txt",
      "_chosen_progress",
      "_preferences",
      "analytics/app.log.old",
      "preferences.damaged",
      "_mwovjtpamcjaytifnhyqlbprths.damaged-3",
  };
  for (const auto* files : {&others, &kept, &progress}) Fill(*files);
  EXPECT_TRUE(Files::TakeDataFolder());
  EXPECT_EQ(AllFiles().size(), others.size() + kept.size() + progress.size());
  EXPECT_TRUE(Files::DeleteOwn());
  std::vector<std::string> left = others;
  left.insert(left.end(), kept.begin(), kept.end());
  std::ranges::sort(left);
  EXPECT_EQ(AllFiles(), left);

  for (const char* name : {"", "..", "a/b", "a\\b", ".hidden", "a\n"}) EXPECT_FALSE(Files::IsSafeName(name)) << name;
  EXPECT_TRUE(Files::IsSafeName("level_2-1.zip"));
}

TEST_F(OwnFolder, IsTakenOnlyIfItIsNewOrTheGames) {
  // Preferences, even damaged or half written, show that the folder is the game's, and then a
  // thesis beside them does no harm. Without them, a name like Pictures/1234 proves nothing, as it
  // may be anybody's photo. Levels beside RemoteConfig.json aren't enough either.
  const struct {
    std::vector<std::string> files;
    bool isTaken;
  } cases[] = {
      {{}, true},
      {{"RemoteConfig.json"}, true},
      {{"RemoteConfig.json", "Unsaved/_home_ada_7.txt", "analytics/app.log", "store.json"}, true},  // all data was deleted
      {{"preferences", "thesis.odt"}, true},
      {{"_mwovjtpamcjaytifnhyqlbprths", "DLC/12.byte"}, true},
      {{"preferences.damaged", "DLC/12.byte"}, true},
      {{"preferences.new-999999999-0"}, true},
      {{"thesis.odt"}, false},
      {{"Pictures/1234"}, false},
      {{"Levels/1.txt", "RemoteConfig.json"}, false},
      {{"contract.new-2026-12"}, false},
  };
  for (const auto& [files, isTaken] : cases) {
    std::filesystem::remove_all(folder);
    Files::SetDataFolder(folder);
    Fill(files);
    const std::string first = files.empty() ? "new" : files[0];
    EXPECT_EQ(Files::TakeDataFolder(), isTaken) << first;
    if (!isTaken) {
      // A refused folder must be left untouched, without so much as a new lock file. AllFiles is
      // sorted, so a refused case has to list its files in that order.
      EXPECT_EQ(AllFiles(), files);
      continue;
    }
    // A download alone doesn't tell whose folder this is, like Pictures/1234 above. So it must
    // still count that the folder was taken before.
    Fill({"DLC/34.byte"});  // The game is killed before it has saved anything but a download.
    EXPECT_TRUE(Files::TakeDataFolder()) << first;
  }
  std::filesystem::remove_all(folder);
  // The name is right and the text isn't, so the content has to be looked at as well.
  Fill({"preferences"}, "theme=dark\n");
  EXPECT_FALSE(Files::TakeDataFolder()) << "another program's preferences";
  // Now the data folder's path leads to a file.
  Files::SetDataFolder(Files::DataFolder() + "preferences");
  EXPECT_FALSE(Files::TakeDataFolder());
}

TEST_F(OwnFolder, PreferencesSurviveARestartAndDamage) {
  ExpectError("the preferences are damaged");
  Preferences::Reload();
  Preferences::SetInt("count", 3);
  ASSERT_TRUE(Preferences::Flush());
  Preferences::SetText("name", "line\none\\two\t3");
  // The first Flush saved 3 and the second one saves -4, which leaves the 3 in the backup.
  Preferences::SetInt("count", -4);
  Preferences::SetFloat("volume", 0.1f);
  ASSERT_TRUE(Preferences::Flush());
  Preferences::Reload();
  EXPECT_EQ(Preferences::GetText("name"), "line\none\\two\t3");
  EXPECT_EQ(Preferences::GetInt("count"), -4);
  EXPECT_EQ(Preferences::GetFloat("volume"), 0.1f);

  std::string path = Files::DataFolder() + "preferences", text = *Files::Read(path);
  std::string oneBit = text;
  // '4' becomes '5'. The text still reads as a proper number, -5, so parsing alone wouldn't notice
  // the damage.
  oneBit[text.find("-4") + 1] ^= 1;
  const std::string half = text.substr(0, text.size() / 2);
  // Writing the file directly leaves the backup alone, so it can help twice. The second damaged
  // file gets a name of its own instead of replacing the first.
  for (const std::string& damaged : {half, oneBit}) {
    EXPECT_TRUE(Files::Write(path, damaged));
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("count", 9), 3);  // from the backup
  }
  EXPECT_EQ(Files::Read(path + ".damaged"), half);
  EXPECT_EQ(Files::Read(path + ".damaged-2"), oneBit);
  Preferences::Reload();
}

// As on a drive with a bad sector.
TEST_F(OwnFolder, IfNoCopyCanBeReadTheGameEndsAndChangesNothing) {
  std::string path = Files::DataFolder() + "preferences";
  Files::MakeFolder(path);  // the system refuses to read this, whoever asks
  Preferences::Reload();
  // EXPECT_EXIT runs this in a child process, so neither the exit nor the German of the next line
  // reaches this one. Reload has read nothing yet: the file is opened at the first Get.
  EXPECT_EXIT(Preferences::GetInt("count"), testing::ExitedWithCode(1), "Your saved game is there");
  EXPECT_EXIT(Terms::SetLanguage("de") && Preferences::GetInt("count"), testing::ExitedWithCode(1), "Dein Spielstand ist da");
  EXPECT_EQ(Files::List(Files::DataFolder()), std::vector<std::string>{"preferences"});

  ExpectError("can't read");
  ExpectError("the preferences are damaged");
  EXPECT_TRUE(Files::Write(Files::DataFolder() + "_preferences", "i\tcount\t3\nend 1\n"));
  // With a backup that can be read, the same call succeeds, and what couldn't be read is moved
  // aside rather than deleted.
  EXPECT_EQ(Preferences::GetInt("count"), 3);
  EXPECT_TRUE(Files::IsFolder(path + ".damaged"));
  Preferences::Reload();
}
