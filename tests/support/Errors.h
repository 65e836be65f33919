// Errors.h: a test fails when the log has an error that it did not expect.
#pragma once
#include <string>

// An error line that contains this text will come during the test; without one the test fails too.
void ExpectError(std::string part);
