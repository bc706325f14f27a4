#include "economy/game_context.h"

namespace economy {

GameContext& Context()
{
    static GameContext context;
    return context;
}

} // namespace economy
