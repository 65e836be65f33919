/*
 * Runs the tests under a listener that empties the bed, the log and the list of expected errors
 * before a test, and compares log and list after it. The comparison goes both ways: an error that
 * nobody announced fails the test, and so does an announced one that did not come.
 */
#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "support/Bed.h"
#include "support/Errors.h"

static std::vector<std::string> expected;

void ExpectError(std::string part) { expected.push_back(std::move(part)); }

class ErrorWatch : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    Bed::Clear();
    Log::Clear();
    expected.clear();
  }
  void OnTestEnd(const testing::TestInfo&) override {
    std::vector<bool> seen(expected.size());
    for (const LogLine& line : Log::Lines()) {
      bool known = line.level != eLog::Error;
      // One line may match several expected parts, and one part may cover several lines.
      for (size_t i = 0; i < expected.size(); i++)
        if (line.level == eLog::Error && line.text.find(expected[i]) != std::string::npos) known = seen[i] = true;
      if (!known) ADD_FAILURE() << "an error that was not expected (see ExpectError): " << line.text;
    }
    for (size_t i = 0; i < expected.size(); i++)
      if (!seen[i]) ADD_FAILURE() << "this error did not come: " << expected[i];
  }
};

int main(int count, char** arguments) {
  testing::InitGoogleTest(&count, arguments);
  // The list of listeners takes ownership of the watch and deletes it.
  testing::UnitTest::GetInstance()->listeners().Append(new ErrorWatch());
  return RUN_ALL_TESTS();
}
