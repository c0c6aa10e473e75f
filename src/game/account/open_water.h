#pragma once
#include <string>

class CharacterData;

/// How far somebody has come on Open Water, which the account does not keep: this device does.
namespace OpenWater {

bool IsReached();  ///< all roads are lit
int LastLamp();
int Furthest();  ///< lamps lit in one walk
int Wins();

/// Once the last lamp has burnt, the sea is as strong as whoever comes, behind the waters that he knows.
bool MatchesWalker();

/// From this lamp on a hero has a light of his own on the sea. It is near enough for those who don't lead. Once the
/// last one has burnt it is that one: it lies behind the waters in passing, so he earns it himself.
int LampOfLights();
bool HasLight(const CharacterData& hero);
bool BringsLight(int lampsLit, const std::string& actorId);  ///< to who has none
int CountLights();
const CharacterData* WhoseTurn();  ///< the strongest without a light; null when nobody is left

std::string TellRecord();  ///< empty before the first lamp
float ShareLit();          ///< of the lamps, then of the heroes' lights: what the record counts

constexpr int kWater = 6;  ///< so many lamps; a boss waits at the last

/// What to want there for whoever would walk now: the next prize or, once the last lamp burns, a light of his own, then
/// one for somebody else.
std::string TellGoal();
int GoalLamp();            ///< where that waits
bool HasGoalForWalker();   ///< false once the last lamp burns and he has his light: no lamp asks for his strength
std::string TellLights();  ///< whose light is next

std::string NameAt(int lamp);  ///< of the water around it
int LevelToWin(int lamp);      ///< with which half of all walks get past its boss; 0 where it is as strong as he is
/// Times as much as others of his water, so that all of them last alike.
float HpOfBoss(const std::string& monsterId);
std::string TellPrize(int lamp);   ///< what its boss leaves; empty where none waits
std::string TellSpoils(int lamp);  ///< the best of it, in a few words
int NextPrize(int lamp);           ///< the first of these lamps beyond it, or the last one

int Step();  ///< so many lamps he usually lights
/// Waters that hold nobody up who usually gets past them, up to this lamp. One room there lights the lamps of a whole
/// water, and no boss waits: what is new begins soon. Whoever has just fallen beyond the first boss of the next water
/// is brought past that one too: nearer to where he fell.
int LampsInPassing();
/// What is said after the first of those rooms. That one hit fells foes up to that lamp is news once.
std::string TellInPassing(int nextLamp);
/// Whoever comes with more than two levels more than last time fells all at a touch up to the first boss, also who is
/// new where the sea is as strong as he is. For all others that ends with the lamps in passing.
int LampsOutgrown(const std::string& actorId, float attack);
/// Where one fights for that lamp.
int RoomOf(int lamp);
/// The lamp at whose room one fights next.
int RoomAfter(int lamp);
void Remember(int lampsLit, const std::string& actorId);  ///< each walk once, however the program ends

/// Foes there are a match for a hero as they know him. What he has gained since his last walks is new to them, so he
/// feels it: they know that share of his attack.
float ShareKnown(const std::string& actorId, float attack);
/// The same for small foes. Up to his best walk all that he has bought since his last one is felt, and more than it is:
/// most up to the first boss.
float ShareKnownInRoom(const std::string& actorId, float attack, int lamp);
void RememberAttack(const std::string& actorId, float attack);  ///< after each walk

/// The boss where a hero's last walk ended is no stronger when he comes back: there he feels all that he has bought.
/// Whoever is brought nearer to him has found fewer skills, so there is less to fell.
float HpAsLastTime(const std::string& actorId, int lamp, float hp);
void RememberBoss(const std::string& actorId, int lamp, float hp);  ///< after each walk that ends with one

/// Whoever has beaten the player waits at that lamp for his next walk, so that one learns him. Empty: anybody may.
std::string WhoWaitsAt(int lamp);
void MeetBoss(const std::string& bossName, int lamp);

/// Up to this lamp he is not too weak: the last one of his best walk, if he has grown since, or the one before. Each
/// walk since then brings one more, up to three. Where the sea is as strong as he is, none but those outgrown.
int Reach(const std::string& actorId, float attack, float hp);
void RememberStrength(float attack, float hp);  ///< after each walk, once `Remember` has been told how far it led

}  // namespace OpenWater
