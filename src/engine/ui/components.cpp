#include "engine/ui/box.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "engine/ui/text.h"

namespace engine::ui {

REGISTER_COMPONENT(Box);
REGISTER_COMPONENT(Button);
REGISTER_COMPONENT(Canvas);
REGISTER_COMPONENT(Layout);
REGISTER_COMPONENT(Picture);
REGISTER_COMPONENT(Text);

} // namespace engine::ui
