// How loud a sound is, and how it is brought into shape.
#pragma once
#include "Sound.h"

double loudness(const Sound&);  // decibels as the ear weighs them; pauses do not count
double peak(const Sound&);      // the largest value, 1 being the most that a file can hold

Sound trimmed(Sound);                                     // without the silence at both ends, with ends that do not click
Sound levelled(Sound, double decibels);                   // as loud as asked, its peaks held below the limit
double quietStart(const Sound&), quietEnd(const Sound&);  // seconds before the first and after the last thing heard
double seam(const Sound&);  // for loops: the jump where the end meets the start, 1 being as large as any near it
