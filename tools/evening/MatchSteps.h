// The steps of a match, by touch. Each is false when it did not lead where it should.
#pragma once
#include <string>

class Evening;

inline constexpr char QuickMatch[] = "九人快速赛", TimedMatch[] = "青岚晨曦杯", SharedMatch[] = "湖心亭大师赛";

bool openMatchHall(Evening&);                                        // from the home page
bool touchMatchRow(Evening&, const std::string& match, int button);  // MatchRow::BT_*
bool enterWaitingRoom(Evening&, const std::string& match);           // from the hall
bool signUpForMatch(Evening&);                                       // in the waiting room
bool withdrawFromMatch(Evening&);
bool awaitMatchHand(Evening&);          // until the next hand runs
bool playMatchRound(Evening&);          // from a running hand to its verdict: promoted, out, or the result
bool playMatchToTheEnd(Evening&);       // from the waiting room to an end sheet
bool leaveMatch(Evening&);              // from an end sheet to the hall
bool openLatestMatchRanking(Evening&);  // from the hall, through the history
