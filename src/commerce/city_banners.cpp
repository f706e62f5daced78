/*
 * Lays out the shops' names at most once a frame and draws them as buttons over their stalls.
 * ShopNames197 has Arrange project the top of each stall that has a node to the screen, then draws
 * the labels and passes a tap on to CityStalls. The labels stay in shopLabels197 between passes,
 * so ShopLabelHit197 and Texts answer from the last layout, or with nothing after Forget.
 */
#include "commerce/city_banners.h"

#include <algorithm>

#include "commerce/city_stalls.h"
#include "commerce/player_shop_rules.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "hud/hud.h"
#include "session/world_document.h"
#include "social/social.h"
#include "ui/ui.h"
#include "world/world_projection.h"

namespace {

constexpr int letters = 13;
constexpr float aroundText = 26, narrowest = 110, widest = 280, height = 34, overPoint = 15;  // units
constexpr float edge = 7;  // around what is written
constexpr LinearColor plain{0.006f, 0.012f, 0.018f, 0.86f};
constexpr Color gold{1, 0.88f, 0.56f};

}  // namespace

CityBanners::CityBanners(QzMorvGame& game, CityStalls& stalls) : game(game), stalls(stalls) {
  for (size_t i = 0; i < art.size(); ++i)
    art[i] = {.file = "ui/shops-v197/banner-" + std::to_string(i) + ".png",
              .retry = {.first = 1.5, .longest = 1.5}};
}

bool CityBanners::ShopLabelHit197(Vec2 point) const {
  return std::ranges::any_of(shopLabels197, [&](const Label& label) { return label.rect.Contains(point); });
}

// Each side moves in by 7 units: a banner of 110 by 34 gives a text area of 96 by 20.
std::vector<Rect> CityBanners::Texts() const {
  std::vector<Rect> texts;
  for (const auto& [vid, banner, title, r] : shopLabels197)
    texts.push_back({r.x + edge, r.y + edge, r.width - 2 * edge, r.height - 2 * edge});
  return texts;
}

// The near ones stand where they belong, and the others make room for them. None shows behind the HUD.
void CityBanners::Arrange() {
  // The exchange stores the present frame, so further passes of the same frame keep the first
  // layout. Forget doesn't reset it: names cleared after that layout come back in the next frame.
  if (std::exchange(arranged, game.GetEngine().clock.Frame()) == game.GetEngine().clock.Frame()) return;
  std::vector<std::pair<Vec3, const CityStalls::Stall*>> seen;  // with the pixel and the depth of its top
  for (const auto& [vid, stall] : stalls.All()) {
    if (!stall.node) continue;
    const Vec3 top = stall.node->Position() + Vec3(0, stall.height, 0);
    const Vec3 pixel = QzWorldProjection::ScreenPoint(*game.view, top);
    if (pixel.z > 0) seen.emplace_back(pixel, &stall);
  }
  std::ranges::sort(seen, {}, [](const auto& each) { return each.first.z; });
  shopLabels197.clear();
  std::vector<Rect> taken, hud = game.hud->Boxes();
  hud.push_back(QzAndroidCanvas::Bottom(SafeCanvas()));
  for (const auto& [pixel, stall] : seen) {
    const Vec2 point = ScreenToUI(glm::round(Vec2(pixel)));
    std::string title = QzShopPolicy197::Title(stall->shop.title);
    const float text = gui::SizeOf(title, Caption(letters, Anchor::MiddleCenter)).x + aroundText;
    // A text of 60 units needs 86 and gets 110; one of 300 needs 326 and gets 280.
    const float width = std::clamp(text, narrowest, widest);
    Rect rect{point.x - width / 2, point.y - overPoint, width, height};
    if (!QzShopPolicy197::PlaceLabel(rect, SafeCanvas(), taken)) continue;
    // PlaceLabel has entered the rect in `taken` by now. A name that would touch the HUD gives its
    // place back, so that a farther one can use it.
    if (std::ranges::any_of(hud, [&](const Rect& box) { return box.Overlaps(rect); }))
      taken.pop_back();
    else
      shopLabels197.push_back({stall->shop.vid, stall->shop.banner, std::move(title), rect});
  }
}

void CityBanners::ShopNames197() {
  if (!game.view) return;
  Arrange();
  const bool free = (game.panel.empty() || game.panel == Whispers::panel) && !game.state->main->dead &&
                    !game.hud->PcHudReserved(gui::CanvasPointer());
  for (const Label& label : shopLabels197) {
    const gui::Item item(label.rect, label.vid);  // it moves with the view, even under a finger
    if (gui::Repainting()) Draw(label);
    const gui::Keep keep;
    // The name is drawn before this, so it still shows while it can't be tapped.
    gui::enabled = gui::enabled && free;
    if (UiHitAreaV158({0, 0, label.rect.width, label.rect.height}, label.title))
      return stalls.OpenCityShop197(label.vid);
  }
}

void CityBanners::Draw(const Label& label) const {
  const Rect banner{0, 0, label.rect.width, label.rect.height};
  // Banners count from 1, so number 1 uses art[0]. With 0, or while there is no picture, the plain
  // fill is drawn.
  Texture* picture = label.banner > 0 ? art[size_t(label.banner - 1)].Picture() : nullptr;
  if (picture)
    gui::Picture({-10, -8, banner.width + 20, 50}, picture);
  else
    Fill(banner, plain);
  LiteralCaption258(label.title, Caption(letters, Anchor::MiddleCenter), banner, gold, banner.width - 10);
}
