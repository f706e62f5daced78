// What stands around the pages of the settings desk.
#include <algorithm>

#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "engine/render/texture.h"
#include "entry/entry.h"
#include "game/game.h"
#include "platform/mobile_power.h"
#include "platform/platform.h"
#include "platform/settings_desk.h"
#include "platform/settings_layout.h"
#include "platform/settings_pages.h"
#include "ui/ui.h"
#include "world/world.h"

namespace {

using Palette = QzPcRuntimePalette;

// The top byte is the opacity: 0xb5 is 181 of 255, so the game stays faintly visible behind the
// desk.
constexpr uint32_t backdrop = 0xb507101b;
// Place in the rail to category. The values index SettingsCategories and settingsPages246, so
// changing the order here moves only the rows.
constexpr int order[] = {SettingsDesk::graphics, SettingsDesk::sound, SettingsDesk::controls,
                         SettingsDesk::interface, SettingsDesk::gameplay};  // in the rail

// Replaces the opacity and keeps the colour. alpha must be 0..255, as higher bits are lost in the
// shift.
uint32_t Faded(uint32_t color, uint32_t alpha) { return (color & 0xffffff) | alpha << 24; }

// A strip of the sign-in's picture, out of which the header's own colour comes from the left.
void DrawStrip(const Rect& header, Texture* picture) {
  if (!picture) return;
  // Two units short at the bottom, where DrawFrame puts the header's line.
  const Rect strip{header.x + 0.43f * header.width, header.y, 0.57f * header.width, header.height - 2};
  constexpr float part = 0.36f;  // of the picture's width
  // The share of the picture's height that keeps its proportions. A strip of 570 by 73 and a
  // picture of 1920 by 1080 give 73 * 0.36 * 1920 / 1080 / 570, about 0.082. With the clamp below,
  // the part ends at 0.76 of the height at most and so stays inside the picture.
  const float height = strip.height * part * float(picture->Width()) / float(picture->Height()) / strip.width;
  {
    const gui::Keep keep;
    gui::color = gui::color * LinearColor::Seen({0.89f, 0.92f, 0.95f, 0.38f});
    gui::PicturePart(strip, picture, {0.632f, 0.46f, part, std::clamp(height, 0.012f, 0.3f)});
  }
  // Sixteen bars cover the left 43% of the strip. Their opacity falls by 17 each, from 255 to
  // exactly 0 at the last.
  const float width = 0.027f * strip.width;
  for (uint32_t i = 0; i < 16; ++i)
    Block246({strip.x + width * float(i), strip.y, width, strip.height},
             Faded(PcUiPalette().Panel, 255 - 17 * i));
}

// A compass rose.
void DrawEmblem(Vec2 centre) {
  const uint32_t bright = PcUiPalette().Accent, dim = Faded(bright, 0x75);
  Block246({centre.x - 39, centre.y - 0.5f, 78, 1}, dim);
  Block246({centre.x - 0.5f, centre.y - 28, 1, 56}, dim);
  const auto at = [&](float radius, float degrees) {
    return centre + radius * Vec2(std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees)));
  };
  // Each of the four points, 20 from the centre, is joined to the two inner corners beside it, 5
  // from the centre. Neighbours share a corner (0 + 45 = 90 - 45), so the eight lines close into a
  // star, bright on one side of each point and dim on the other.
  for (const float angle : {0.f, 90.f, 180.f, 270.f}) {
    Line246(at(20, angle), at(5, angle + 45), 1.5f, bright);
    Line246(at(20, angle), at(5, angle - 45), 1.5f, dim);
  }
}

}  // namespace

void SettingsDesk::DrawFrame(const QzSettingsLayout246& at) const {
  // Nothing in here answers a press, so passes other than painting can skip it.
  if (!gui::Repainting()) return;
  const Palette& colors = PcUiPalette();
  const Rect& header = at.Header;
  // Painted from back to front: the strip and the emblem lie on the opaque header, and the edge
  // goes over them all.
  Block246(FullCanvas(), backdrop);
  Block246(at.Frame, colors.Ink);
  Block246(header, Faded(colors.Panel, 255));
  DrawStrip(header, game.entry->background.Get());
  DrawEmblem({at.Close.x - 52, header.Center().y});
  Block246({header.x, header.Bottom() - 2, header.width, 2}, colors.Inner);
  if (Texture* logo = PcLogoV139())
    gui::Picture({header.x + 19, header.y + 9, 57, 57}, logo, gui::Fit::Inside);
  PcThemeFrame(at.Frame, colors.Edge);
  Text246({header.x + 90, header.y + 9, 380, 20}, "S K E L N A   /   H A L V A N O R", 13, Parchment246,
          true);
  Text246({header.x + 89, header.y + 25, header.width - 220, 45}, LL("Játékbeállítások", "Game settings"), 31,
          Bright246, true);
}

bool SettingsDesk::DrawRail(const QzSettingsLayout246& at) {
  const Palette& colors = PcUiPalette();
  // While a question is open the rail is still drawn but can't be pressed, so the player has to
  // answer or cancel first.
  const bool locked = settingsReview246 != Review246::None;
  Block246(at.Rail, colors.Panel);
  Text246({at.Rail.x + 19, at.Rail.y + 6, at.Rail.width - 30, 31}, LL("KATEGÓRIÁK", "CATEGORIES"), 14,
          Soft246, true);
  // i counts places and id names the category: the third place has i = 2 but id = 3, the controls.
  for (int i = 0; const int id : order) {
    const Rect cell = at.Nav(i++);
    const bool chosen = id == optionTab;
    const SettingsCategory& category = SettingsCategories()[size_t(id)];
    Cell246(cell, chosen);
    Glyph246({cell.x + 12, cell.Center().y - 15, 31, 31}, id, chosen ? colors.Accent : colors.Muted);
    Text246({cell.x + 51, cell.y, cell.width - 60, cell.height}, LL(category.hungarian, category.english), 20,
            chosen ? Parchment246 : Bright246, chosen);
    if (locked || !UiHitAreaV158(cell)) continue;
    // Returns to the page on which this category was left. Pressing the category that is already
    // open counts as a change too.
    Page246(id, settingsPages246[size_t(id)]);
    return true;
  }
  return Profile246(at);
}

bool SettingsDesk::Profile246(const QzSettingsLayout246& at) {
  const Palette& colors = PcUiPalette();
  const Rect card = at.Profile();
  // Quality is shifted by one to fit the five names: 1 becomes grade 2, which lights three of the
  // five bars below.
  const int grade = std::clamp(game.world->Quality() + 1, 0, 4);
  Block246(card, colors.Ink);
  PcThemeFrame(card, colors.Inner);
  Text246({card.x + 12, card.y + 4, card.width - 21, 24},
          LL("AKTÍV GRAFIKAI PROFIL", "ACTIVE GRAPHICS PROFILE"), 13, Soft246, true);
  // This is the limit the player chose; heat or battery saver may hold the real one lower.
  Text246({card.x + 12, card.y + 26, card.width - 21, 34},
          Phrase("{}  ·  {} FPS", GradeName246(grade), game.platform->power->PreferredFrames()), 19,
          Parchment246, true);
  for (int i = 0; i < 5; ++i)
    Block246(QzSettingsLayout246::Cell(i, 5, {card.x + 12, card.y + 72, card.width - 24, 3}, 4),
             i <= grade ? colors.Accent : colors.Inner);
  if (settingsReview246 != Review246::None || !UiHitAreaV158(card)) return false;
  // Page numbers start at 0, so this is the third page of the graphics.
  Page246(graphics, 2);
  return true;
}

bool SettingsDesk::DrawTabs(const QzSettingsLayout246& at) {
  const std::span<const SettingsPage> pages = SettingsCategories()[size_t(optionTab)].pages;
  const int count = int(pages.size()), now = PageNow();
  // A lone page gets a heading in place of a tab, as there is nothing to switch to.
  if (count == 1) {
    const SettingsPage& page = pages[size_t(now)];
    Text246(at.Tabs, LL(page.hungarian, page.english), 24, Parchment246, true);
    Block246({at.Tabs.x, at.Tabs.Bottom() - 1, at.Tabs.width, 1}, PcUiPalette().Edge);
    return false;
  }
  for (int i = 0; i < count; ++i) {
    const SettingsPage& page = pages[size_t(i)];
    // No check for an open question is needed here, because SettingsDesk246 draws the review and
    // returns before it gets to the tabs.
    if (!Choice246(at.Tab(i, count), LL(page.hungarian, page.english), i == now)) continue;
    Page246(optionTab, i);
    return true;
  }
  return false;
}

void SettingsDesk::DrawFooter(const QzSettingsLayout246& at) const {
  const SettingsCategory& category = SettingsCategories()[size_t(optionTab)];
  const SettingsPage& page = category.pages[size_t(PageNow())];
  const Rect& r = at.Footer;
  const Preferences& preferences = game.GetEngine().preferences;
  Block246({r.x, r.y, r.width, 1}, PcUiPalette().Edge);
  Text246({r.x, r.y, 0.65f * r.width, r.height},
          Phrase("{}   /   {}", LL(category.hungarian, category.english), LL(page.hungarian, page.english)),
          16, Soft246);
  // A waiting change comes first, so a refusal is only reported once nothing is pending. The
  // footer is drawn after the page, so a level moved in this pass already shows as being saved.
  Text246({r.Right() - 278, r.y, 278, r.height},
          prefsAt246              ? LL("Módosítás mentése…", "Saving changes…")
          : preferences.Refused() ? LL("Nem menthető. Betelt a tárhely?", "Can't save. Is the storage full?")
                                  : LL("Mentés ezen a készüléken", "Saved on this device"),
          16, Soft246, false, true);
}
