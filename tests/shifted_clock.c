// Loaded before a game (LD_PRELOAD), it adds the seconds that a file tells to the date, and leaves the steady clock
// alone: as when a machine has slept, or its clock is set.
#define _GNU_SOURCE
#include <dlfcn.h>
#include <stdio.h>
#include <stdlib.h>
#include <time.h>

int clock_gettime(clockid_t clock, struct timespec* time)
{
    int (*real)(clockid_t, struct timespec*);
    *(void**)&real = dlsym(RTLD_NEXT, "clock_gettime");
    const int result = real(clock, time);
    FILE* file = clock == CLOCK_REALTIME ? fopen(getenv("SHIFTED_CLOCK"), "r") : NULL;
    if (file) {
        long shift = 0;
        time->tv_sec += fscanf(file, "%ld", &shift) == 1 ? shift : 0;
        fclose(file);
    }
    return result;
}
