#include "engine/scene/object.h"
#include "engine/ui/button.h"
#include "engine/ui/registry.h"
#include "ui/framework/closeable.h"

namespace ui {

/// Closes the window that it stands in: <Button …><CloseButton/></Button>.
class CloseButton : public engine::Component {
public:
    void OnCreate() override
    {
        Owner().Get<engine::ui::Button>()->OnClick.Always(
            [this] { Owner().FindAbove<Closeable>()->Close(); });
    }
};

REGISTER_COMPONENT(CloseButton);

} // namespace ui
