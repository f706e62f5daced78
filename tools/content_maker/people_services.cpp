/*
 * Makes the village's serving people from a table: a row gives the build, outfit, hair and
 * headwear, and ServicePerson assembles a Body from it. The caller's number is the row, for both
 * public functions. Cover adds what belongs to the face or lies over the hair, and Finish comes
 * last because it takes the completed skeleton and surface.
 */
#include "people.h"
#include "people_hair.h"
#include "people_outfits.h"
#include "people_paint.h"

// Those who serve players in the village: in the cut of a class, with colours, hair and hats of their own.

namespace {

enum class Head { Bare, Bearded, Moustached, Hatted, Kerchiefed };

struct Service {
  int race;
  Looks looks;
  int job, dye;  // of the outfit
  HairStyle hair;
  Head head;
  // AddHair gets it too, so it can matter for a bare head.
  Color cloth;  // on the head
};
constexpr Color grey{0.70f, 0.68f, 0.66f}, white{0.93f, 0.92f, 0.90f}, black{0.10f, 0.09f, 0.10f},
    ginger{0.66f, 0.24f, 0.07f}, chestnut{0.36f, 0.18f, 0.09f};
// Rows are found by position, not by race, and must keep the order of serviceRaces. The assertion
// below compares only the lengths, so a swapped pair would still compile.
const Service services[]{
    {9003, {.stout = 1.16f, .hair = chestnut}, 3, 9, HairStyle::Cropped, Head::Hatted, {0.30f, 0.20f, 0.12f}},
    {9001, {.stout = 1.10f, .hair = black}, 0, 5, HairStyle::Cropped, Head::Moustached, {}},
    {9002, {.woman = true, .hair = ginger}, 0, 12, HairStyle::Bun, Head::Bare, {0.20f, 0.36f, 0.62f}},
    {20011, {.hair = white, .eyes = {0.30f, 0.52f, 0.74f}}, 3, 4, HairStyle::Long, Head::Bearded, {}},
    {20024, {.woman = true, .hair = black}, 3, 11, HairStyle::Long, Head::Bare, {0.86f, 0.66f, 0.22f}},
    {20022, {.stout = 1.06f, .hair = grey}, 1, 13, HairStyle::Short, Head::Moustached, {}},
    {20091,
     {.skin = {0.80f, 0.66f, 0.60f}, .hair = black, .eyes = {0.70f, 0.20f, 0.24f}},
     2,
     6,
     HairStyle::Topknot,
     Head::Bearded,
     {0.60f, 0.08f, 0.10f}},
    {20094,
     {.woman = true, .hair = ginger, .eyes = {0.20f, 0.52f, 0.40f}},
     1,
     9,
     HairStyle::Ponytail,
     Head::Kerchiefed,
     {0.10f, 0.10f, 0.13f}},
    {20019, {.stout = 0.96f, .hair = grey}, 3, 5, HairStyle::Long, Head::Hatted, {0.34f, 0.16f, 0.46f}}};
static_assert(std::size(services) == serviceRaces.size());

void Cover(Body& body, const Service& service) {
  const Color cloth = service.cloth;
  switch (service.head) {
    case Head::Bare:
      return;
    case Head::Bearded:
      return AddBeard(body);
    case Head::Moustached:
      return AddMoustache(body);
    case Head::Hatted:
      // A hat brings a moustache with it.
      AddMoustache(body);
      return AddHat(body, [=](const Spot& s) {
        // A metal band circles the hat between these heights.
        return s.at.y > 0.42f && s.at.y < 0.50f ? Metal({0.82f, 0.61f, 0.27f}, s) : Cloth(cloth, s);
      });
    case Head::Kerchiefed:
      return AddKerchief(body, [=](const Spot& s) {
        // Cuts the cloth into 18 by 6 cells and measures from the middle of each: x 0.25 gives
        // 4.5, whose fraction 0.5 becomes 0, the centre of a dot.
        const Vec2 dot = glm::fract(Vec2(s.at.x * 18, s.at.y * 6)) - 0.5f;
        return Lerp(Cloth(cloth, s), white, Spotted(dot, Vec2(0.16f), 0.5f));
      });
  }
}

}  // namespace

bool IsServiceWoman(int number) { return services[number].looks.woman; }

Model ServicePerson(int number, const std::string& texture) {
  const Service& service = services[number];
  Body body(service.looks);
  body.AddHead();
  Dress(body, service.job, service.dye);
  AddHair(body, service.hair, service.cloth);
  Cover(body, service);
  return Finish(body.skeleton, body.surface, texture, 512);
}
