/*
 * Checks that the JSON writer gives one exact text for a record, that its reader is lenient about
 * values but strict about syntax, and that tables use the same field lists. TestRecord carries a
 * wide mix of field kinds, and Filled gives them telling values for the writing test and the table
 * round trip. Records are mostly compared through the text they write, so a fault in writing also
 * shows up in tests of reading.
 */
#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "engine/data/Tables.h"

// Plum follows Pear and so is 8. The gap after Apple shows whether a value or a position gets
// written.
ENUM(eTestFruit, Apple, Pear = 7, Plum)
ENUM_NAMES(eTestFruit)

struct TestChest {
  FIELDS(TestChest)
  int end = 5;
  std::string label = "new";
  bool operator==(const TestChest&) const = default;
};
FIELDS_OF(TestChest, end, label)

struct TestBase {
  FIELDS(TestBase)
  int version = 1;
};
FIELDS_OF(TestBase, version)

struct TestRecord : TestBase {
  FIELDS(TestRecord)
  int64_t time = 0;
  uint64_t mask = 0;
  float speed = 0;
  double exact = 0;
  std::string text;
  eTestFruit fruit = eTestFruit::Apple;
  std::deque<bool> wins;
  std::array<int16_t, 3> places{};
  Vec3 at;
  Map<eTestFruit, int> counts;
  Map<std::string, std::vector<int>> lists;
  std::vector<TestChest> chests;
  std::shared_ptr<TestChest> current, none;
  std::optional<int> second, third;
  int hidden = 3;
  int rare = 0;
  int classOf = 2;
};
// Keys are written in this order, after those of the base. In the text expected below, hidden is
// absent although it holds 3, rare is absent while it is 0, and classOf goes by a key that C++
// would not allow as a member name.
FIELDS_OF(TestRecord, time, mask, speed, exact, text, fruit, wins, places, at, counts, lists, chests, current, none, second, third,
          TableOnly(hidden), Optional(rare), Named(classOf, "class"))

static TestRecord Filled() {
  TestRecord record;
  record.time = -9007199254740993;  // a double can't hold this
  record.mask = 18446744073709551615u;
  // Has to come out as 0.1. Widened to a double first, it would show the digits of 0.10000000149.
  record.speed = 0.1f;
  record.exact = 1.0 / 3;
  // The quote, backslash, line break and control character need escapes, while the two characters
  // beyond ASCII must stay as they are.
  record.text = "\"a\\\n\x01 é 😀";
  record.fruit = eTestFruit::Pear;
  record.wins = {true, false};
  record.places = {1, -2, 3};
  record.at = {1.5f, 0, -2};
  // Set before Apple although its number is higher, so the keys [8,0] show that a map keeps the
  // order of insertion.
  record.counts.Set(eTestFruit::Plum, 2);
  record.counts.Set(eTestFruit::Apple, 1);
  record.lists.Set("a", {1, 2});
  record.chests = {{1, "x"}, {2, ""}};
  record.current = std::make_shared<TestChest>();
  record.second = -4;
  return record;
}

TEST(Json, RecordsAreWrittenInTheirOneForm) {
  std::string text = Json::Write(Filled());
  EXPECT_EQ(text, R"({"version":1,"time":-9007199254740993,"mask":18446744073709551615,"speed":0.1,"exact":0.3333333333333333,)"
                  R"("text":"\"a\\\n\u0001 é 😀","fruit":7,"wins":[true,false],"places":[1,-2,3],"at":{"x":1.5,"y":0,"z":-2},)"
                  R"("counts":{"_keys":[8,0],"_values":[2,1]},"lists":{"_keys":["a"],"_values":[[1,2]]},)"
                  R"("chests":[{"end":1,"label":"x"},{"end":2,"label":""}],"current":{"end":5,"label":"new"},)"
                  R"("none":{"end":0,"label":""},"second":-4,"class":2})");
  TestRecord back;
  EXPECT_TRUE(Json::Read(text, back));
  // A null pointer is written as an object of blanks, with end 0 and not the 5 of a new chest, so
  // the text can't tell that it was null. Clearing it makes the second text start from a null
  // again.
  back.none = nullptr;
  EXPECT_EQ(Json::Write(back), text);

  Map<eTestFruit, std::vector<int>> fruits = {{eTestFruit::Pear, {}}, {eTestFruit::Plum, {1, 2}}};
  // With nulls an empty list becomes null, and with names the keys are Pear and Plum instead of 7
  // and 8.
  EXPECT_EQ(Json::Write(fruits, {.nulls = true, .names = true}), R"({"_keys":["Pear","Plum"],"_values":[null,[1,2]]})");
  EXPECT_EQ(Json::Write(fruits, {.objects = true, .indented = true}), "{\n  \"Pear\": [],\n  \"Plum\": [\n    1,\n    2\n  ]\n}");
}

// In the second case "12" and 7.0 still become whole numbers. A null, a value of the wrong kind
// and a number too large for an int leave the defaults 5 and "new".
TEST(Json, ReadingKeepsWhatIsMissingAndPassesOverWhatDoesNotFit) {
  struct Case {
    const char* text;
    const char* result;  // of chests, counts, end and label of current
  } cases[] = {
      {R"({"chests":[{"label":"\u00e9\ud83d\ude00"}],"unknown":{"a":[1,{"b":null}]}})", "[{\"end\":5,\"label\":\"é😀\"}]"},
      {R"({"chests":[{"end":"12"},{"end":7.0,"label":null},{"end":[],"label":3},{"end":99999999999}]})",
       R"([{"end":12,"label":"new"},{"end":7,"label":"new"},{"end":5,"label":"new"},{"end":5,"label":"new"}])"},
  };
  for (const Case& each : cases) {
    TestRecord record;
    EXPECT_TRUE(Json::Read(each.text, record));
    EXPECT_EQ(Json::Write(record.chests), each.result);
  }
  // Short or doubled maps, in any order, and the form that people write.
  Map<std::string, int> map;
  // The values come before their keys and are two short. First a is 1, b is 2 and c gets 0; then
  // the second a, which has no value either, sets a back to 0.
  Json::Read(R"({"_values":[1,2],"other":0,"_keys":["a","b","c","a"]})", map);
  EXPECT_EQ(Json::Write(map), R"({"_keys":["a","b","c"],"_values":[0,2,0]})");
  Map<eTestFruit, Color> colors;
  // Keys may be names in any case or numbers in quotes, so "8" is Plum. A colour without alpha
  // digits is opaque.
  Json::Read(R"({"pear":"#FF0000", "8":{"r":0.5}})", colors);
  EXPECT_EQ(colors.At(eTestFruit::Pear), Color(1, 0, 0, 1));
  EXPECT_EQ(colors.At(eTestFruit::Plum).r, 0.5f);

  std::vector<TestChest> list = {{}};
  // The list already holds one chest, and a size of 2 afterwards shows that reading replaces items
  // instead of appending them.
  EXPECT_TRUE(Json::ReadItems(R"({"array":[{"end":3},{}]})", list, "array"));
  EXPECT_EQ(list.size(), 2u);
  EXPECT_EQ(Json::WriteItems(std::vector<int>{1}), R"({"Items":[1]})");
  // Blank text is no error: the answer is false and the list stays as it was.
  EXPECT_FALSE(Json::Read(" ", list));
  EXPECT_EQ(list.size(), 2u);
}

TEST(Json, BrokenTextTellsItsPlaceAndChangesNothing) {
  const std::pair<const char*, const char*> cases[] = {
      {"{\"end\":1,\n \"label\" 2}", "2:10"},
      {"{\"end\":1", "1:9"},
      {"{\"end\":1}}", "1:10"},
      {"[1]", "1:1"},
      {"{\"end\":tru}", "1:8"},
      {"{\"end\":1,}", "1:10"},
      {"{\"end\":\"a", "1:10"},
      {"{\"end\":\"\\u12\"}", "1:13"},
      {"{\"end\":-}", "1:8"},
  };
  for (auto [text, place] : cases) {
    TestChest chest;
    try {
      Json::Read(text, chest);
      ADD_FAILURE() << text;
    } catch (const JsonError& error) {
      EXPECT_EQ(std::string(error.what()).find(place), 0u) << text << " " << error.what();
    }
    // Several cases give end a valid 1 before the fault, so a reader that stored values as it went
    // would fail here if the value differed from the default 5.
    EXPECT_EQ(chest, TestChest());
  }
  // The brackets balance, so the depth itself must be refused, with an exception and not an
  // exhausted stack.
  EXPECT_THROW(Json::Read("{\"a\":" + std::string(100000, '[') + std::string(100000, ']') + "}", *std::make_unique<TestChest>()),
               JsonError);
}

TEST(Tables, RowsFillFieldsByName) {
  // The text starts with a byte order mark, its column names differ in case, one column fits no
  // field, and a quoted cell holds a comma, doubled quotes and a line break. The blank line at the
  // end must not become a row.
  auto rows = Tables::Read<TestRecord>("\xEF\xBB\xBFTIME,nobody,Fruit,Places,hidden,Text,counts\r\n"
                                       "5,x,pear,1;2;3,8,\"a, \"\"b\"\"\nc\",\r\n"
                                       "oops,,8,1;2;3;4,,,\n\n");
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_EQ(rows[0].time, 5);
  EXPECT_EQ(rows[0].fruit, eTestFruit::Pear);
  EXPECT_EQ(rows[0].places[2], 3);
  EXPECT_EQ(rows[0].hidden, 8);
  EXPECT_EQ(rows[0].text, "a, \"b\"\nc");
  // What can't be read keeps its value.
  EXPECT_EQ(rows[1].time, 0);
  EXPECT_EQ(rows[1].fruit, eTestFruit::Plum);
  // Four items don't fit an array of three, so none of them is taken.
  EXPECT_EQ(rows[1].places[0], 0);

  std::vector<TestRecord> filled = {Filled()};
  auto back = Tables::Read<TestRecord>(Tables::Write(filled));
  EXPECT_EQ(Json::Write(back[0]), Json::Write(filled[0]));
}
