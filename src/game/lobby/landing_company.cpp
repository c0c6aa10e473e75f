#include "game/lobby/landing_company.h"

#include <algorithm>

#include "data/utc_time.h"
#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/ui/draw/sprite.h"
#include "game/account/player_data.h"
#include "game/account/server_time.h"
#include "game/basics/table_data_manager.h"

std::vector<std::string> LandingCompany::WhoIsFree() {
    const PlayerData& player = PlayerData::instance();
    std::vector<std::string> heroes;
    for (const CharacterDataPtr& hero : player.listCharacterData) heroes.push_back(hero->actorId);
    if (heroes.empty()) return heroes;
    const std::int64_t day = ServerTime::UtcNow() / kDay;
    std::ranges::rotate(heroes, heroes.begin() + day % std::int64_t(heroes.size()));
    std::erase(heroes, player.mainCharacterId);
    return heroes;
}

void LandingCompany::OnUpdate() {
    const std::string& leader = PlayerData::instance().mainCharacterId;
    if (_leader == leader) return;
    _leader = leader;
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
    const std::string leader = company._leader;
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    if (!row) co_return;
    const Load<Sprite> portrait(row->portraitAddress);  // who sits for it: only the looks, nothing that fights
    co_await portrait;
    if (portrait.Failed() || !portrait.result()->model || company._leader != leader) co_return;
    SceneObject* seat = place->Find("Seat");
    const Ref<SceneObject> hero = Instantiate(portrait.result()->model, seat ? seat : place.Get());
    company._seated.push_back(hero);
    hero->Need<Animator>().Play(Animator::Hash(place->name));
    if (SceneObject* held = place->Find("Held"))
        Instantiate(Ref<SceneObject>(*held), hero->FindInTree("handR"))->SetActive(true);
}
