#pragma once

#include <sys/resource.h>
#include <csignal>

// For tests: no file grows while this stands.
class FullDisk
{
public:
    FullDisk()
    {
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &_before);
        const rlimit none{.rlim_cur = 0, .rlim_max = _before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }

    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &_before); }

    FullDisk(const FullDisk&) = delete;

private:
    rlimit _before{};
};
