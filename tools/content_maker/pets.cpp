/*
 * Makes the young animals that serve as pets, with their icons and motions, out of the models and
 * clips of larger ones. A pet's family selects its model in Grown and its Build, which holds the
 * scale, the pace and the framing of the portrait. MakePet writes the model, texture and icon of
 * one pet, and WriteClips writes the motions for all pets of one build. MakePets hands all of this
 * to DoSideBySide as separate jobs, none of which needs the result of another.
 */
#include "pets.h"

#include "companions/pet_list.h"
#include "content_folder.h"
#include "dragon_files.h"
#include "horse.h"
#include "people_files.h"
#include "portraits.h"
#include "side_by_side.h"
#include "tga.h"
#include "wild_dog.h"

namespace {

// How a pet differs from the grown animal whose motions it shares.
struct Build {
  float size, slower;
  Photograph portrait;  // of the grown one
};
constexpr int iconSide = 64;  // pixels
constexpr Build cub{0.52f, 0.8f, {{0, 0.75f, 0.40f}, 0.58f, iconSide}},
    foal{0.50f, 0.75f, {{0, 1.72f, 0.95f}, 1.15f, iconSide}},
    hatchling{0.36f, 0.7f, {{0, 1.84f, 0.95f}, 1.20f, iconSide}};

// Returns one of the three constants themselves and not a copy, because WriteClips recognises a
// build by its address.
const Build& BuildOf(const PracticePet& pet) {
  return pet.family <= 3 ? cub : pet.family == 4 ? foal : hatchling;
}

Model Grown(const PracticePet& pet, const std::string& texture) {
  // Foals and hatchlings are the grown animal with its head enlarged 1.55 times around the head
  // bone, which makes them look young. Cubs come from Cub and skip this.
  const auto baby = [&](Model model, const Skeleton& bones) {
    const int head = bones.Find("Bip01 Head");
    GrowPart(model, bones, "Bip01 Head", bones.At(head), 1.55f);
    return model;
  };
  switch (pet.family) {
    case 1:
      return Cub({{0.86f, 0.38f, 0.10f}, {0.64f, 0.25f, 0.08f}, {0.97f, 0.93f, 0.86f}}, {0.15f, 0.36f, 0.60f},
                 2.1f, texture);
    case 2:
      return Cub({{0.94f, 0.95f, 0.97f}, {0.78f, 0.84f, 0.92f}, {1, 1, 1}}, {0.72f, 0.10f, 0.16f}, 2.3f,
                 texture);
    case 3:
      return Cub(
          {{0.90f, 0.52f, 0.16f}, {0.10f, 0.07f, 0.06f}, {0.98f, 0.94f, 0.86f}, Coat::Pattern::Stripes},
          {0.08f, 0.42f, 0.30f}, 1.3f, texture);
    case 4:
      return baby(Horse({.coat = {0.72f, 0.46f, 0.22f}, .points = {0.96f, 0.92f, 0.82f}, .socks = 0.24f},
                        Tack::None, texture),
                  HorseBones());
    default:
      return baby(Dragon(dragonKinds[pet.family == 5 ? 0 : 1].look, texture, false), DragonBones());
  }
}

// Half as wide and high: pets are small.
Image Halved(const Image& picture) {
  // With an odd width or height the last column or row is dropped.
  Image half{picture.width / 2, picture.height / 2, {}};
  half.pixels.reserve(size_t(half.width * half.height));
  for (int y = 0; y < half.height; ++y)
    for (int x = 0; x < half.width; ++x) {
      // Sums of four bytes reach 1020, so they need an int.
      int r = 0, g = 0, b = 0, a = 0;
      // The four pixels of a 2 by 2 block. In a picture 8 wide, x = 3 and y = 1 read pixels 22,
      // 23, 30 and 31.
      for (const int from : {0, 1, picture.width, picture.width + 1}) {
        const Color32& pixel = picture.pixels[size_t(2 * y * picture.width + 2 * x + from)];
        r += pixel.r;
        g += pixel.g;
        b += pixel.b;
        a += pixel.a;
      }
      half.pixels.push_back({uint8_t(r / 4), uint8_t(g / 4), uint8_t(b / 4), uint8_t(a / 4)});
    }
  return half;
}

void MakePet(const ContentFolder& assets, const PracticePet& pet) {
  const std::string folder = ActorFolder(pet.race);
  const auto& [size, slower, portrait] = BuildOf(pet);
  Model model = Grown(pet, folder + "body.tga");
  // The portrait must be taken before the figure is resized, since its middle and height are those
  // of the grown animal.
  assets.Write("items/icons/practice/" + std::to_string(pet.seal) + ".png",
               WritePng(Take(portrait, {&model})));
  model.figure = Resized(std::move(model.figure), size, slower);
  assets.Write(folder + "model.gr2", WriteFigure(model.figure));
  assets.Write(model.texture, WriteTga(model.picture.width > 512 ? Halved(model.picture) : model.picture));
}

// The clips get the same size as the model, so that the bones they move fit the shrunken figure.
void WriteClips(const ContentFolder& assets, const Build& build, const Figure& waits, const Figure& runs) {
  for (const PracticePet& pet : practicePets) {
    if (&BuildOf(pet) != &build) continue;
    assets.Write(ActorFolder(pet.race) + "wait.gr2", WriteFigure(Resized(waits, build.size, build.slower)));
    assets.Write(ActorFolder(pet.race) + "run.gr2", WriteFigure(Resized(runs, build.size, build.slower)));
  }
}

}  // namespace

void MakePets(const ContentFolder& assets) {
  std::vector<std::function<void()>> work;
  // `pet` refers to an element of practicePets, so each job keeps its own pet after the loop has
  // moved on.
  for (const PracticePet& pet : practicePets) work.push_back([&] { MakePet(assets, pet); });
  work.push_back([&] {
    const DogClips clips = WildDogClips();
    WriteClips(assets, cub, clips.wait, clips.run);
  });
  work.push_back([&] {
    const HorseMotions clips = HorseClips();
    WriteClips(assets, foal, clips.wait, clips.run);
  });
  work.push_back([&] {
    const DragonMotions clips = DragonClips();
    // Hatchlings fly where the others run, but the file is still called run.gr2.
    WriteClips(assets, hatchling, clips.wait, clips.fly);
  });
  DoSideBySide(work);
}
