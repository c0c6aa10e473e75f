#pragma once
#include <string>

class Call;

/// The run that a player has open, of a chapter or of NodeWar, known by the key that was handed out for it.
///
/// A report whose answer got lost comes again unchanged. The last closed run therefore keeps its answer, and the repeat
/// gets it without being booked twice.
class OpenRun final {
public:
    OpenRun(Call& call, const char* mode);

    /// Opens a run in place of any other and answers its key. The device may be killed before it saves that: the run
    /// can also be resumed by the name under which it was asked for.
    std::string Open(const std::string& askedAs = "") const;
    /// The same run goes on under a new key. The old one stays good.
    std::string Resume(const std::string& key) const;
    void Drop() const;
    /// False when a line has pulled the player back in that run before. Refuses a key that is not the open run's.
    bool UseLine(const std::string& key) const;

    /// True for the repeat of a report. Refuses a key that is neither the open run's nor the last closed one's.
    bool Repeats(const std::string& key) const;
    /// Closes the run with the call's answer.
    void Close(const std::string& key) const;

private:
    Call& _call;
    std::string _open;
    std::string _replaced;
    std::string _pulled;
    std::string _closed;
    std::string _answer;
};
