/*
 * Muffles a source with a low-pass filter, made on first use.
 */
#include "engine/audio/muffling.h"

#define AL_ALEXT_PROTOTYPES
#include <al.h>
#include <alc.h>
#include <alext.h>

namespace engine {

void Muffling::Set(unsigned source, float share)
{
    if (!filter) {
        alGenFilters(1, &filter);
        alFilteri(filter, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
    }
    alFilterf(filter, AL_LOWPASS_GAIN, 1 - 0.3f * share);
    // High tones lose far more: at 0.5 the gains are 0.85 and 0.515.
    alFilterf(filter, AL_LOWPASS_GAINHF, 1 - 0.97f * share);
    // A source copies the filter's settings when attached, so each change needs this again.
    alSourcei(source, AL_DIRECT_FILTER, static_cast<ALint>(filter));
}

void Muffling::Free(unsigned source)
{
    if (filter) {
        alSourcei(source, AL_DIRECT_FILTER, AL_FILTER_NULL);
        alDeleteFilters(1, &filter);
        filter = 0;
    }
}

} // namespace engine
