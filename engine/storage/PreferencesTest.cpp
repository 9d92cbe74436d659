#include "engine/storage/Preferences.h"

#include "engine/app/App.h"
#include "engine/objects/WorldTest.h"
#include "engine/storage/FullDisk.h"

#include <openssl/evp.h>
#include <sqlite3.h>
#include <sys/wait.h>
#include <unistd.h>
#include <csignal>
#include <fstream>

namespace
{
class PreferencesTest : public WorldTest
{
protected:
    PreferencesTest() : profile(std::filesystem::temp_directory_path() / ("velume-preferences-" + std::to_string(getpid()))) { Start(); }

    ~PreferencesTest() override
    {
        Quit();
        std::filesystem::remove_all(profile);
    }

    void Start() const { App::Start(profile, "nowhere"); }    // no scene has this name, so none is loaded

    static void Quit()
    {
        App::Quit();
        App::Frame(0);
    }

    std::string ReadFiles() const
    {
        std::string all;
        for (const auto& file : std::filesystem::directory_iterator(profile))
        {
            std::ifstream in(file.path(), std::ios::binary);
            all.append(std::istreambuf_iterator<char>(in), {});
        }
        return all;
    }

    std::filesystem::path profile;
};
}

TEST_F(PreferencesTest, KeepsValuesWithTheirTypesAndEncryptsTheSealedOnes)
{
    Preferences::Sealed().Set("secret", std::string("moon beans"));
    Preferences::Sealed().Set("count", 42);
    Preferences::Sealed().Set("time", int64_t(1) << 60);
    Preferences::Plain().Set("open", std::string("road sign"));
    Preferences::Lasting().Set("memory", std::string("moon beans"));
    Preferences::Sealed().Set("gone", true);
    Preferences::Sealed().Delete("gone");
    Quit();
    EXPECT_EQ(ReadFiles().find("moon beans"), std::string::npos);
    EXPECT_NE(ReadFiles().find("road sign"), std::string::npos);

    Start();
    EXPECT_EQ(Preferences::Sealed().Get<std::string>("secret"), "moon beans");
    EXPECT_EQ(Preferences::Sealed().Get("count", 0), 42);
    EXPECT_EQ(Preferences::Sealed().Get<int64_t>("time"), int64_t(1) << 60);
    EXPECT_EQ(Preferences::Sealed().Get("time", 5), 5);    // the stored value has another type
    EXPECT_EQ(Preferences::Sealed().All("co"), (std::map<std::string, Preferences::Value>{{"count", 42}}));
    EXPECT_FALSE(Preferences::Sealed().Has("gone"));

    Preferences::KeepCopy();
    Preferences::DeleteAll();
    EXPECT_FALSE(Preferences::Plain().Has("open"));
    Quit();
    EXPECT_EQ(ReadFiles().find("road sign"), std::string::npos);    // DeleteAll has deleted the copy, too
    Start();
    EXPECT_FALSE(Preferences::Sealed().Has("secret"));
    EXPECT_EQ(Preferences::Lasting().Get<std::string>("memory"), "moon beans");
}

TEST_F(PreferencesTest, ACopyReplacesADamagedFile)
{
    const std::filesystem::path file = profile / "preferences.db";
    const auto damageSalt = [&]
    {
        sqlite3* database = nullptr;
        sqlite3_open(file.c_str(), &database);
        sqlite3_exec(database, "UPDATE entries SET value = zeroblob(16) WHERE name = 'salt'", nullptr, nullptr, nullptr);
        sqlite3_close(database);
    };
    const std::vector<std::function<void()>> damages{[&] { std::ofstream(file, std::ios::binary) << std::string(20000, 'x'); },
                                                     [&] { std::filesystem::resize_file(file, 0); }, [&] { std::filesystem::remove(file); },
                                                     damageSalt};
    for (const std::function<void()>& damage : damages)
    {
        complaints.clear();
        Preferences::Sealed().Set("hearts", 7);
        Preferences::KeepCopy();
        Preferences::Sealed().Set("hearts", 8);
        Quit();
        damage();

        Start();
        EXPECT_EQ(Preferences::Sealed().Get("hearts", 0), 7);
        EXPECT_TRUE(Preferences::WasRestored());
        EXPECT_EQ(complaints.size(), 1u);
    }
}

TEST_F(PreferencesTest, AFailedFlushKeepsTheChangesForTheNextOne)
{
    Preferences::Sealed().Set("hearts", 7);
    {
        const FullDisk full;
        EXPECT_FALSE(Preferences::Flush());
        EXPECT_FALSE(Preferences::Flush());
        EXPECT_EQ(complaints.size(), 2u);
    }
    complaints.clear();
    EXPECT_TRUE(Preferences::Flush());
    EXPECT_TRUE(complaints.empty());

    // If OpenSSL finds no ciphers, nothing can be encrypted or decrypted.
    EVP_set_default_properties(nullptr, "provider=none");
    Preferences::Sealed().Set("hearts", 8);
    EXPECT_FALSE(Preferences::Flush());
    Quit();
    Start();
    EXPECT_EQ(Preferences::Sealed().Get("hearts", 0), 0);
    EXPECT_FALSE(Preferences::HasFile());
    Quit();
    EVP_set_default_properties(nullptr, "");
    {
        const FullDisk full;
        Start();
        EXPECT_EQ(Preferences::Sealed().Get("hearts", 0), 7);
        Quit();
    }

    // The game renames a damaged file, but must leave a folder with the file's name alone. It then runs without a file, and Flush returns
    // false.
    Quit();
    std::filesystem::rename(profile / "preferences.db", profile / "away");
    std::filesystem::create_directory(profile / "preferences.db");
    Start();
    Preferences::Sealed().Set("hearts", 1);
    EXPECT_FALSE(Preferences::Flush());
    EXPECT_EQ(Preferences::Sealed().Get("hearts", 0), 1);
    EXPECT_TRUE(std::filesystem::is_directory(profile / "preferences.db"));
}

// Each flush changes many values. No matter when the process is killed, the file must contain either all of the old values or all of the
// new ones. The environment variable VELUME_STRESS sets how many processes are killed.
TEST_F(PreferencesTest, AKilledProcessLeavesNoFlushHalfWritten)
{
    Quit();
    const char* wanted = std::getenv("VELUME_STRESS");
    const int kills = wanted ? std::atoi(wanted) : 20;
    int last = 0;
    for (int kill = 0; kill < kills; ++kill)
    {
        std::array<int, 2> ends;    // ends of the pipe through which the process reports that it has started writing
        ASSERT_EQ(pipe(ends.data()), 0);
        const pid_t writer = fork();
        if (writer == 0)
        {
            Start();
            for (int round = last + 1;; ++round)
            {
                if (round == last + 2) [[maybe_unused]]
                    const ssize_t written = write(ends[1], "!", 1);
                const Preferences::Transaction transaction;
                if (round % 3 == 0)
                    Preferences::DeleteAll();
                for (int entry = 0; entry < 20; ++entry)
                    Preferences::Sealed().Set("entry" + std::to_string(entry), std::to_string(round) + std::string(entry * 500, 'x'));
                Preferences::Flush();
            }
        }
        close(ends[1]);
        char message = 0;
        if (kill % 4 != 0)    // wait until the process starts writing; every fourth time, it may be killed while still opening the file
            EXPECT_EQ(read(ends[0], &message, 1), 1);
        close(ends[0]);
        usleep(static_cast<useconds_t>(977 * kill % 20'000));
        ::kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);

        Start();
        const std::string first = Preferences::Sealed().Get<std::string>("entry0", "0");
        for (int entry = 1; entry < 20; ++entry)
            ASSERT_EQ(Preferences::Sealed().Get<std::string>("entry" + std::to_string(entry)),
                      first == "0" ? "" : first + std::string(entry * 500, 'x'))
                << "kill " << kill;
        EXPECT_GE(std::stoi(first), last);
        last = std::stoi(first);
        Quit();
    }
    EXPECT_GT(last, 0);
    EXPECT_TRUE(complaints.empty());
    Start();
}
