#pragma once
#include "people_skills.h"
#include "skill_arts.h"
#include "sound_kit.h"

// What the practice world sounds like. `number`: several of a kind, each a little different.

// Steps. What is soft is heard less.
Wave StepOnStone(uint32_t number);
Wave StepOnGrass(uint32_t number);
Wave Paw(uint32_t number, float size);  // 1: a dog's
Wave Hoof(uint32_t number);

// A fight
Wave Blow(Weapon weapon, uint32_t number);
Wave Shot();  // a string is let go, and the arrow leaves
Wave HitOnFlesh(uint32_t number);
Wave HitOnStone(uint32_t number);
Wave StoneBreaksUp();
Wave HammerInHand();  // it falls into the other palm
Wave CriesOut(bool woman, uint32_t number);
Wave BodyFalls();

// The wild dog's
Wave Pants();
Wave Growls(uint32_t number);
Wave Bites();
Wave Yelps(uint32_t number);
Wave DiesWhining();

// Skills: what the performance sounds like, and what comes of it
Wave Gesture(Performance performance, Weapon weapon);
Wave Outburst(Specks specks);

std::vector<std::string> InterfaceSounds();  // their files' names
Wave OfTheInterface(const std::string& name);

// Weather; these repeat.
Wave Rain();
Wave Wind(float seconds);
Wave Birds(float seconds);
