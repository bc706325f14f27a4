#include "playing.h"

#include <doctest/doctest.h>

namespace {

const std::vector<std::string> hireEverybody{"advance 4",   "tap Locked", "advance 0.5", "tap Locked",
                                             "advance 0.5", "tap Locked", "advance 1"};

std::vector<std::string> operator+(std::vector<std::string> first, const std::vector<std::string>& then)
{
    first.insert(first.end(), then.begin(), then.end());
    return first;
}

} // namespace

TEST_CASE("A new player hires the first crew with three taps and earns money")
{
    const Playing player;
    CHECK(player.Play(hireEverybody + std::vector<std::string>{"tap Locked"}).error ==
          "there is no active Locked");
    CHECK(player.Play({"advance 30", "get WorkAreaUI[3]/Level"}).text == "1");
    CHECK(player.Play({"advance 60", "get IdleGain/PerSecond"}).text != "0/s");
}

TEST_CASE("A tap shows what the next level brings, a hold buys one after another")
{
    const Playing player;
    CHECK(player
              .Play(hireEverybody + std::vector<std::string>{"advance 200", "tap Unlocked", "advance 1",
                                                             "get UpgradePanel/Sign/Level"})
              .text == "1");
    // The first level after half a second, then one each tenth.
    CHECK(player.Play({"advance 4", "hold Unlocked 0.75", "advance 1", "get Unlocked/Level"}).text == "4");
    // No click follows a hold.
    CHECK(player.Play({"advance 4", "hold Unlocked 0.75", "advance 1", "get UpgradePanel"}).ok == false);
    const Answer broke = player.Play({"advance 4", "tap Unlocked", "advance 1", "hold Buy 9", "get Buy"});
    CHECK(broke.ok);
    CHECK_FALSE(broke.usable);
}

TEST_CASE("The rocket needs its payload before it can be launched")
{
    const Playing player;
    player.Play(hireEverybody + std::vector<std::string>{"advance 900"});
    CHECK(player.Play({"advance 4", "get Launch"}).ok == false);
    CHECK(player.Play({"advance 4", "tap PayloadUI/Buy", "advance 1", "get Launch"}).usable);
    // It stays so when the game is left.
    CHECK(player.Play({"advance 4", "get Launch"}).usable);
    CHECK(player.Play({"advance 4", "tap Launch", "advance 1", "get Unlocked"}).ok == false);
}

TEST_CASE("Whoever can't pay Space Cash is told so; the back key closes one thing after another")
{
    const Playing player;
    CHECK(player
              .Play(hireEverybody +
                    std::vector<std::string>{"tap PayloadUI/Skip", "advance 1", "get NoMoneyUI/Title"})
              .text == "Not enough Space Cash");
    CHECK(
        player.Play({"advance 4", "tap Unlocked", "advance 1", "back", "advance 1", "get UpgradePanel"}).ok ==
        false);
    CHECK(player.Play({"advance 4", "back", "advance 1", "get QuitGameUI/Title"}).text == "See you soon?");
    CHECK(player.Play({"advance 4", "back", "advance 1", "back", "advance 1", "get QuitGameUI/Title"}).ok ==
          false);
}
