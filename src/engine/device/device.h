#pragma once
#include <filesystem>
#include <string>

/// What the game asks of the device that it runs on.
class Device {
public:
    /// 128 random bits, made at the first start. A guest signs in with it, so it is a secret: it belongs neither into
    /// the log nor onto the screen. Empty when it cannot be read or kept: a new one would lose his account.
    static std::string Id();
    /// Its own file, written once, so that nothing that happens to the settings touches it. Without one it is kept in
    /// the settings alone.
    static void KeepIdIn(const std::filesystem::path& file);

    /// As the device is set up: "ko", "pt"; Chinese as "zh-CN" or "zh-TW". Empty when it does not say.
    static std::string LanguageCode();
    /// The place of that language in the engine's list, from 1 on; 0 for one that is not in it. Tables use these
    /// numbers: 1 ko, 2 en, 3 ja, 4 zh-CN, 5 zh-TW, 6 fr, 7 de, 8 id, 9 it, 10 ru, 11 es, 12 th, 13 vi, 14 pt, 15 ar,
    /// 16 be, 17 bg, 18 cs, 19 nl, 20 fi, 21 el, 22 he, 23 hu, 24 ms, 25 pl, 26 ro, 27 sk, 28 sv, 29 tr, 30 uk.
    static int LanguageNumber();

    /// Dots per inch; 0 when the display does not say. The setting "screen_dpi" corrects a display that is wrong.
    static float ScreenDpi();
    /// Off while something long runs that the player only watches.
    static void SetScreenMaySleep(bool may);
};
