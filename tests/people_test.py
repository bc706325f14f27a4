#!/usr/bin/env python3
"""Friends on the game's server: whoever has the same invitation sees the others' progress, and nobody else does. Then
three games play with it.

usage: people_test.py [GAME]    (the game's program; without it nobody plays)"""

import concurrent.futures
import json
import secrets
import tempfile
import time
import unittest
from pathlib import Path

import server_test
from game_client import Game
from server_test import Player, packed


def setUpModule():
    server_test.setUpModule(servers=1)


def tearDownModule():
    server_test.tearDownModule()


def progress_of(player):
    return f"/objects/socialUser/{player.id}.json.gzip"


def join(name, number=None, player=None):
    """Without a number, the player begins a group and knows its `invitation`."""
    player = player or Player()
    status, answer = player.ask("joinFriends", firstName=name, **{"word": number} if number else {})
    assert status == 200, answer
    player.invitation = answer["result"]["word"]
    return player


class Friends(unittest.TestCase):
    def names(self, player):
        return [friend["firstName"] for friend in player.ask("getProfile")[1]["result"].get("friends", [])]

    def test_only_friends_see_each_other(self):
        anna = join("Anna")
        typed = anna.invitation.replace(" ", "-").translate({ord("0") + i: "０１２３４５６７８９"[i] for i in range(5)})
        ben = join("  Ben\u202e\n<> ", f" {typed}\n")  # the same number, however it is typed
        self.assertEqual(ben.invitation, anna.invitation)  # which he can pass on
        stranger, outsider = join("Stranger"), Player()
        self.assertEqual([self.names(player) for player in (anna, ben, stranger, outsider)], [["Ben"], ["Anna"], [], []])

        self.assertEqual(anna.call("PUT", progress_of(anna), packed("anna's"))[0], 200)
        self.assertEqual(ben.call("GET", progress_of(anna))[0], 200)
        for player, method, body in [
                (stranger, "GET", None), (outsider, "GET", None), (ben, "PUT", packed("ben's")), (ben, "DELETE", None),
                (stranger, "PUT", packed("x")), (ben, "POST", None)]:
            self.assertEqual(player.call(method, progress_of(anna), body)[0], 404, method)
        self.assertEqual(server_test.call("GET", progress_of(anna))[0], 401)
        self.assertEqual(outsider.call("PUT", progress_of(outsider), packed("x"))[0], 404)
        self.assertEqual(anna.call("PUT", progress_of(anna), packed(secrets.token_hex(9000)))[0], 413)
        self.assertEqual(ben.call("GET", anna.save)[0], 404)  # a save isn't progress

        known = ben.ask("getProfile")[1]["result"]["friends"][0]
        self.assertEqual((known["id"], known["version"] > 0), (anna.id, True))

    def test_leaving_takes_everything_along(self):
        anna = join("Anna")
        ben = join("Ben", anna.invitation)
        anna.call("PUT", progress_of(anna), packed("x"))
        anna.ask("reportScore", board="workstationLevels", score=5)
        anna.ask("reportAchievement", ids=[1])
        self.assertEqual(anna.ask("leaveFriends"), (200, {"result": {"joined": False}}))
        self.assertEqual((self.names(ben), self.names(anna)), ([], []))
        self.assertEqual(ben.call("GET", progress_of(anna))[0], 404)
        join("Anna", ben.invitation, anna)  # what she showed before doesn't come back with her
        self.assertEqual(ben.ask("getProfile")[1]["result"]["friends"][0]["version"], 0)
        self.assertEqual(ben.ask("getScores", board="workstationLevels")[1]["result"], [])
        self.assertEqual(ben.ask("getAchievements")[1]["result"], [])

    def test_the_best_counts_and_is_shown_to_friends_alone(self):
        anna, stranger, outsider = join("Anna"), join("Eve"), Player()
        ben = join("Ben", anna.invitation)
        for player, score in [(anna, 7), (anna, 30), (anna, 12), (ben, 40), (outsider, 99)]:
            self.assertEqual(player.ask("reportScore", board="workstationLevels", score=score)[0], 200)
        for ids in [[3, 1], [3, 5]]:
            anna.ask("reportAchievement", ids=ids)
        scores = [(row["firstName"], row["score"]) for row in anna.ask("getScores", board="workstationLevels")[1]["result"]]
        self.assertEqual(scores, [("Ben", 40), ("Anna", 30)])
        self.assertEqual(ben.ask("getAchievements")[1]["result"], [{"id": anna.id, "ids": [1, 3, 5]}])
        for player in stranger, outsider:
            self.assertEqual(player.ask("getScores", board="workstationLevels")[1]["result"], [])
            self.assertEqual(player.ask("getAchievements")[1]["result"], [])

    def test_bad_calls_are_refused(self):
        anna = join("Anna")
        for function, parameters in [
                ("joinFriends", {"firstName": "Anna", "word": " a b c "}), ("joinFriends", {"firstName": "<>\n\u3164"}),
                ("joinFriends", {"firstName": "Anna", "word": {"$ne": ""}}), ("joinFriends", {"firstName": "Anna", "word": 65 * "x"}),
                ("reportScore", {"board": "other", "score": 1}), ("reportScore", {"board": "workstationLevels", "score": -1}),
                ("reportScore", {"board": "workstationLevels", "score": 1e300}), ("reportAchievement", {"ids": [-1]}),
                ("reportAchievement", {"ids": ["1); drop"]}), ("reportAchievement", {"ids": 300 * [1]}), ("getScores", {})]:
            status, answer = anna.ask(function, **parameters)
            self.assertIn(status, (400, 404), (function, parameters, answer))
        for function in "getProfile", "leaveFriends", "getScores", "getAchievements":
            status, _ = server_test.call("POST", f"/services/functions/{function}", {"board": "workstationLevels"})
            self.assertEqual(status, 400, function)

    def test_invitations_cannot_be_guessed(self):
        anna = join("Anna")
        self.assertEqual(len(anna.invitation.replace(" ", "")), 12)
        guess = lambda player, number, network: player.call(
            "POST", "/services/functions/joinFriends", {"firstName": "Eve", "word": number}, X_Forwarded_For=network)[0]
        strangers = [Player() for _ in range(5)]  # who makes himself many players is still one network
        with concurrent.futures.ThreadPoolExecutor(5) as pool:
            tries = pool.map(lambda i: guess(strangers[i % 5], f"{i:012}", f"2001:db8::{i:x}"), range(45))
            self.assertEqual(sorted(tries), 30 * [404] + 15 * [429])
        self.assertEqual(guess(Player(), anna.invitation, "2001:db8::ffff"), 429)
        self.assertEqual(guess(Player(), anna.invitation, "2001:db8:1::1"), 200)


class Games(unittest.TestCase):
    """What games keep of their friends is what their screens show."""

    def setUp(self):
        if not server_test.Server.game:
            self.skipTest("no game was named")

    def play(self, folder):
        game = Game(server_test.Server.game, folder, "--seed", "1", "--server", f"http://127.0.0.1:{server_test.Server.service.port}")
        self.addCleanup(game.__exit__)
        game.skip_guide()
        return game

    def friends(self, folder):
        try:
            record = json.loads((Path(folder) / "socialCache.json").read_text())
        except FileNotFoundError:
            return {}
        return {friend["name"]: friend["progress"]["rocketsLaunched"] for friend in record["friends"] if friend["version"]}

    def happens(self, games, condition, step=0.2, patience=20):
        """Time in a game moves by command, the server's by itself."""
        until = time.monotonic() + patience
        while time.monotonic() < until:
            for game in games:
                game.advance(step)
            if condition():
                return True
            time.sleep(0.05)
        return False

    def wait_for(self, games, condition, step=0.2):
        self.assertTrue(self.happens(games, condition, step, patience=120), "it doesn't happen")

    def test_two_games_meet_by_a_word(self):
        folders = [self.enterContext(tempfile.TemporaryDirectory()) for _ in range(3)]
        anna, ben, stranger = games = [self.play(folder) for folder in folders]
        self.wait_for(games, lambda: all((Path(folder) / "socialCache.json").exists() for folder in folders))
        for game, rockets in (anna, 3), (ben, 8), (stranger, 5):
            game.option("TotalRocketsLaunched", rockets)
        anna.option("JoinFriends", "Anna")
        stranger.option("JoinFriends", "Eve")
        invitation = lambda: json.loads((Path(folders[0]) / "socialCache.json").read_text())["word"]
        self.wait_for(games, invitation)
        ben.option("JoinFriends", "Ben", invitation())
        anna_sees, ben_sees, stranger_sees = (lambda folder=folder: self.friends(folder) for folder in folders)
        self.wait_for(games, lambda: ben_sees() == {"Anna": 3})
        anna.option("RefreshFriends")
        self.wait_for(games, lambda: anna_sees() == {"Ben": 8})

        ben.option("TotalRocketsLaunched", 9)
        self.wait_for(games, lambda: anna_sees() == {"Ben": 9}, step=10)  # by itself, after some minutes
        self.assertEqual(stranger_sees(), {})

        for rockets in range(10, 16):  # who leaves waits two seconds for the server at most: a busy one may need another try
            ben.option("TotalRocketsLaunched", rockets)
            ben.advance(60)
            ben.close()
            anna.option("RefreshFriends")
            if self.happens([anna], lambda: anna_sees() == {"Ben": rockets}):
                break
            ben = self.play(folders[1])
            self.wait_for([anna, ben], lambda: anna_sees() == {"Ben": rockets}, step=10)  # he is known to the server again
        else:
            self.fail("he doesn't tell on his way out")

        anna.option("LeaveFriends")
        self.wait_for([anna], lambda: anna_sees() == {})
        self.assertEqual(ben_sees(), {"Anna": 3})
        ben = self.play(folders[1])
        self.wait_for([ben], lambda: ben_sees() == {})

    def test_who_signs_out_tells_his_friends_nothing_until_he_is_back(self):
        folders = [self.enterContext(tempfile.TemporaryDirectory()) for _ in range(2)]
        anna, ben = games = [self.play(folder) for folder in folders]
        self.wait_for(games, lambda: all((Path(folder) / "socialCache.json").exists() for folder in folders))
        ben.option("TotalRocketsLaunched", 3)
        anna.option("JoinFriends", "Anna")
        invitation = lambda: json.loads((Path(folders[0]) / "socialCache.json").read_text())["word"]
        self.wait_for(games, invitation)
        ben.option("JoinFriends", "Ben", invitation())
        ben_is_at = lambda rockets: self.friends(folders[0]) == {"Ben": rockets}
        self.wait_for(games, lambda: ben_is_at(3), step=10)

        def open_cloud_save():
            ben.tap("Settings")
            ben.advance(1)
            ben.tap("SettingsUI/CloudSave")
            ben.advance(1)

        open_cloud_save()
        ben.tap("CloudSaveUI/SignOut")
        ben.advance(1)
        ben.tap("ConfirmationPopup/Confirm")
        ben.advance(1)
        ben.option("TotalRocketsLaunched", 4)
        self.assertFalse(self.happens(games, lambda: ben_is_at(4), step=10, patience=3))
        ben.tap("CloudSaveUI/SignIn")
        self.wait_for(games, lambda: ben_is_at(4), step=10)


if __name__ == "__main__":
    server_test.main()
