// Every record of a match, twisted, on the page that reads it: in the hall, in the waiting room and at the table.
#pragma once
#include <random>

class Evening;

void twistMatch(Evening&, std::mt19937&);
