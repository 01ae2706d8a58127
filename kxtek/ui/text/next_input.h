#pragma once

/// Gives the keyboard from the input that has it to the next one of its stage, from the last one to the first.
void focusNextInput();
