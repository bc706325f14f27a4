#include "ui/widgets/hyperlink_listener.h"

#include "engine/app/open_url.h"
#include "engine/scene/object.h"
#include "engine/ui/registry.h"
#include "engine/ui/text.h"

namespace ui {

REGISTER_COMPONENT(HyperlinkListener);

void HyperlinkListener::OnTap(engine::input::Touch& touch)
{
    const std::string link = Owner().Get<engine::ui::Text>()->LinkAt(touch.at);
    if (!link.empty()) {
        engine::OpenUrl(link);
    }
}

} // namespace ui
