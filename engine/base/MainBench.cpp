#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"

#include <benchmark/benchmark.h>

#include <iostream>

// The main function of the benchmarks, and their report.
//
// A computer's speed can vary by a factor of two, so a time on its own says little. A benchmark named "X" can therefore have a
// counterpart "X/bare", which does the same with plain data structures. The two run alternately, and their ratio is reported. A benchmark
// can set a limit with state.counters["atMost"]: for this ratio or, without a counterpart, for the time in milliseconds. Results above the
// limit are reported as too slow.

namespace
{
class Report : public benchmark::BenchmarkReporter
{
public:
    bool ReportContext(const Context&) override { return true; }

    void ReportRuns(const std::vector<Run>& runs) override
    {
        for (const Run& run : runs)
        {
            if (run.run_type != Run::RT_Iteration)
                continue;
            std::string name = run.run_name.function_name;
            const bool isBare = name.ends_with("/bare");
            if (isBare)
                name.resize(name.size() - 5);
            const auto row = std::ranges::find(_rows, name, &Row::name);
            Row& measured = row == _rows.end() ? _rows.emplace_back(name) : *row;
            measured.order = std::min(measured.order, run.family_index);
            double& best = isBare ? measured.bare : measured.time;
            best = std::min(best, run.real_accumulated_time * 1e3 / static_cast<double>(run.iterations));
            if (const auto atMost = run.counters.find("atMost"); atMost != run.counters.end())
                measured.atMost = atMost->second.value;
        }
    }

    void Finalize() override
    {
        std::ranges::sort(_rows, {}, &Row::order);
        std::cout << "                                                        ms     bare    ratio  at most\n";
        for (const Row& row : _rows)
        {
            const bool hasBare = row.bare < NotMeasured;
            const double result = hasBare ? row.time / row.bare : row.time;
            char line[200];
            std::snprintf(line, sizeof line, "%-48s %9.3f %8s %8s %8s%s", row.name.c_str(), row.time,
                          hasBare ? Number(row.bare, 3).c_str() : "", hasBare ? Number(result, 2).c_str() : "",
                          row.atMost > 0 ? Number(row.atMost, 2).c_str() : "", row.atMost > 0 && result > row.atMost ? "  too slow" : "");
            std::cout << line << std::endl;
        }
    }

private:
    static constexpr double NotMeasured = 1e9;    // higher than any time, so that the first measurement replaces it

    struct Row
    {
        std::string name;
        double time = NotMeasured;    // time of the fastest run, in milliseconds
        double bare = NotMeasured;    // time of the counterpart's fastest run, in milliseconds
        double atMost = 0;            // limit for the ratio or the time; 0 means no limit
        int64_t order = std::numeric_limits<int64_t>::max();
    };

    static std::string Number(double value, int digits)
    {
        char text[32];
        std::snprintf(text, sizeof text, "%.*f", digits, value);
        return text;
    }

    std::vector<Row> _rows;
};
}

int main(int count, char** arguments)
{
    MyDebug::SetEnabled(false);
    Content::Open(std::filesystem::canonical("/proc/self/exe").parent_path() / "content");
    std::vector<char*> all(arguments, arguments + count);
    std::array<std::string, 3> defaults{"--benchmark_repetitions=7", "--benchmark_min_time=0.05",
                                        "--benchmark_enable_random_interleaving=true"};
    for (std::string& option : defaults)
        all.insert(all.begin() + 1, option.data());
    count = static_cast<int>(all.size());
    benchmark::Initialize(&count, all.data());
    Report report;
    benchmark::RunSpecifiedBenchmarks(&report);
}
