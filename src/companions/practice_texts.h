#pragma once

class LocalModule;

// Adds the text operations to the asset and text module: the server's encoding, and items and its
// labels in the language of the display. Labels stand in square brackets:
//
//   [LC;Szia!;Hi!]  or [LS;…]   one of two texts
//   [IN;27001] [MN;101] [SN;5]  an item, a monster, a skill
//
// A page of a talk is its text, and then in a line each:
//
//   [THING;27001]title<TAB>description   with its picture
//   [CHOICE]Igen
//   [INPUT], [NEXT] or [DONE]            the player writes, reads on, or has read it all
void AddPracticeTexts(LocalModule& module);
