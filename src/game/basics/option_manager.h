#pragma once
#include <string>

#include "engine/core/instances.h"

/// What the player has set. Kept on the device; volumes and frame rate work at once.
class OptionManager final : public ProcessInstance<OptionManager> {
public:
    std::string language = "KOR";  ///< region code; in use from the next scene on
    int useDoubleTab = 1;          ///< a double tap fires the ultimate
    int lockIcon = 0;              ///< the skill slot stays where it is
    int energyAlarm = 0;           ///< the device tells when energy is full

    /// 0 to 1.
    float bgmVolume() const { return _bgmVolume; }
    void SetBgmVolume(float volume);
    /// Of interface and effects.
    float systemVolume() const { return _systemVolume; }
    void SetSystemVolume(float volume);
    /// 0 to 6: 30 to 60 frames a second.
    int frame() const { return _frame; }
    void SetFrame(int frame);
    static int GetTargetFrameRate(int frame);

    void SavePlayerPrefs();
    void SaveLanguagePlayerPref();

    void OnCreated() override;

private:
    void LoadSystemLanguage();
    void LoadPlayerPrefs();

    float _bgmVolume = 0.75f;
    float _systemVolume = 0.75f;
    int _frame = 5;
};
