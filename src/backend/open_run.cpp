/*
 * Keeps a player's run in hidden records whose names start with the mode, so "node" uses
 * "nodeOpen", "nodeClosed" and so on, apart from other modes. The object holds only those names,
 * so each call can build a new one. Ending a run takes Repeats first, then the booking, then
 * Close.
 */
#include "backend/open_run.h"

#include "backend/call.h"
#include "data/random_key.h"

namespace {

/// Fixed length: the device strips the key from the texts that it stores, which goes wrong when one key starts another.
std::string NewKey() {
    return RandomKey(16);
}

}  // namespace

OpenRun::OpenRun(Call& call, const char* mode)
    : _call(call),
      _open(std::string(mode) + "Open"),
      _replaced(std::string(mode) + "Replaced"),
      _pulled(std::string(mode) + "Pulled"),
      _closed(std::string(mode) + "Closed"),
      _answer(std::string(mode) + "Answer") {}

std::string OpenRun::Open(const std::string& askedAs) const {
    const std::string key = NewKey();
    _call.player.hidden.Set(_open, key);
    // An old name must go when none is given, or a later Resume could still use it.
    if (askedAs.empty())
        _call.player.hidden.Remove(_replaced);
    else
        _call.player.hidden.Set(_replaced, askedAs);
    return key;
}

std::string OpenRun::Resume(const std::string& key) const {
    const Records& hidden = _call.player.hidden;
    // After A is resumed as B, either key works. Resuming with A again opens C and keeps A, while
    // B is no longer accepted.
    const bool known = !key.empty() && (key == hidden.Text(_open) || key == hidden.Text(_replaced));
    Require(known || _call.HighestChapter() == 0, "no such run to resume");
    return Open(key);
}

// The closed key and its answer stay, so a repeat of the last report can still be served.
void OpenRun::Drop() const {
    _call.player.hidden.Remove(_open);
    _call.player.hidden.Remove(_replaced);
}

bool OpenRun::UseLine(const std::string& key) const {
    const Records& hidden = _call.player.hidden;
    Require(!key.empty() && key == hidden.Text(_open), "the run is not open");
    if (key == hidden.Text(_pulled)) return false;
    _call.player.hidden.Set(_pulled, key);
    return true;
}

bool OpenRun::Repeats(const std::string& key) const {
    const Records& hidden = _call.player.hidden;
    Require(!key.empty(), "no run");
    // Checked before the open key, because Close has removed that one and a repeat would otherwise
    // be refused.
    if (key == hidden.Text(_closed)) {
        _call.answer = Json::ParseOrNull(hidden.Text(_answer));
        return true;
    }
    Require(key == hidden.Text(_open), "the run is not open");
    return false;
}

void OpenRun::Close(const std::string& key) const {
    Drop();
    _call.player.hidden.Set(_closed, key);
    _call.player.hidden.Set(_answer, _call.answer.Dump());
}
