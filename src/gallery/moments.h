#pragma once
#include <functional>
#include <span>
#include <string>
#include <string_view>

class Album;
class QzMorvGame;
struct QzSystems;

// A moment of a player who stands in the world, and its picture. Each goes on from the one before.
struct Moment {
  const char* name;
  void (*set)(QzMorvGame& game);
  double wait = 0;  // s, such as for the server's answer
};

void SaveMoments(QzMorvGame& game, std::span<const Moment> moments, Album& album, const std::string& handset);

// What players do in them. Each begins in English.
void Press(const QzMorvGame& game, std::string_view text);
void Wait(const QzMorvGame& game, double seconds);
void DismissNews(const QzMorvGame& game);             // that cover the world of whoever has just come
void Visit(QzMorvGame& game, std::string_view name);  // walks to them, and begins to talk
void TalkTo(QzMorvGame& game, std::string_view who, std::string_view about);  // in English

// For a moment the server has told something else, until its next document.
void Pretend(QzMorvGame& game, const std::function<void(QzSystems&)>& change);

std::span<const Moment> ArrangingMoments();
std::span<const Moment> ChatMoments();
std::span<const Moment> CubeMoments();
std::span<const Moment> ItemMoments();
std::span<const Moment> ShopMoments();
std::span<const Moment> PlayerShopMoments();
std::span<const Moment> JournalMoments();
std::span<const Moment> SettingsMoments();
std::span<const Moment> StoryMoments();
std::span<const Moment> TradeMoments();
std::span<const Moment> TrialMoments();
std::span<const Moment> CharacterMoments();
std::span<const Moment> HelpMoments();
std::span<const Moment> HudMoments();
std::span<const Moment> MallMoments();
std::span<const Moment> PlanMoments();
std::span<const Moment> ResearchMoments();
std::span<const Moment> SwitchbotMoments();
std::span<const Moment> TravelMoments();
std::span<const Moment> VoiceMoments();
std::span<const Moment> FriendMoments();
std::span<const Moment> WinterMoments();
std::span<const Moment> GuideMoments();
std::span<const Moment> PetMoments();
std::span<const Moment> TreasuryMoments();
std::span<const Moment> VipMoments();
