#pragma once
#include <string>
#include <vector>

#include "engine/core/routine.h"
#include "game/account/currency_data.h"

struct EquipTableData;

/// A way in which money makes whoever leads stronger, and that he can pay now. Several stand side by side: the game
/// names them, and chooses none. Who else could walk is no matter of gold, and has a sign of his own (`CompanySign`).
struct GrowthOffer {
    enum eKind {
        Level,
        Page,   ///< of the Almanac
        Tool,   ///< of today's shelves
        Other,  ///< Mastery or practice, on a page of its own
        Box,    ///< that may hold a new hero, in the shop
    };

    eKind kind = Level;
    int price = 0;
    int number = 0;  ///< the level or page that is reached; the shelf on which the tool lies
    CurrencyData::eCurrencyType currency = CurrencyData::Gold;
    bool isSure = false;  ///< somebody new comes out of the box
    int pageToo = 0;      ///< of the Almanac, read with the levels: the gold is enough for both
    int practice = 0;     ///< that the Scales give him first, so that he can have the levels

    bool operator==(const GrowthOffer&) const = default;
    bool IsForGold() const { return currency == CurrencyData::Gold; }
    std::string TellName() const;
    /// That is for sale.
    const EquipTableData* ToolRow() const;
    /// The address of who or what it is.
    std::string FindPicture() const;
    /// On the spot.
    void Take(Action then) const;
    /// None but of the Almanac.
    int PageRead() const { return kind == Page ? number : pageToo; }

    static std::vector<GrowthOffer> FindAll();
    static GrowthOffer FindLevel();
    /// As soon as nothing sure needs the Pearls for it.
    static GrowthOffer FindBox();
};
