/*
 * Gives access to the product's links, which come from the JSON database, and composes the text of
 * a support mail from the state of the app, the device and the player's save.
 */
#include "ui/links/product_links.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/tables/database_assets.h"
#include "engine/app/application.h"
#include "engine/app/device.h"
#include "foundation/text/localization.h"
#include "foundation/text/string_extensions.h"
#include "foundation/version/application_version.h"
#include "services/user.h"

#include <fmt/format.h>

namespace ui {

const ProductLinks& ProductLinks::Get()
{
    return economy::JsonDatabase<ProductLinks>();
}

std::string FeedbackMail(const std::string& address)
{
    const glm::ivec2 screen = engine::Application::Current().PictureSize();
    // The blank lines at the top leave room for the player's own words. The arguments fill the
    // nine placeholders by position, so both lists have to change together. The game session is
    // dereferenced untested and must exist by now.
    const std::string body = fmt::format(
        "\n\nVersion: {}\nDevice: {}\nScreen Width: {}\nScreen Height: {}\nScreen DPI: {}\nOS: {}\n"
        "Language: {}\nRockets Launched: {}\nGameId: {}\n",
        foundation::ApplicationVersion().ToString(), engine::DeviceModel(), screen.x, screen.y,
        engine::ScreenDpi(), engine::SystemDescription(), foundation::Localization::CurrentLanguage(),
        core::GameSession::Current()->Model().totalRocketsLaunched, core::Get<services::User>().Id());
    return foundation::GetEmailString(address, "[Cobaltline] Feedback", body);
}

} // namespace ui
