/*
 * Passes the component types of the interface to the registration macro, one line for each.
 * Collider and Swipe come from the input namespace, and the using lines let them stand here by
 * their bare names. A type added to the list needs its header above, and a using line if it lives
 * elsewhere.
 */
#include "engine/ui/anchors.h"
#include "engine/ui/bar.h"
#include "engine/ui/box.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/collider.h"
#include "engine/ui/layout.h"
#include "engine/ui/motion.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/swipe.h"
#include "engine/ui/text.h"
#include "engine/ui/text_field.h"
#include "engine/ui/toggle.h"
#include "engine/ui/touch_area.h"

using engine::input::Collider;
using engine::input::Swipe;

namespace engine::ui {

REGISTER_COMPONENT(Bar);
REGISTER_COMPONENT(Box);
REGISTER_COMPONENT(Button);
REGISTER_COMPONENT(Canvas);
REGISTER_COMPONENT(Collider);
REGISTER_COMPONENT(Layout);
REGISTER_COMPONENT(Motion);
REGISTER_COMPONENT(Picture);
REGISTER_COMPONENT(ScrollView);
REGISTER_COMPONENT(Slider);
REGISTER_COMPONENT(Swipe);
REGISTER_COMPONENT(Text);
REGISTER_COMPONENT(TextField);
REGISTER_COMPONENT(Toggle);
REGISTER_COMPONENT(TouchArea);
REGISTER_COMPONENT(WorldSpaceAnchor);

} // namespace engine::ui
