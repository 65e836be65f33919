/*
 * Checks small helpers for times, screens, texts, tables, trees and packed data, mostly by running
 * a list of inputs past the results they should give. The tests do not build on each other. Two of
 * them start the test bed first, because they need a clock that can be set or menus that can show
 * a message. Others set something global, such as the frame size or the random seed, before they
 * call the helper.
 */
#include <gtest/gtest.h>

#include "engine/core/Random.h"
#include "engine/files/Files.h"
#include "engine/render/Camera.h"
#include "engine/screen/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/core/GSheetAsset.h"
#include "framework/core/GZipCompressor.h"
#include "framework/core/SheetTable.h"
#include "framework/menus/CanvasManager.h"
#include "framework/screen/ScreenShape.h"
#include "framework/spare/DateTimeExtension.h"
#include "framework/spare/Directions.h"
#include "framework/spare/ExtensionMethods.h"
#include "framework/spare/LabelTexts.h"
#include "framework/spare/SharedHelper.h"
#include "framework/spare/TimeTexts.h"
#include "framework/util/HexColor.h"
#include "framework/util/TextValues.h"
#include "framework/util/Utility.h"
#include "menus/main/TextValidate.h"
#include "services/server/CalendarManager.h"
#include "services/server/SharedDays.h"
#include "support/Bed.h"
#include "support/Errors.h"

TEST(Utility, TellsSpansOfTime) {
  struct {
    double seconds;
    // Fractions are rounded up, so 59.1 seconds make a full minute. The brief text has two units
    // and the full one up to three: 90061 seconds are 1 day, 1 hour, 1 minute and 1 second, and
    // the second is dropped. The letter m stands for minutes and also for months of 30 days.
    const char *brief, *full;
  } cases[] = {{-3, "-3s", "-3s"},
               {59, "59s", "59s"},
               {59.1, "1m ", "1m "},
               {61, "1m 1s", "1m 1s"},
               {3600, "1h 0m", "1h 0m 0s"},
               {90061, "1d 1h", "1d 1h 1m"},
               {2592000 + 86400 * 2, "1m 2d", "1m 2d 0h"},
               {31536000, "1y 0m", "1y 0m 5d"}};
  for (auto& each : cases) {
    EXPECT_EQ(Utility::SecondsToTimeAgo(each.seconds, true), each.brief);
    EXPECT_EQ(Utility::SecondsToTimeAgo(each.seconds, false), each.full);
  }
  EXPECT_EQ(Utility::TimeFormat(59.2f), "00:01:00");
  // Hours run on past 24 and do not turn into days.
  EXPECT_EQ(Utility::TimeFormat(360000), "100:00:00");
}

TEST(Utility, NamesOfFilesAndNumbers) {
  // The query holds a slash too, so it has to be cut off before the last slash is looked for.
  EXPECT_EQ(Utility::GetUrlFilename("https://a/b/level.zip?x=/1"), "level.zip");
  EXPECT_EQ(Utility::GetUrlFilename("https://a/"), "");
  // No slash at all gives no value, unlike an address that ends in one, which gives an empty name.
  EXPECT_EQ(Utility::GetUrlFilename("plain"), std::nullopt);
  EXPECT_FLOAT_EQ(Utility::NormalizeFloat(0.125f, 2), 0.12f);
  // To fly 10 far at 45 degrees with a gravity of 10, the speed squared is 10 * 10 = 100. A speed
  // of 10 splits into two equal parts of the root of 50, about 7.07.
  Vec2 force = Utility::TrajectoryForce(Vec2(0, 0), Vec2(10, 0), 45, 10);
  EXPECT_NEAR(force.x, std::sqrt(50), 1e-3);
  EXPECT_NEAR(force.y, force.x, 1e-3);
}

TEST(SharedHelper, KnowsTheKindOfScreen) {
  struct {
    Int2 size;
    bool tablet, large;
  } cases[] = {{{1080, 1920}, false, false}, {{1080, 2340}, false, true}, {{1536, 2048}, true, false}};
  for (auto& each : cases)
    for (Int2 size : {each.size, Int2{each.size.y, each.size.x}}) {
      // Both ways of holding the device must give the same answer, so each size is also tried with
      // its sides swapped.
      Device::SetFrameSize(size);
      EXPECT_EQ(SharedHelper::isIpad(), each.tablet);
      EXPECT_EQ(SharedHelper::isDeviceLarge(), each.large);
    }
}

TEST(SharedHelper, CountsDaysByTheCalendar) {
  Bed::Start({.time = "2025-03-12 23:59:30"});
  int64_t last = -1;
  // With -1 there is no earlier day to count from. The call stores the present one and reports
  // nothing passed.
  EXPECT_FALSE(SharedHelper::CheckPassedDays(last, 1, true));
  DateTime::MoveDeviceClock(60);
  int days = 0;
  // One minute has gone by, but midnight lay in it, so a day is counted. The call moves last on,
  // and the same question right after it gets a no.
  EXPECT_TRUE(SharedHelper::CheckPassedDays(last, days, 1, true));
  EXPECT_EQ(days, 1);
  EXPECT_FALSE(SharedHelper::CheckPassedDays(last, 1, true));
  // It is 00:00:30 now, which leaves 86400 - 30 seconds of the day.
  EXPECT_NEAR(double(SharedHelper::TimeToday(false, false)), 86370, 2);
}

TEST(SharedHelper, PicksByWeightAndReadsTexts) {
  Random::SeedAll(3);
  int counts[3] = {};
  for (int i = 0; i < 10000; i++) counts[SharedHelper::UpdateRewardId({10, 20, 70}, 100)]++;
  // The seed is fixed, so the result repeats. The margins are about four standard deviations: 30
  // for a share of 10 percent in 10000 draws, and 40 for 20 percent.
  EXPECT_NEAR(counts[0], 1000, 120);
  EXPECT_NEAR(counts[1], 2000, 160);
  // The last argument is the id of the first weight, so a lone weight gives 3 and not 0.
  EXPECT_EQ(SharedHelper::UpdateRewardId({1}, 1, 3), 3);

  int number = 0;
  // All digits, but too large for an int.
  EXPECT_FALSE(SharedHelper::IsNumeric("99999999999", number));
  EXPECT_TRUE(SharedHelper::TakeNumberInString("level12b3", number));
  EXPECT_EQ(number, 12);
  EXPECT_FALSE(SharedHelper::TakeNumberInString("none", number));
  EXPECT_EQ(SharedHelper::AddSpaceBetweenWords("ShopMenuÄb"), "Shop Menu Äb");
  EXPECT_EQ(SharedHelper::GetColorByHex("ff8000"), SharedHelper::GetColorByHex("#ff8000"));

  auto* label = Object::CreateRect("Label", nullptr)->Add<Label>();
  label->wrap = false;
  label->object->SetSize({200, 50});
  SharedHelper::GetTextEllipsis(label, "A name that is much too long 😀");
  EXPECT_TRUE(label->text.ends_with("...")) << label->text;
  EXPECT_LE(label->PreferredExtent().x, 200);
}

TEST(Calendar, WeeksAndMonths) {
  std::vector<DateTime> days = CalendarManager::GetAllDaysInMonthByDayOfWeek(2024, 2);
  ASSERT_EQ(days.size(), 29u);
  // The days are grouped by weekday with Sunday first: the Sundays 4, 11, 18 and 25 come before
  // the first Monday, the 5th.
  EXPECT_EQ(days[3], DateTime(2024, 2, 25));
  EXPECT_EQ(days[4], DateTime(2024, 2, 5));
  EXPECT_EQ(DateTimeExtension::GetFirstDayOfWeek(DateTime(2025, 3, 16, 15), 1), DateTime(2025, 3, 10));
  // The end of the week is the midnight after it, the next Monday, and not its Sunday.
  EXPECT_EQ(DateTimeExtension::GetLastDayOfWeek(DateTime(2025, 3, 10, 15), 1), DateTime(2025, 3, 17));
  EXPECT_EQ(DateTime(2004, 12, 31).IsoWeek(), 53);
  // By ISO rules this Monday already belongs to the first week of 2008.
  EXPECT_EQ(DateTime(2007, 12, 31).IsoWeek(), 1);
}

TEST(Trees, SearchesGoDepthFirst) {
  Object* top = Object::Create("Top");
  Object* first = Object::Create("A", top);
  Object* inner = Object::Create("Item1", first);
  Object::Create("Item1a", inner);
  Object* second = Object::Create("item2", top);
  using namespace TranformExtensions;
  EXPECT_EQ(FindDeepChildWithStartName(top, "Item"), inner);
  // With true, case does not matter, so item2 is found as well. Item1a is missing because the
  // search does not go on below a match.
  EXPECT_EQ(FindDeepChildsWithStartName(top, "Item", true), (std::vector<Object*>{inner, second}));
  first->SetActive(false);
  // Hidden objects are left out of the count, so the second child moves up to 0 and the hidden one
  // has no place.
  EXPECT_EQ(GetSiblingIndex(second, false), 0);
  EXPECT_EQ(GetSiblingIndex(first, false), -1);
}

struct SheetRow {
  FIELDS(SheetRow)
  int id = 0;
  std::vector<std::string> words;
  Vec3 place;
};
FIELDS_OF(SheetRow, id, words, place)
struct TestSheet : SheetTable<SheetRow, &SheetRow::id> {};

TEST(Sheets, RowsBecomeRecordsThatAreFoundByKey) {
  TestSheet sheet;
  // Columns are matched by name, so their order is free and the unknown note is ignored. The row
  // with an empty first cell ends the table, which is why 6 is not read either.
  sheet.records = GSheetAsset::ParseCSV<SheetRow>(
      "note,id,place,words\r\nx,1,\"(1,2,3)\",a b;;c\r\nx,4,,\r\nx,4,,\r\n,5,,\r\nx,6,,\r\n");
  ASSERT_EQ(sheet.records.size(), 3u);
  EXPECT_EQ(sheet.GetRecord(1)->words, (std::vector<std::string>{"ab", "c"}));
  EXPECT_EQ(sheet.GetRecord(1)->place, Vec3(1, 2, 3));
  EXPECT_EQ(sheet.GetRecords(4).size(), 2u);
  EXPECT_EQ(sheet.GetRecord(6), nullptr);
  // A key that is missing gives the complement of the place where it would go: 2 belongs at index
  // 1, between 1 and 4.
  EXPECT_EQ(~sheet.BinarySearch(2), 1);
  EXPECT_THROW(GSheetAsset::ParseCSV<SheetRow>("id\nseven"), std::runtime_error);
}

TEST(GZipCompressor, TrustsOnlyWhatIsComplete) {
  ExpectError("gzip data is damaged");
  ExpectError("gzip data is larger than it may be");
  std::string packed = Gzip::Pack(std::string(5000, 'x'));
  EXPECT_EQ(GZipCompressor::GetOrgBuffSize(packed), 5000);
  EXPECT_TRUE(GZipCompressor::VerifyContentBuffer(packed));
  std::string lying = packed;
  // The last four bytes of gzip data state the unpacked length, lowest byte first. This turns 5000
  // into 4865.
  lying[lying.size() - 4] = 1;  // states less than it holds
  for (const std::string& bad : {packed.substr(0, packed.size() - 1), lying, std::string("\x1F\x8B\x08", 3), std::string()}) {
    EXPECT_FALSE(GZipCompressor::VerifyContentBuffer(bad));
    EXPECT_ANY_THROW(GZipCompressor::DecompressBuffer(bad));
  }
}

TEST(TextValidate, AllowsNamesOfEveryScriptAndSaysWhyNot) {
  Bed::Start();
  // The refusal near the end of this test shows a message, which needs a canvas to appear on.
  Object::Create("Camera")->Add<Camera>();
  Object::Create("Canvas")->Add<Canvas>()->object->Add<CanvasManager>();
  struct {
    char32_t letter;
    bool name, chat;
  } cases[] = {{'a', true, true},  {U'é', true, true}, {U'名', true, true},  {'_', true, true},    {' ', true, true},
               {'-', false, true}, {'.', false, true}, {U'°', false, false}, {U'😀', false, false}};
  for (auto& each : cases) {
    EXPECT_EQ(TextValidate::IsInputCharacterValid(each.letter), each.name) << uint32_t(each.letter);
    EXPECT_EQ(TextValidate::IsInputChatCharacterValid("", each.letter), each.chat) << uint32_t(each.letter);
  }
  // A combining accent needs a letter before it, and one letter takes three at most.
  for (auto [before, isValid] :
       {std::pair("", false), {"1", false}, {"e", true}, {"e\u0301\u0301", true}, {"e\u0301\u0301\u0301", false}})
    EXPECT_EQ(TextValidate::IsInputChatCharacterValid(before, U'\u0301'), isValid) << before;
  EXPECT_TRUE(TextValidate::IsInputTextValid("Ä", false));
  EXPECT_TRUE(TextValidate::IsInputTextValid("Assam tea", true));
  EXPECT_FALSE(TextValidate::IsInputTextValid("Big ARSE", true));
  EXPECT_EQ(ProfanityFilter::Mask("Big ARSE!"), "Big ****!");
  EXPECT_EQ(ProfanityFilter::Mask("Ass! Was für eine SCHEISSE"), "Ass! Was für eine ********") << "an ace is none";
  EXPECT_EQ(ProfanityFilter::Mask("Das Eis ist dick"), "Das Eis ist dick");
  // Digits at the edges do not hide a word, and a capital letter begins a new one. Words that
  // merely start like a listed one stay as they are.
  EXPECT_EQ(ProfanityFilter::Mask("Hitler88 NaziKing 7nAzI7 ArsenalFan Arsenal04"),
            "******88 ****King 7****7 ArsenalFan Arsenal04");
  // The accent belongs to its word, so the first name stays whole, and the masked word gets five
  // stars for its four letters and the accent.
  EXPECT_EQ(ProfanityFilter::Mask("Arse\u0300ne, Mo\u0308se, \u2764\ufe0farse"), "Arse\u0300ne, *****, \u2764\ufe0f****")
      << "accents typed by themselves";
  EXPECT_TRUE(TextValidate::IsInputGiftCodeValid("aB9"));
  for (const char* code : {"", "a b", "a-b", "é"}) EXPECT_FALSE(TextValidate::IsInputGiftCodeValid(code));

  // The same check accepted a single letter above with false. With true, two letters are too few,
  // and the player is told so.
  EXPECT_FALSE(TextValidate::IsInputTextValid("ab", true));
  EXPECT_EQ(Bed::Find("MessageMenu/TextMessage")->Get<Label>()->Shown(), "At least 3 characters, please");
  Bed::Run(6);
  EXPECT_FALSE(Bed::Find("MessageMenu"));
}
