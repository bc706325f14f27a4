#include "production/view/actor_places.h"

#include <map>

namespace production {

const std::vector<ActorPlace>& PlacesFor(Pastime pastime)
{
    static const std::map<Pastime, std::vector<ActorPlace>> places{
        {Pastime::Rest,
         {
             {{-3.4f, 0, -1.1f}, true},
             {{2.1f, 0, -1.2f}, false},
             {{6.6f, 0, -1.1f}, false},
         }},
        {Pastime::Drive, {{{0, 4.1f, -3}, true}}},
        {Pastime::Float,
         {
             {{-2.9f, 0.7f, -0.5f}},
             {{1.6f, 1.1f, -0.5f}},
             {{-0.6f, 1.5f, 0.1f}},
             {{-1.8f, 1.7f, 0.5f}},
             {{0.6f, 0.5f, -0.4f}},
             {{2.2f, 1.8f, 0.4f}},
             {{-3.2f, 1.6f, 0.5f}},
             {{-1.3f, 0.4f, -0.6f}},
         }},
        {Pastime::Dance,
         {
             {{-0.4f, 0, -0.9f}},
             {{-1.9f, 0, -0.5f}},
             {{1.1f, 0, -0.5f}},
             {{-3.1f, 0, -0.9f}},
             {{2.3f, 0, -0.9f}},
             {{-1.1f, 0, 0.4f}},
             {{0.4f, 0, 0.4f}},
             {{-2.6f, 0, 0.4f}},
         }},
    };
    return places.at(pastime);
}

} // namespace production
