#pragma once

#include <sys/resource.h>
#include <csignal>

// Simulates a full disk in tests. While an object of this class exists, the program can't write to any file.
class FullDisk
{
public:
    FullDisk()
    {
        std::signal(SIGXFSZ, SIG_IGN);    // otherwise, writing beyond the limit terminates the program
        getrlimit(RLIMIT_FSIZE, &_before);
        const rlimit none{.rlim_cur = 0, .rlim_max = _before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }

    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &_before); }

    FullDisk(const FullDisk&) = delete;

private:
    rlimit _before{};
};
