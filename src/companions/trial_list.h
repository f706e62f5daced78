#pragma once
#include <string_view>

// Uriel's riddles. The content maker writes them for the players, and the practice server knows the answers.
struct PracticeRiddle {
  struct Option {
    std::string_view hungarian, english;
  };
  std::string_view scene;  // "fire", "ice" or "water"
  Option question, options[3];
  int right = 0;
};

// The stage knows them by their places: ice for 0, 3 and 7, a candle for 2 and 5, and water for the others.
inline constexpr PracticeRiddle practiceRiddles[]{
    {"ice",
     {"Mi lesz a jégből, ha kisüt a nap?", "What becomes of ice when the sun comes out?"},
     {{"Kő", "Stone"}, {"Víz", "Water"}, {"Hamu", "Ash"}},
     1},
    {"water",
     {"Merre folyik a patak?", "Which way does a stream flow?"},
     {{"Felfelé", "Uphill"}, {"Körbe", "In circles"}, {"Lefelé", "Downhill"}},
     2},
    {"fire",
     {"Mire van szüksége a tűznek, hogy égjen?", "What does a fire need to burn?"},
     {{"Levegőre", "Air"}, {"Hóra", "Snow"}, {"Homokra", "Sand"}},
     0},
    {"ice",
     {"Miért úszik a jég a tó tetején?", "Why does ice float on a lake?"},
     {{"Mert hideg", "Because it is cold"},
      {"Mert könnyebb a víznél", "Because it is lighter than water"},
      {"Mert átlátszó", "Because it is clear"}},
     1},
    {"water",
     {"Mivé lesz a víz, ha forr?", "What does boiling water turn into?"},
     {{"Füstté", "Smoke"}, {"Porrá", "Dust"}, {"Gőzzé", "Steam"}},
     2},
    {"fire",
     {"Mivel oltanád el a gyertyát?", "How would you put out a candle?"},
     {{"Elfújnám", "Blow it out"}, {"Olajjal", "With oil"}, {"Szalmával", "With straw"}},
     0},
    {"water",
     {"Honnan jön az eső?", "Where does rain come from?"},
     {{"A hegyek alól", "From below the hills"},
      {"A kútból", "From the well"},
      {"A felhőkből", "From the clouds"}},
     2},
    {"ice",
     {"Mi hull az égből, ha fagy?", "What falls from the sky when it freezes?"},
     {{"Szikra", "Sparks"}, {"Hó", "Snow"}, {"Homok", "Sand"}},
     1},
    {"water",
     {"Mi oltja el a tábortüzet?", "What puts out a campfire?"},
     {{"Rőzse", "Brushwood"}, {"Egy vödör víz", "A bucket of water"}, {"Szalma", "Straw"}},
     1},
};
