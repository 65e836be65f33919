/*
 * Checks number formats, number parsing, text measures and character classes, then the calendar
 * and time zones. Most of it is tables of input and expected output, run through the same call.
 * Text is stored as UTF-8 but counted in UTF-16 units, and local times follow the TZ variable of
 * the process, which the last test sets itself.
 */
#include <gtest/gtest.h>

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"

TEST(Text, FormatsNumbersAsTheGameWritesThem) {
  // Halves are rounded away from zero: 2.5 gives 3 and 0.125 gives 0.13. 1.005f gives 1.00 because
  // the nearest float lies just below 1.005. A value that rounds to zero loses its minus sign, and
  // {0:#,#} writes nothing at all for 0.
  const struct {
    const char* form;
    Text::Argument value;
    const char* text;
  } CASES[] = {
      {"{0}", 12, "12"},       {"{0}", 0.1f, "0.1"},         {"{0:N0}", 1234567, "1,234,567"}, {"{0:N0}", -999, "-999"},
      {"{0:D2}", 7, "07"},     {"{0:00}:", 5, "05:"},        {"{0:0.##}", 2.5, "2.5"},         {"{0:0.##}", 3.0, "3"},
      {"{0:#,#}", 0, ""},      {"{0:#,#}", 12345, "12,345"}, {"{0:0.00}", 1.005f, "1.00"},     {"{{0}} {1}", 1, "{0} {1}"},
      {"{0:0.#}", -0.04, "0"}, {"{0:N0}", 2.5, "3"},         {"{0:0.##}", 0.125f, "0.13"},     {"{0}", 100000.0f, "100000"},
      {"{0}", 1e20, "1e+20"},  {"{0}", 0.00001f, "0.00001"},
  };
  for (const auto& test : CASES) EXPECT_EQ(Text::FormatList(test.form, &test.value, 1), test.text) << test.form;
  EXPECT_EQ(Text::Format("Event {0}: {1} is empty!", 3, "list"), "Event 3: list is empty!");
}

TEST(Text, OnlyPlainNumbersAreNumbers) {
  // A comma is accepted only where it parts thousands: "1,500" is a number, "1,5" is not.
  for (const char* number : {"5", " +5 ", "-5.5", "1e3", "1,500"}) EXPECT_TRUE(Text::ToFloat(number, true)) << number;
  for (const char* other : {"", "5 coins", "1,5", "+-5", "nan", "inf"}) EXPECT_FALSE(Text::ToFloat(other, true)) << other;
}

TEST(Text, CountsAndCutsLikeTheServers) {
  std::string text = "a\u00e9\U0001f600b";  // one, one, two and one unit
  EXPECT_EQ(Text::Length(text), 5u);
  // The emoji would take units 3 and 4. Only half of it fits into 3, so it is left out whole and 2
  // units remain.
  EXPECT_EQ(Text::Cut(text, 3), "a\u00e9");
  // ß stays because its capital form would be two letters.
  EXPECT_EQ(Text::Upper("straße ñandú жук ά việt ștefan"), "STRAßE ÑANDÚ ЖУК Ά VIỆT ȘTEFAN");
  // 0xC3 announces a second byte, but "(" can't be one, so the broken start is read as the
  // replacement character.
  EXPECT_EQ(Text::Characters("\xc3(\xff").front(), U'\ufffd');
}

TEST(Text, KnowsCharactersOfAllScripts) {
  // Collects every class that applies, so a character may have several, as the line break has, or
  // none, as the hyphen.
  auto classes = [](char32_t c) {
    std::string names;
    if (Text::IsLetter(c)) names += "letter ";
    if (Text::IsDigit(c)) names += "digit ";
    if (Text::IsSpace(c)) names += "space ";
    if (Text::IsMark(c)) names += "mark ";
    if (Text::IsConnector(c)) names += "connector ";
    if (Text::IsSymbol(c)) names += "symbol ";
    if (Text::IsControl(c)) names += "control ";
    return names;
  };
  const struct {
    char32_t character;
    const char* classes;
  } CASES[] = {
      {U'é', "letter "},          {U'ж', "letter "},       {U'ก', "letter "},    {U'한', "letter "}, {U'٣', "digit "},
      {U'\u3000', "space "},      {U'\u0301', "mark "},    {U'_', "connector "}, {U'^', "symbol "},  {U'°', "symbol "},
      {U'\U0001f600', "symbol "}, {U'\u202e', "control "}, {U'-', ""},           {U'$', ""},         {U'\n', "space control "},
  };
  for (const auto& test : CASES) EXPECT_EQ(classes(test.character), test.classes) << std::hex << uint32_t(test.character);
}

TEST(DateTime, KnowsTheCalendar) {
  // An ISO week belongs to the year of its Thursday. 31 December 2007 is a Monday, its Thursday is
  // 3 January 2008, and so it is in week 1.
  EXPECT_EQ(DateTime(2004, 12, 31).IsoWeek(), 53);
  EXPECT_EQ(DateTime(2007, 12, 31).IsoWeek(), 1);
  EXPECT_EQ(DateTime(1969, 12, 31, 23, 59, 59).Format(), "1969-12-31 23:59:59");
  // File time counts steps of 100 nanoseconds from the start of 1601, so 1970 is already far from
  // zero.
  EXPECT_EQ(DateTime(1970, 1, 1).ToFileTime(), 116444736000000000);
  EXPECT_EQ(DateTime(1970, 1, 1).AddDays(30'000), DateTime(2052, 2, 20));
  EXPECT_EQ(DateTime::Parse("2024-02-29 01:02:03"), DateTime(2024, 2, 29, 1, 2, 3));
  EXPECT_FALSE(DateTime::Parse("2023-02-29 01:02:03"));
  // The blank at the end is refused, as the whole text has to match.
  EXPECT_FALSE(DateTime::Parse("2024-02-29 01:02:03 "));
  EXPECT_EQ(DateTime(2026, 5, 3).Format("MMMM yyyy"), "May 2026");
}

TEST(DateTime, FollowsTheClocksOfTheZone) {
  setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
  // The C library takes over a changed TZ reliably only after this call.
  tzset();
  // The last two are the minute before the clocks go forward and the moment they do. Both must
  // survive the way to local time and back.
  for (DateTime utc :
       {DateTime(2025, 1, 31, 23, 30), DateTime(2025, 7, 31, 23, 30), DateTime(2025, 3, 30, 0, 59), DateTime(2025, 3, 30, 1)})
    EXPECT_EQ(utc.ToLocal().ToUtc(), utc) << utc.Format();
  EXPECT_EQ(DateTime(2025, 1, 31, 23, 30).ToLocal(), DateTime(2025, 2, 1, 0, 30));
  EXPECT_EQ(DateTime(2025, 7, 31, 23, 30).ToLocal(), DateTime(2025, 8, 1, 1, 30));

  // In Chile a day of spring begins at one.
  setenv("TZ", "<-04>4<-03>,M9.1.6/24,M4.1.6/24", 1);
  tzset();
  // The clocks jump at midnight, so 0:00 doesn't exist on that day. It is read with the old offset
  // of 4 hours, and the next midnight with the new one of 3.
  EXPECT_EQ(DateTime(2025, 9, 7).ToUtc(), DateTime(2025, 9, 7, 4));
  EXPECT_EQ(DateTime(2025, 9, 8).ToUtc(), DateTime(2025, 9, 8, 3));
}
