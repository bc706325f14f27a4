// The C library reads every number in 128 bits, which WebAssembly has to put together from small parts; and
// the game reads thousands as it starts. Those of the usual length come out the same with a single division.
#include <float.h>
#include <stdbool.h>
#include <stdint.h>
#include <string.h>

double __real_strtod(const char* text, char** end);
float __real_strtof(const char* text, char** end);

static bool ReadShort(const char* text, char** end, double* value)
{
    static const double tens[] = {1,   1e1, 1e2,  1e3,  1e4,  1e5,  1e6,  1e7,
                                  1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15};
    const char* at = text;
    const bool isNegative = *at == '-';
    at += isNegative;
    uint64_t digits = 0;
    int count = 0, behindPoint = 0;
    bool hasPoint = false;
    for (;; ++at) {
        if (*at >= '0' && *at <= '9') {
            digits = digits * 10 + (uint64_t)(*at - '0');
            behindPoint += hasPoint;
            if (++count > 15) {
                return false;
            }
        } else if (*at == '.' && !hasPoint) {
            hasPoint = true;
        } else {
            break;
        }
    }
    // Letters may go on with an exponent, or in another notation.
    if (count == 0 || (*at | 32) == 'e' || (*at | 32) == 'x') {
        return false;
    }
    *value = (double)digits / tens[behindPoint];
    *value = isNegative ? -*value : *value;
    if (end) {
        *end = (char*)at;
    }
    return true;
}

double __wrap_strtod(const char* text, char** end)
{
    double value;
    return ReadShort(text, end, &value) ? value : __real_strtod(text, end);
}

float __wrap_strtof(const char* text, char** end)
{
    double value;
    if (!ReadShort(text, end, &value)) {
        return __real_strtof(text, end);
    }
    // In the middle between two short numbers, the long one's own rounding could decide.
    uint64_t bits;
    memcpy(&bits, &value, sizeof bits);
    const uint64_t dropped = bits & 0x1FFFFFFF;
    const bool isClear = dropped < 0x0FFFFFFF || dropped > 0x10000001;
    const bool isUsual = value == 0 || value >= FLT_MIN || value <= -FLT_MIN;
    return isClear && isUsual ? (float)value : __real_strtof(text, end);
}
