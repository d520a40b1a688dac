#pragma once

#include <string>

class Chance;
class Findings;

// A random word in any script, a number, markup or an empty text.
std::string AnyWord(Chance& chance);
// Several words; now and then a far too long text, or invalid UTF-8.
std::string AnyText(Chance& chance);

// Presses a key, types a word or pastes a text.
void Type(Chance& chance, Findings& findings);
