/*
 * Plays random calls against a test back end and keeps a model in step with it. Start copies the
 * account's state into the model, and Step draws plays until one is possible. Calls made through
 * Send and SendPlain both end in Deliver, which may put a tampered copy first or lose the reply.
 * Pay, Receive and Join change only the model, so a comparison with State shows where the two
 * part.
 */
#include "backend/random_play_testing.h"

#include <algorithm>

#include "data/utc_time.h"

namespace {

/// What a client sends again unchanged when it hears nothing.
bool IsRepeated(const std::string& name) {
    for (const char* repeated : {"EndGame", "EndNodeWar", "UseReturnScroll", "CancelChallenge", "LockEquip", "HideWing",
                                 "Terms", "UpdateUserData"})
        if (name == repeated) return true;
    return false;
}

// Step picks by index, so adding or reordering plays changes what a given seed does.
std::vector<NamedPlay> AllPlays() {
    std::vector<NamedPlay> all = RunPlays();
    for (const auto& more : {ShopPlays(), CharacterPlays(), EquipmentPlays()})
        all.insert(all.end(), more.begin(), more.end());
    return all;
}

}  // namespace

void RandomPlay::Start(const std::string& account, unsigned seed) {
    // Seeded before anything is drawn, so that a reported seed starts from the same sequence
    // again.
    _random.seed(seed);
    Play(account);
    model.now = now;
    model.Take(State());
}

std::string RandomPlay::Step() {
    static const std::vector<NamedPlay> s_plays = AllPlays();
    for (;;) {
        const NamedPlay& next = s_plays[static_cast<std::size_t>(Roll(0, static_cast<int>(s_plays.size()) - 1))];
        // A play that is not possible costs only its draws; the loop ends only once some play has
        // been carried out.
        if (!next.play(*this)) continue;
        model.StartRecharge();
        return next.name;
    }
}

/// The same with something wrong in the place of one value.
Json RandomPlay::Tampered(const Json& value) {
    // An empty value has no member to descend into, and the roll below would get the range 0 to
    // -1. Otherwise one time in five the whole value is replaced at this level, and else just one
    // member further down.
    if (value.empty() || Chance(20)) {
        const Json wrong[] = {{},
                              true,
                              -7,
                              std::int64_t{3000000000},
                              1.5,
                              std::string(100000, 'x'),
                              Json::Object(),
                              Json::Array({Json::Array()})};
        return wrong[Roll(0, static_cast<int>(std::size(wrong)) - 1)];
    }
    const std::size_t chosen = static_cast<std::size_t>(Roll(0, static_cast<int>(value.size()) - 1));
    if (value.IsObject()) {
        const auto& [name, member] = value.members()[chosen];
        Json changed = value;
        changed[name] = Tampered(member);
        return changed;
    }
    Json changed = Json::Array();
    for (std::size_t i = 0; i < value.size(); ++i) changed.Add(i == chosen ? Tampered(value[i]) : value[i]);
    return changed;
}

/// A tampered call must be refused without any change, or do exactly what the honest one does: then it takes its place.
bool RandomPlay::TryTampered(const std::string& path, const Json& request, BackendAnswer& answer) {
    const bool named = path == "ExecuteCloudScript";
    Json tampered = request;
    // Only the parameter is touched for a named function, so the call still reaches that function
    // instead of failing on its name.
    if (named)
        tampered["FunctionParameter"] = Tampered(request["FunctionParameter"]);
    else
        tampered = Tampered(request);
    // The wrong value can happen to equal the right one. Then this is the honest call, which
    // Deliver has to send itself.
    if (tampered == request) return false;
    const Json before = State();
    answer = backend.Execute(path, tampered);
    const Json& result = answer.result["FunctionResult"];
    // A refusal can also come inside a successful answer, as the result "1" or as retErr "1".
    // Anything else counts as accepted: true makes Deliver skip the honest call, and the caller's
    // model then has to match what the tampered one did.
    if (answer.Succeeded() && result != Json("1") && result["retErr"] != Json("1")) return true;
    EXPECT_TRUE(State() == before) << tampered.Dump().substr(0, 500) << " changed something";
    return false;
}

Json RandomPlay::Deliver(const std::string& name, const std::string& path, const Json& request, bool repeats) {
    BackendAnswer answer;
    if (Chance(25) && TryTampered(path, request, answer)) return answer.result;
    const bool lost = Chance(12);
    // The call is carried out and only its reply is lost. Where a client repeats it, the same
    // request runs again although the caller updates the model once, so a repeat that took effect
    // twice would show up as a difference.
    if (lost) backend.Disturb(name, {Backend::Disturbance::eKind::LostReply});
    answer = backend.Execute(path, request);
    if (lost) {
        EXPECT_EQ(answer.errorCode, kServiceUnavailable);
        // Null tells the caller that no answer came, though the store has changed.
        if (!repeats) return {};
        answer = backend.Execute(path, request);
    }
    EXPECT_TRUE(answer.Succeeded()) << name << ": " << answer.errorReport;
    return answer.result;
}

Json RandomPlay::Send(const std::string& function, const Json& asked) {
    Json arguments = asked;
    if (Chance(30)) arguments["Day"] = UtcDateOf(now).day;
    const Json request = Json::Object({{"FunctionName", function}, {"FunctionParameter", arguments}});
    const Json answer = Deliver(function, "ExecuteCloudScript", request, IsRepeated(function))["FunctionResult"];
    EXPECT_NE(answer, Json("1")) << backend.executed().back().outcome;
    EXPECT_NE(answer["retErr"], Json("1")) << backend.executed().back().outcome;
    return answer;
}

Json RandomPlay::SendPlain(const std::string& path, const Json& request) {
    return Deliver(path, path, request, IsRepeated(path));
}

bool RandomPlay::Pay(const char* code, int price) {
    if (model.Number(code) < price) return false;
    model.Add(code, -price);
    return true;
}

// The kinds are taken by value because Pick needs a list that it may hand out changeable elements
// of.
Json RandomPlay::RollItems(int count, std::vector<std::string> kinds) {
    Json list = Json::Array();
    for (int i = 0; i < count; ++i) list.Add(RolledItem(Pick(kinds), Roll(0, 3)));
    return list;
}

void RandomPlay::Receive(const Json& list, const Json& answer) {
    // The text in itmRet is JSON itself and is parsed once more. Granted items are matched to the
    // request by position, so the ids must come back in the order of the list.
    const Json granted = Json::ParseOrNull(answer["itmRet"].ToText())["ItemGrantResults"];
    for (std::size_t i = 0; i < list.size(); ++i)
        model.items.push_back({granted[i]["ItemInstanceId"].ToText(), list[i]["ItemId"].ToText(), list[i]["Data"]});
}

void RandomPlay::Join(const std::string& actorId, const std::string& id) {
    // With a best level of 30 he counts as practised to 32, which gives 8 * 31 = 248 for pp and
    // (32 - 11) / 2 = 10 for lb. With a best level of 5 the floor of 20 applies: 152 and 4.
    const int level = model.HighestLevel(), practised = std::max(level + 2, 20);
    model.heroes.push_back({id, actorId});
    model.Set(actorId + " pow", level);
    model.Set(actorId + " pp", 8 * (practised - 1));
    model.Set(actorId + " lb", std::max(0, (practised - 11) / 2));
}
