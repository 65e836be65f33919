// Tables of the designers: what comes out of shared sheets, and what the statistics make of levels.
#include <gtest/gtest.h>

#include "engine/core/Text.h"
#include "framework/util/ReadGoogleSheet.h"
#include "level/balls/BallStyle.h"
#include "support/Bed.h"
#include "tools/testing/LevelStatistics.h"

using Cells = std::vector<std::string>;

// An empty cell counts only when a comma follows it: "a,,b" has three cells, but "a,b," has two
// and "," a single empty one. A quote that is never closed stays in the cell as text.
TEST(ReadGoogleSheet, SplitsAsItsSheetsAreWritten) {
  for (const auto& [line, cells] : std::vector<std::pair<std::string, Cells>>{{"a,b,c", {"a", "b", "c"}},
                                                                              {"a,,b", {"a", "", "b"}},
                                                                              {"a,b,", {"a", "b"}},
                                                                              {",", {""}},
                                                                              {",,", {"", ""}},
                                                                              {"", {}},
                                                                              {"\"x,y\",z", {"x,y", "z"}},
                                                                              {"\"a", {"\"a"}}})
    EXPECT_EQ(ReadGoogleSheet::SplitCsvLine(line), cells) << line;
  // The break is at the carriage return alone, so the line feed opens the next piece. Inside
  // quotes both stay, and a doubled quote becomes one.
  EXPECT_EQ(ReadGoogleSheet::SmartSplit("a\r\nb"), (Cells{"a", "\nb"}));
  EXPECT_EQ(ReadGoogleSheet::SmartSplit("\"a\r\nb\"\"c\""), (Cells{"a\r\nb\"c"}));
  // Empty text still gives one empty piece, whereas SplitCsvLine gives no cell at all for it.
  EXPECT_EQ(ReadGoogleSheet::SmartSplit(""), (Cells{""}));
}

// One field for each kind of cell under test. The count starts at 1, not 0, so that a record no
// cell has filled can be told from one that read a zero.
struct DesignRow {
  FIELDS(DesignRow)
  int count = 1;
  std::vector<int> steps;
  std::vector<std::string> names;
  Vec2 place;
  Color color;
  std::string text;
};
FIELDS_OF(DesignRow, count, steps, names, place, color, text)

static std::vector<DesignRow> Read(const std::string& text) {
  // The result is handed over through the callback, which has to run before FillDataCvs returns,
  // as it writes to this local.
  std::vector<DesignRow> rows;
  ReadGoogleSheet::FillDataCvs<DesignRow>(text, [&](const std::vector<DesignRow>& read) { rows = read; });
  return rows;
}

TEST(ReadGoogleSheet, FillsRecords) {
  // Line one names the columns and line two is skipped, so records start at the 5. The blank line
  // before the 9 makes a record too, with its defaults. The column "other" has no field and is
  // passed over.
  auto rows = Read(
      "count,steps,names,place,color,other\r\nfor people\r\n5,\"1\n2\n3\",\"a\n\nb\",,#FF0000,x\r\n7,,,,nothing,\r\n\r\n9");
  ASSERT_EQ(rows.size(), 4u);  // a line feed stands in the first cell of every line
  EXPECT_EQ(rows[0].count, 5);
  EXPECT_EQ(rows[0].steps, (std::vector<int>{1, 2, 3}));
  // The empty line between a and b adds no name.
  EXPECT_EQ(rows[0].names, (Cells{"a", "b"}));
  EXPECT_EQ(rows[1].count, 7);
  // A word that is no color gives all zeros, while a word in a number column throws, as below.
  EXPECT_EQ(rows[1].color, (Color{0, 0, 0, 0}));
  EXPECT_EQ(rows[2].count, 1);
  EXPECT_EQ(rows[3].count, 9);
  EXPECT_TRUE(Read("").empty());
  EXPECT_EQ(Read("text,count\r\n\r\n\"hard, \"\"they\"\" say\",5")[0].count, 5) << "a comma in quotes divides no cell";
  EXPECT_ANY_THROW(Read("count\r\n\r\nmany"));
  EXPECT_ANY_THROW(Read("place\r\n\r\n3"));
}

TEST(LevelStatistics, CountsWhatLevelsHold) {
  Bed::Start();
  size_t columns = Text::Split(LevelStatistics::Header(), ',').size();
  EXPECT_EQ(columns, 93u);
  // Levels are counted from 0 here but from 1 in the first column, so index 14 prints 15.
  for (int index : {0, 14, 59, 400}) {
    Cells row = Text::Split(LevelStatistics::GetLevelInfo2(index), ',');
    ASSERT_EQ(row.size(), columns);
    EXPECT_EQ(row[0], std::to_string(index + 1));
  }
  auto balls = [](std::vector<BallStyle> styles) {
    std::vector<FixedBallInfo> list;
    for (BallStyle style : styles) list.push_back({style, style});
    return list;
  };
  using enum BallStyle;
  // The Stone parts the two Blues, so each is single; the Stone itself is not counted, and the
  // Reds are a pair.
  EXPECT_EQ(LevelStatistics::GetSingleBalls(balls({Red, Red, Blue, Stone, Blue})), 2);
  EXPECT_EQ(LevelStatistics::GetSingleBalls(balls({Red, Red})), 0);
}
