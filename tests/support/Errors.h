// Errors.h: a test fails if the game logs an error that the test doesn't expect.
#pragma once
#include <string>

// The test expects an error that contains this text. It fails if no such error is logged.
void ExpectError(std::string part);
