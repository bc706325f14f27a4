#include "engine/audio/audio_source.h"
#include "engine/scene/world.h"
#include "expected_errors.h"

#include <doctest/doctest.h>

using namespace engine;

TEST_CASE("Without loudspeakers sounds last as long as they would be heard")
{
    const ExpectedErrors errors{"There is no clip \"coin\""};
    World world;
    Object& object = Object::Create("Radio");
    auto& source = object.Add<AudioSource>();
    source.Play("music_hangar", 1);
    source.PlayOneShot("coin", 1); // there is none of that name: logged, silent
    world.Step(60);
    SoundDevice::Get().Update();
    CHECK(source.IsPlaying());
    world.Step(600);
    CHECK_FALSE(source.IsPlaying());
    source.Play("fire", 1, true);
    world.Step(6000);
    CHECK(source.IsPlaying());
    object.SetActive(false);
    CHECK_FALSE(source.IsPlaying());
}
