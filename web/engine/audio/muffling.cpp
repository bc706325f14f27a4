#include "engine/audio/muffling.h"

#include <emscripten/emscripten.h>

namespace engine {

void Muffling::Set(unsigned source, float share)
{
    filter = 1;
    EM_ASM(
        {
            const source = AL.currentCtx.sources[$0];
            if (!source.muffling) {
                const context = source.context;
                source.muffling = context.audioCtx.createBiquadFilter();
                source.muffling.type = "lowpass";
                source.muffling.connect(context.gain);
                const last = source.panner || source.gain;
                last.disconnect();
                last.connect(source.muffling);
            }
            // From all that can be heard down to what a wall lets through, evenly to the ear.
            source.muffling.frequency.value = 20000 * Math.pow(0.03, $1);
        },
        source, share);
}

void Muffling::Free(unsigned source)
{
    if (filter) {
        EM_ASM({ AL.currentCtx.sources[$0].muffling.disconnect(); }, source);
        filter = 0;
    }
}

} // namespace engine
