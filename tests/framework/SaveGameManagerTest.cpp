/*
 * Checks that saved records survive kills, flipped bits, full disks and bad records. Each test
 * works in a fresh temporary folder and plays one run of the program after another by making a new
 * Game, which loads its two records from what the run before has left. Records are altered through
 * Change, which also marks them as changed, because Save writes nothing otherwise. What was saved
 * is mostly judged by what a later Game reads, while some tests damage or swap the main file and
 * its backup directly.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "framework/core/SaveGameManager.h"
#include "support/Errors.h"

namespace {
struct TestRecord : ISaveData {
  std::string text;  // "" from a fresh file
  std::function<void()> onSetData;
  int setCalls = 0, notified = 0;

  std::string GetData() override {
    // Two texts stand for bad records: "unwritable" fails when it is saved, while "unreadable" is
    // saved without trouble and fails only at the next load.
    if (text == "unwritable") throw std::runtime_error("can't be written");
    return text;
  }
  void SetData(const std::string& data) override {
    setCalls++;
    if (data == "unreadable") throw std::runtime_error("can't be read");
    text = data;
    if (onSetData) onSetData();
  }
  void OnAllDataLoaded() override { notified++; }
  void RegisterSaveData() override {}
  void Change(std::string to) {
    text = std::move(to);
    SetDataChanged();
  }
};

// One run of the program: all objects are new, only the files remain.
struct Game {
  SaveGameManager manager;
  TestRecord coins, levels;
  explicit Game(bool load = true) {
    manager.RegisterMandatoryData("coins", &coins);
    manager.RegisterMandatoryData("levels", &levels);
    if (load) manager.Load();
  }
  bool Save(bool backup = true) { return manager.Save({.hasBackup = backup}); }
};

struct SaveFiles : testing::Test {
  char folder[32] = "/tmp/rollix-test-XXXXXX";
  std::string main, backup;
  SaveFiles() {
    Files::SetDataFolder(::mkdtemp(folder));
    main = Files::DataFolder() + SaveGameManager::MANDATORY_SAVE_NAME;
    backup = Files::DataFolder() + "_" + SaveGameManager::MANDATORY_SAVE_NAME;
  }
  ~SaveFiles() override {
    Files::FailWrites(false);
    Preferences::Reload();
    std::filesystem::remove_all(folder);
  }
};

// Counts up, saves each number in every way there is, and reports what was saved; runs until it is killed.
[[noreturn]] void CountUntilKilled(int report) {
  Game run;
  int count = int(Text::ToInt(run.coins.text).value_or(0));
  Task<bool> later;
  while (true) {
    std::string number = std::to_string(++count);
    run.coins.Change(number);
    // About 50 KB that differ in length and letter from one count to the next and end in the same
    // number as coins, so a mix of two versions would show.
    run.levels.Change(std::string(size_t(50000 + count % 7), char('a' + count % 26)) + number);
    // Count 4 is saved with a backup, 5 without and 6 in the background. Only 4 and 5 are
    // reported, and only after Save has returned true, so the parent hears of no number still
    // being written.
    if (count % 3 == 0) later = run.manager.SaveAsync();
    else if (run.Save(count % 3 == 1) && ::write(report, &count, sizeof count) < 0) ::_exit(1);
    Engine::Frame(0.01f);
  }
}
}  // namespace

TEST_F(SaveFiles, KilledProgramLosesNothingThatWasSaved) {
  int saved = 0;
  // The files stay from run to run, so the count goes on. The kill comes i * 700 microseconds
  // after the first report, from 0 to 27.3 ms, and so at different points of a save.
  for (int i = 0; i < 40; i++) {
    int report[2];
    ASSERT_EQ(::pipe(report), 0);
    pid_t child = ::fork();
    if (child == 0) CountUntilKilled(report[1]);
    ::close(report[1]);
    EXPECT_GT(::read(report[0], &saved, sizeof saved), 0);  // its first save: from then on it may be killed at any moment
    ::usleep(useconds_t(i * 700));
    ::kill(child, SIGKILL);
    ::waitpid(child, nullptr, 0);
    // Ends with the last report. read returns 0 only when no writer is left, which is why the
    // parent has closed its own end of the pipe.
    while (::read(report[0], &saved, sizeof saved) > 0) {
    }
    ::close(report[0]);

    Game run;
    ASSERT_GE(Text::ToInt(run.coins.text).value_or(0), saved) << "after run " << i;
    ASSERT_TRUE(run.levels.text.ends_with(run.coins.text));  // both are of one version
  }
}

TEST_F(SaveFiles, KeepsTheVersionBeforeAndRecoversFromDamage) {
  {
    Game first;
    EXPECT_EQ(first.coins.setCalls, 1);
    EXPECT_EQ(first.coins.notified, 1);
    EXPECT_TRUE(first.Save());
    EXPECT_FALSE(Files::Exists(main));  // nothing had changed
    first.coins.Change("1");
    EXPECT_TRUE(first.Save());
    first.coins.Change("2");
    EXPECT_TRUE(first.Save());
    EXPECT_FALSE(first.coins.DataChanged());
    first.coins.Change("3");
    EXPECT_TRUE(first.Save(false));  // as when the game is left: the backup stays
    EXPECT_EQ(Files::List(Files::DataFolder()).size(), 2u);
  }
  EXPECT_EQ(Game().coins.text, "3");
  // The second save moved "1" to the backup and the third left it there, so "2" is in neither
  // file.
  Files::Delete(main);
  EXPECT_EQ(Game().coins.text, "1");

  ExpectError("is damaged: it is kept");
  Game run;
  run.coins.Change("4");
  run.Save();
  std::string bytes = Files::Read(main).value();
  std::string keptAs = main + ".damaged";
  for (const std::string& damage : {bytes.substr(0, bytes.size() / 2), std::string(), std::string(bytes.size(), '\0')}) {
    EXPECT_TRUE(Files::Write(main, damage));
    Game after;
    EXPECT_EQ(after.coins.text, "1");
    EXPECT_EQ(Files::Read(keptAs), damage);
    keptAs = main + (keptAs.ends_with("-2") ? ".damaged-3" : ".damaged-2");
    // Saving must not move the damaged file over the good backup: the next round reads "1" from it
    // again.
    after.coins.Change("5");
    EXPECT_TRUE(after.Save());
    EXPECT_EQ(Game().coins.text, "5");
    Files::Delete(main);
  }
}

constexpr size_t SUM_LINE = 21;  // bytes at the beginning of a file

// A file can be read and still say something else: half of all flipped bits leave such a one.
TEST_F(SaveFiles, NoFlippedBitGoesUnnoticed) {
  ExpectError("is damaged: it is kept");
  Game run;
  for (const char* text : {"4999", "5000"}) {
    run.coins.Change(text);
    run.Save();
  }
  std::string good = Files::Read(main).value(), before = Files::Read(backup).value();
  // 23 and 8 have no common factor, so the steps reach all bit positions of a byte: bit 23 is bit
  // 7 of byte 2, bit 46 is bit 6 of byte 5.
  for (size_t bit = 0; bit < good.size() * 8; bit += 23) {
    std::string damaged = good;
    damaged[bit / 8] ^= char(1 << bit % 8);
    EXPECT_TRUE(Files::Write(main, damaged));
    EXPECT_TRUE(Files::Write(backup, before));
    Game after;
    bool isInSum = bit / 8 < SUM_LINE;
    // A flip in the text must lead to the backup with "4999". One in the sum line leaves the text
    // whole, so "5000" is fine, too.
    ASSERT_TRUE(after.coins.text == "4999" || (isInSum && after.coins.text == "5000")) << "bit " << bit << ": " << after.coins.text;
    after.levels.Change("1");
    after.Save();
    ASSERT_EQ(Game().coins.text, after.coins.text) << "also after the next start";
  }

  // Somebody has copied the backup to the wrong place.
  EXPECT_TRUE(Files::Write(main, before));
  // The newer version wins, even from the backup's place.
  EXPECT_TRUE(Files::Write(backup, good));
  EXPECT_EQ(Game().coins.text, "5000");

  // Files of older versions have their sum at the end, or none.
  SaveGameManager::SimpleEncrypt(good);
  // SimpleEncrypt undoes itself, so good is plain here: 20 characters of sum, a line break, then
  // the text.
  std::string line = good.substr(0, SUM_LINE - 1), text = good.substr(SUM_LINE);
  for (const std::string& older : {text + "\n" + line, text}) {
    std::string bytes = older;
    SaveGameManager::SimpleEncrypt(bytes);
    EXPECT_TRUE(Files::Write(main, bytes));
    EXPECT_EQ(Game().coins.text, "5000");
  }
}

TEST_F(SaveFiles, FullDiskKeepsBothVersionsAndIsTriedAgain) {
  ExpectError("No space left on device");
  Game run;
  for (const char* text : {"1", "2"}) {
    run.coins.Change(text);
    run.Save();
  }
  Files::FailWrites(true);
  run.coins.Change("3");
  for (int i = 0; i < 3; i++) EXPECT_FALSE(run.Save());
  Files::FailWrites(false);
  EXPECT_EQ(Game().coins.text, "2");
  // No new Change is needed: a failed save leaves the record marked as changed.
  EXPECT_TRUE(run.Save());
  EXPECT_EQ(Game().coins.text, "3");
}

TEST_F(SaveFiles, NothingCountsAsSavedWhileItsWriteMayFail) {
  ExpectError("No space left on device");
  Game run;
  run.coins.Change("1");
  Files::FailWrites(true);
  Task<bool> later = run.manager.SaveAsync();
  Files::Exists(Files::DataFolder());  // it has failed, and nobody has been told yet
  Files::FailWrites(false);
  EXPECT_TRUE(run.Save());
  EXPECT_EQ(Game().coins.text, "1");
}

TEST_F(SaveFiles, BadRecordHarmsNoOther) {
  {
    Game run;
    run.coins.Change("unreadable");
    run.levels.Change("7");
    run.Save();
  }
  ExpectError("can't be read");
  ExpectError("the record \"coins\" is damaged");
  Game run;
  EXPECT_EQ(run.coins.text, "");
  // One call with "unreadable", which is counted before it throws, and one more after it. There is
  // no backup to turn to, as there was only one save.
  EXPECT_EQ(run.coins.setCalls, 2);
  EXPECT_EQ(run.levels.text, "7");
  EXPECT_EQ(run.manager.LoadFromFile("coins.damaged"), "unreadable");

  for (const char* text : {"5", "unreadable"}) {
    run.coins.Change(text);
    run.Save();
  }
  EXPECT_EQ(Game().coins.text, "5");  // from the backup
  EXPECT_TRUE(Files::Exists(Files::DataFolder() + "coins.damaged-2"));

  ExpectError("can't be written");
  ExpectError("the record \"levels\" can't be saved");
  run.coins.Change("1");
  run.levels.Change("unwritable");
  // False because of levels, yet coins is written, and the file keeps the last good "7" for
  // levels.
  EXPECT_FALSE(run.Save());
  EXPECT_TRUE(run.levels.DataChanged());
  run.manager.Load();
  EXPECT_EQ(run.levels.text, "unwritable") << "what it has in memory is newer than the file";
  Game after;
  EXPECT_EQ(after.coins.text, "1");
  EXPECT_EQ(after.levels.text, "7");
}

TEST_F(SaveFiles, SavesOnlyWhatHasBeenLoaded) {
  {
    Game run;
    run.coins.Change("1");
    run.levels.Change("2");
    run.Save();
  }
  // Left during start-up.
  Game early(false);
  early.coins.Change("0");
  // Nothing was loaded, so nothing may be written over the saved "1".
  early.Save();
  EXPECT_EQ(Game().coins.text, "1");

  // A record saves while others still wait for their data.
  Game during(false);
  // coins has its data before levels does. A save at this moment must keep the "2" in the file
  // instead of writing the empty text that levels still has.
  during.coins.onSetData = [&] {
    during.coins.Change("3");
    during.Save();
  };
  during.manager.Load();
  EXPECT_EQ(Game().levels.text, "2");
  EXPECT_EQ(Game().coins.text, "3");

  // A late record loads everything again.
  TestRecord late;
  during.coins.onSetData = nullptr;
  during.coins.Change("4");
  during.manager.RegisterMandatoryData("late", &late);
  during.manager.Load();
  // Changed but not saved: loading again must not put the older "3" in its place.
  EXPECT_EQ(during.coins.text, "4");
  EXPECT_EQ(late.setCalls, 1);
}

TEST_F(SaveFiles, DeleteAllForgetsTheRecords) {
  Game run;
  run.coins.Change("1");
  run.Save();
  EXPECT_TRUE(run.manager.SaveToFile("other", "x", false));
  run.manager.DeleteAll(false);
  EXPECT_EQ(Files::List(Files::DataFolder()), std::vector<std::string>{"other"});
  run.coins.Change("2");
  EXPECT_TRUE(run.Save());
  run.manager.DeleteAll(true);
  EXPECT_EQ(Files::List(Files::DataFolder()), std::vector<std::string>{"other"}) << "it isn't the game's";
  // Registered again after DeleteAll(true). The "2" still in memory is saved without another
  // Change.
  run.manager.RegisterMandatoryData("coins", &run.coins);
  run.Save();
  EXPECT_EQ(Game().coins.text, "2");

  ExpectError("no Base64");
  EXPECT_EQ(run.manager.EncryptBase64ToString(run.manager.StringToEncryptBase64("ä")), "ä");
  EXPECT_EQ(run.manager.EncryptBase64ToString("%"), "");
}
