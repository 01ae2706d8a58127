#pragma once

#include <string>

/// Every test fails on an error line in the log that it did not announce. A test that provokes one says so first:
/// the next error line that contains the text is expected, once, and must come before the test ends.
void expectErrorLine(const std::string& part);

/// Warnings and errors that this process has logged so far.
unsigned problemLines();
