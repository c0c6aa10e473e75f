/*
 * Seats the owned heroes who do not lead on the places that are this object's children, and puts a
 * sign by the one whom CompanySign names. OnUpdate compares leader and bearer with those of the
 * last seating, and only a change clears the places and fills them anew from WhoIsFree. Each
 * filled place gets its own Seat routine, which waits for its models and gives up if _seatings
 * shows that a newer seating has begun meanwhile. _seated holds what the next seating must
 * destroy.
 */
#include "game/lobby/landing_company.h"

#include <algorithm>

#include "data/utc_time.h"
#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/ui/draw/sprite.h"
#include "game/account/player_data.h"
#include "game/account/server_time.h"
#include "game/basics/table_data_manager.h"
#include "game/lobby/company_sign.h"

namespace {

constexpr Vec3 kOfSign{0.5f, 0.3f, -1.1f};  // at his feet: nothing hides his face, nor that of his neighbour

}  // namespace

std::vector<std::string> LandingCompany::WhoIsFree() const {
    const PlayerData& player = PlayerData::instance();
    std::vector<std::string> heroes;
    for (const CharacterDataPtr& hero : player.listCharacterData) heroes.push_back(hero->actorId);
    if (heroes.empty()) return heroes;
    const std::int64_t day = ServerTime::UtcNow() / kDay;
    // The day number turns the list before the leader is taken out, so a change of leader does not
    // reshuffle the others. With 5 heroes on day 20003 the remainder is 3, and the fourth comes
    // first.
    std::ranges::rotate(heroes, heroes.begin() + day % std::int64_t(heroes.size()));
    std::erase(heroes, player.mainCharacterId);
    // He moves to the front and the rest keep their order, so he has a place even if there are
    // more heroes than places.
    if (const auto bearer = std::ranges::find(heroes, _bearer); bearer != heroes.end())
        std::rotate(heroes.begin(), bearer, bearer + 1);
    return heroes;
}

void LandingCompany::OnUpdate() {
    const std::string& leader = PlayerData::instance().mainCharacterId;
    CompanySign::Watch(leader);
    const std::string bearer = CompanySign::FindBearer();  // somebody may come out of a box
    if (_leader == leader && _bearer == bearer) return;
    _leader = leader, _bearer = bearer;
    ++_seatings;
    for (const Ref<SceneObject>& hero : _seated) Destroy(hero);
    _seated.clear();
    const std::vector<std::string> heroes = WhoIsFree();
    const std::vector<SceneObject*>& places = object().children();
    for (std::size_t i = 0; i < places.size(); ++i) {
        places[i]->SetActive(i < heroes.size());
        if (i < heroes.size()) Run(Seat(*this, places[i], heroes[i]));
    }
}

Routine LandingCompany::Seat(LandingCompany& company, Ref<SceneObject> place, std::string actorId) {
    const int seating = company._seatings;
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    if (!row) co_return;
    const Load<Sprite> portrait(row->portraitAddress);  // who sits for it: only the looks, nothing that fights
    co_await portrait;
    // The seating is compared after each wait: a hero from an old one would otherwise join the new
    // one on the same place.
    if (portrait.Failed() || !portrait.result()->model || company._seatings != seating) co_return;
    SceneObject* seat = place->Find("Seat");
    const Ref<SceneObject> hero = Instantiate(portrait.result()->model, seat ? seat : place.Get());
    company._seated.push_back(hero);
    hero->Need<Animator>().Play(Animator::Hash(place->name));
    if (SceneObject* held = place->Find("Held"))
        Instantiate(Ref<SceneObject>(*held), hero->FindInTree("handR"))->SetActive(true);
    if (actorId != company._bearer) co_return;
    const Load sign("CompanySign");
    co_await sign;
    if (sign.Failed() || company._seatings != seating) co_return;
    const Ref<SceneObject> plate = Instantiate(sign.result(), company.object().parent());
    plate->transform.SetPosition(place->transform.position() + kOfSign);
    plate->Need<CompanySign>().Show(actorId);
    company._seated.push_back(plate);
}
