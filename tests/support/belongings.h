// What a player owns, wears, has chosen and is promised. Each run of a Computer leaves a note of it, for the next one:
//
//   computer.Run([](PlayedGame& game) { ExpectAllAsHeLeftIt(game); ... });
#pragma once

#include <string>

class PlayedGame;

std::string Belongings();  // a line for each thing in his profile
void NoteBelongings();
void ExpectAllAsHeLeftIt(PlayedGame& game);  // at the start of the game
