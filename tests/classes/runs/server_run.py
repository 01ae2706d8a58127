#!/usr/bin/python3
"""The stand-in world by itself, with a player who speaks the wire."""
import math
import os
import pathlib
import socket
import sys
import time
import unittest
from unittest import mock

sys.path.insert(0, str(pathlib.Path(__file__).resolve().parents[3] / "sample/server"))
sys.dont_write_bytecode = True  # the build watches that folder
import game_server
import wire
from features import (auction, big_world, daily_tasks, dungeon_runs, ling_long_tower, mail, midnight, red_packets, sources,
                      team)
from features.activities import SPRING_GATE, bathe
from features.arena import POINTS_TO_WIN, Match, score
from features.catalogue import ORE, SWORD
from features.death import revive
from features.dungeon_gates import (ARENA, BIG_WORLD, BIG_WORLD_GATE, FORT, HOLLOW_GATE, HOLLOWS, QUEUE_SECONDS, SHRINE,
                                    dungeon_with, go_in, leave, runs_left)
from features.fight import hurt
from features.gathering import Gatherable
from features.growth.cube import REALMS
from features.guild import halls
from features.places import BOAR, CAVE, CAVE_GATE, FIELD, TOWN
from features.skills import ATTACK, FIRE_LOTUS
from features.story import GREETING
from features.tasks import Journal
from model import AREAS, CATALOGUE, DIAMONDS, MONEY, Monster, Refusal
from model.ground import centre
from model.items import SOURCES


class Player:
    def __init__(self, server, account):
        self.server, self.role = server, server.role(account)
        self.socket = socket.create_connection(("127.0.0.1", server.port))
        self.socket.sendall(game_server.OPENER.pack(0, 1))
        self.written, self.read = game_server.OPENER.size, 0
        self.link = None
        while not self.link:
            self.link = next((link for link in server.links if link.peer_port == self.socket.getsockname()[1]), None)
        self.entry = self.ask(0x2006, "str s32=1 str= s32=0 s32=0 str=", account)

    def ask(self, code, layout="", *values, result=0):
        body = wire.pack(layout, *values)
        self.written += self.socket.send(
            wire.REQUEST_HEAD.pack(wire.REQUEST_HEAD.size + len(body), 2, 0, code, 0, 0, result) + body)
        while self.link.handled < self.written:
            time.sleep(0.001)
        return self.news()

    def news(self):
        """{code: (result, body)} of the last packet of each code that came since the last look."""
        count, self.read = self.link.sent - self.read, self.link.sent
        data, packets = self.socket.recv(count, socket.MSG_WAITALL) if count else b"", {}
        while data:
            length, code, result = wire.REPLY_HEAD.unpack_from(data)
            packets[code], data = (result, data[wire.REPLY_HEAD.size : length]), data[length:]
        return packets


class World(unittest.TestCase):
    def setUp(self):
        self.server = game_server.GameServer(manual_clock=True)
        self.addCleanup(self.server.close)
        self.ann = self.join("veteran")
        self.role = self.ann.role

    def tearDown(self):
        self.assertEqual(self.server.refused, [])

    def join(self, account):
        player = Player(self.server, account)
        self.addCleanup(player.socket.close)
        return player

    def test_a_refused_change_changes_nothing(self):
        before = self.role.bag.contents(), dict(self.role.purse)
        for attempt in (lambda: self.role.pay(MONEY, 10**9), lambda: self.role.take(ORE, 999),
                        lambda: self.role.give(SWORD, 99)):
            self.assertRaises(Refusal, attempt)
        self.assertEqual((self.role.bag.contents(), self.role.purse), before)
        self.assertEqual(self.ann.news(), {})

    def test_stacks_fill_up_and_run_out(self):
        self.role.take(ORE, self.role.bag.count(ORE))
        self.role.give(ORE, 60)
        self.role.give(ORE, 60)
        self.assertEqual([item.count for item in self.role.bag if item.template is ORE], [99, 21])
        self.role.take(ORE, 100)
        self.assertEqual([item.count for item in self.role.bag if item.template is ORE], [20])

    def test_wearing_swaps_and_changes_the_power(self):
        sword = self.role.bag.first(SWORD)
        slot, old = sword.slot, self.role.worn.slots[sword.part]
        self.role.wear(sword)
        self.assertIs(self.role.bag.slots[slot], old)
        self.assertEqual(wire.unpack("u32", self.ann.news()[0x3520][1]), [sword.score - old.score])

    def test_experience_may_bring_several_levels(self):
        new = self.join("newcomer")
        new.ask(0x8002, "u32=1 str u8=0 u8=0", "!exp 450")
        self.assertEqual((new.role.level, new.role.exp), (3, 50))

    def test_requests_can_be_refused_delayed_and_lost(self):
        self.server.refuse("getRoleAttr", "No.", 3)
        self.assertEqual(self.ann.ask(0x3500), {0x3501: (3, wire.pack("str", "No."))})
        self.server.lose("getRoleAttr")
        self.assertEqual(self.ann.ask(0x3500), {})
        self.server.delay("getRoleAttr", 2)
        self.assertEqual(self.ann.ask(0x3500), {})
        self.server.advance(2)
        self.assertIn(0x3501, self.ann.news())

    def test_a_role_outlives_its_link(self):
        other = self.join("other")
        self.server.command(self.role, "!go meadow")
        self.assertEqual(wire.unpack("u64", other.news()[0x9007][1]), [self.role.unit_id])
        self.ann.news()
        self.server.drop(self.role)
        self.assertRaises(ConnectionResetError, self.ann.socket.recv, 1)
        again = self.join("veteran")
        self.assertEqual(again.role.map.area.name, "Boar Meadow")
        self.assertEqual(again.entry[0xD0C5][1], wire.pack("u32=0"))  # no line of the chat is said twice

    def test_who_was_away_finds_word_of_it(self):
        self.server.drop(self.role)
        world, box = self.server.world, self.role.state(mail.Box)
        known = len(box)
        auction.settle(world, auction.house(world).add(self.role, world.make(SWORD), 100))
        guild = halls.guilds(world)[0]
        guild.admit(member := halls.Member.of(self.role))
        guild.remove(member, halls.DISMISSED)
        self.assertEqual([letter.text for letter in box[:-known]], [
            "Lotus Guard has sent you away.", "You are a member of Lotus Guard now.", "Your River Sword has been sold."])

    def test_what_nobody_has_taken_in_a_day_comes_by_mail(self):
        """The rest of a red packet, and an extra award for daily tasks."""
        role, diamonds = self.role, self.role.purse[DIAMONDS]
        red_packets.give(role, 3, 50, False, False)
        red_packets.grab(role, *role.world.state(red_packets.Packets).by_id)
        role.state(Journal).finished.append(GREETING.id)
        daily_tasks.begin_day(role)
        rounds = role.state(daily_tasks.Rounds)
        rounds.done, rounds.claimed = 4, {2}
        self.server.drop(role)
        self.server.advance(86400)
        self.join("veteran")
        award, rest = role.state(mail.Box)[:2]
        self.assertEqual([(item.template, item.count) for item in award.items], [*daily_tasks.EXTRAS[4]])
        self.assertEqual(role.purse[DIAMONDS] + rest.amounts[DIAMONDS], diamonds)

    def test_a_day_ends_at_midnight_though_the_clocks_change(self):
        self.addCleanup(time.tzset)
        with mock.patch.dict(os.environ, TZ="CET-1CEST,M3.5.0,M10.5.0/3"):
            time.tzset()
            for month, day, hours in (3, 28, 24), (3, 29, 23), (10, 25, 25):
                world = mock.Mock(now=time.mktime((2026, month, day, 0, 0, 0, 0, 0, -1)))
                midnight.await_midnight(world)
                self.assertEqual(world.after.call_args.args[0], hours * 3600)

    def step_to(self, tile):
        return self.ann.ask(0x9100, "u16 u16 u16 u8=0 u16=180 s16=0", self.role.map.area.id, *centre(tile), result=1)

    def test_others_see_a_move_but_not_an_impossible_one(self):
        other, (x, y) = self.join("other"), self.role.tile
        self.step_to((x + 2, y))
        self.assertEqual(wire.unpack("u16 u16", other.news()[0x9111][1]), list(centre((x + 2, y))))
        for tile in ((x + 25, y - 2), (42, 29)):  # too far; in the fountain
            self.assertIn(0x9114, self.step_to(tile))
        self.assertEqual((self.role.tile, other.news()), ((x + 2, y), {}))

    def test_a_route_leads_from_exit_to_exit(self):
        for stage in (FIELD, CAVE):
            points, _ = wire.unpack("u16[u16 u16] u8", self.ann.ask(0x9300, "s16 u8=0 s16=0 s16=0", CAVE.id)[0x9301][1])
            self.role.place(points[-1])
            self.ann.ask(0x9004, "u16 u16 s8=0", *points[-1])
            self.assertIs(self.role.map.area, stage)

    def test_an_exit_opens_to_who_has_come_there_before_he_tells(self):
        self.role.move_to(CAVE)
        exit_tile = self.role.map.exits[FIELD.id]
        self.role.place((exit_tile[0] + 6, exit_tile[1] - 1))
        self.assertIn(0x9001, self.ann.ask(0x9004, "u16 u16 s8=0", *exit_tile))
        self.assertEqual(self.ann.ask(0x9004, "u16 u16 s8=0", *exit_tile), {})  # it was under way when he came here
        self.assertIs(self.role.map.area, FIELD)

    def test_one_can_stand_wherever_one_is_put(self):
        for ground in {area.ground for area in AREAS.values()}:
            tiles = {*ground.exits.values(), *ground.arrivals.values(), *(t for f in ground.fly_points.values() for t in f),
                     *(tile for name, tile in ground.spots.items() if name != "in_wall")}
            self.assertEqual(tiles - ground.open_tiles, set())

    def test_things_are_had_where_their_sources_say(self):
        """By what stands on the maps, and by what the pages of the malls and the gates list."""
        def lists(kind, reply, code, layout, *values):
            return wire.pack("u32", kind.id) in self.ann.ask(code, layout, *values)[reply][1]

        for kind in CATALOGUE.values():
            self.assertEqual(self.ann.ask(0x2520, "u32", kind.id)[0x2521][0], kind not in SOURCES)
            for _, area, *tile in sources.wilds_with(kind):
                near = [unit for unit in self.server.world.map(AREAS[area]).units.values() if math.dist(unit.tile, tile) < 8]
                self.assertTrue(any(kind in dict(unit.species.drops) if isinstance(unit, Monster) else
                                    isinstance(unit, Gatherable) and unit.template.gives is kind for unit in near), kind.name)
            for number, _, area, *tile, _ in sources.dungeons_with(kind):
                where = self.server.world.map(AREAS[area])
                self.assertTrue(any(gate.dungeon == number and where.ground.is_clear(tile, gate.tile) for gate in where.gates))
                self.assertTrue(lists(kind, 0x4393, 0x4392, "s32 u64=0", number), kind.name)
            if (sources.ITEM_MALL,) in sources.shops_with(kind):
                self.assertTrue(any(lists(kind, 0x4E03, 0x4E02, "u16", shelf) for shelf in (1, 2, 4, 5)), kind.name)

    def test_only_who_may_follow_is_asked_into_a_dungeon(self):
        ben, cleo = self.join("veteran2"), self.join("beginner")
        for mate in (ben, cleo):
            team.join(self.role, mate.role)
            mate.news()
        self.ann.ask(0x43A4, "u32 u64=0 s32=1", FORT.area.id)
        self.assertEqual([0x4303 in mate.news() for mate in (ben, cleo)], [True, False])

    def found_team(self):
        mate = self.join("veteran2")
        team.join(self.role, mate.role)
        return mate

    def test_the_queue_of_a_dungeon_leads_to_the_team(self):
        """For one fee, and though his link is broken when the queue ends, or his leader's when he is led in."""
        ben = self.found_team()
        role, coins, tile = ben.role, ben.role.purse[MONEY], ben.role.tile
        ben.ask(0x43A4, "u32 u64=0 s32=0", FORT.area.id)
        self.ann.ask(0x43A4, "u32 u64=0 s32=1", FORT.area.id)
        self.assertNotIn(0x4303, ben.news())
        self.assertEqual(ben.ask(0x4304, "u32 s32=1", FORT.area.id)[0x4305][0], 1)
        self.server.drop(role)
        self.server.advance(QUEUE_SECONDS)
        ben = self.join("veteran2")
        self.server.drop(self.role)
        self.server.advance(QUEUE_SECONDS)
        self.assertIs(role.map, self.role.last_map)
        self.assertEqual((role.purse[MONEY], runs_left(role, FORT)), (coins - FORT.price, 4))
        ben.ask(0x4308)
        self.assertEqual((role.map.area, role.tile), (TOWN, tile))

    def test_nobody_is_led_to_where_all_is_over(self):
        ben = self.found_team().role

        def win_match(where):
            score(where, where.state(Match), self.role, POINTS_TO_WIN)

        def clear_run(where):
            where.state(dungeon_runs.Run).event = dungeon_runs.BOSS
            dungeon_runs.end_event(self.role, dungeon_runs.BOSS)

        for place, end in ((ARENA, win_match), (SHRINE, clear_run), (BIG_WORLD, big_world.settle),
                           (dungeon_with(REALMS[0].id), lambda where: None)):  # each wakes a realm of his own
            go_in(self.role, place)
            end(self.role.map)
            go_in(ben, place)
            self.assertIsNot(ben.map, self.role.map, place.area.name)
            leave(ben)
            leave(self.role)

    def test_a_follower_is_sent_where_he_can_meet_his_leader(self):
        ben = self.found_team()

        def answer():
            return wire.unpack("u32 u32 u32 u32", ben.ask(0x2409).get(0x240A, (0, bytes(16)))[1])[1:]

        for start, go, meeting in (
                (BIG_WORLD_GATE.tile, ling_long_tower.climb, [0, 0, 0]),
                (SPRING_GATE.tile, bathe, [0, 0, 0]),
                (BIG_WORLD_GATE.tile, lambda role: go_in(role, BIG_WORLD), [TOWN.id, *BIG_WORLD_GATE.tile]),
                (CAVE_GATE.tile, lambda role: go_in(role, dungeon_with(CAVE.id)), [TOWN.id, *CAVE_GATE.tile]),
                (TOWN.start, lambda role: role.move_to(CAVE), [CAVE.id, *CAVE.start]),
                (CAVE_GATE.tile, lambda role: (go_in(role, dungeon_with(CAVE.id)), role.move_to(FIELD), role.move_to(CAVE)),
                 [CAVE.id, *CAVE.start]),
                (TOWN.start, lambda role: (role.move_to(FIELD), go_in(role, HOLLOWS[2])), [FIELD.id, *HOLLOW_GATE.tile])):
            leave(self.role)
            self.role.place(start)
            go(self.role)
            self.assertEqual(answer(), meeting, self.role.map.area.name)
        ben.ask(0x43A4, "u32 u64=0 s32=0", HOLLOW_GATE.dungeon)
        self.assertIs(ben.role.map, self.role.map)

    def test_who_is_summoned_into_a_dungeon_enters_it_as_others_do(self):
        ben = self.found_team()
        role, coins, tile = ben.role, ben.role.purse[MONEY], ben.role.tile

        def refusal():
            self.ann.ask(0x240D, "s32", role.id)
            return wire.unpack("str", ben.ask(0x2410, "u8=1").get(0x3358, (0, wire.pack("str", "")))[1])[0]

        ling_long_tower.climb(self.role)
        self.assertEqual(refusal(), "Everybody climbs the towers alone.")
        leave(self.role)
        go_in(self.role, FORT)
        hurt(role, role.hp)
        self.assertEqual(refusal(), "You have fallen.")
        revive(role)
        self.assertEqual((refusal(), role.map), ("", self.role.map))
        self.assertEqual((role.purse[MONEY], runs_left(role, FORT)), (coins - FORT.price, 4))
        leave(role)
        self.assertEqual((role.map.area, role.tile), (TOWN, tile))
        self.role.map.closed = True
        self.assertEqual(refusal(), "It is too late for that.")
        leave(self.role)
        self.role.move_to(FIELD)
        self.assertEqual((refusal(), role.map.area), ("", FIELD))

    def test_strollers_move(self):
        self.server.advance(10)
        self.assertIn(0x9111, self.ann.news())

    def test_a_skill_needs_its_reach_and_its_time(self):
        x, y = self.role.tile
        near, far = (self.role.map.spawn(BOAR, (x + distance, y)) for distance in (5, 15))
        results = [self.ann.ask(0x9102, "u64 u32", boar.unit_id, FIRE_LOTUS.id).get(0x9103, (0,))[0]
                   for boar in (far, near, near)]
        self.assertEqual(results, [1, 0, 1])
        self.server.advance(1)
        self.assertEqual((near.dead, far.dead, self.role.mp), (True, False, self.role.max_mp - FIRE_LOTUS.mana))

    def test_a_monster_follows_and_strikes_back_to_the_death(self):
        new = self.join("newcomer")
        x, y = new.role.tile
        boar = new.role.map.spawn(BOAR, (x + 4, y))
        new.ask(0x9102, "u64 u32", boar.unit_id, ATTACK.id)
        self.server.advance(40)
        self.assertIn(0x3700, new.news())
        new.ask(0x3701, "u8", 1)
        self.assertEqual(new.role.hp, new.role.max_hp)


if __name__ == "__main__":
    unittest.main(argv=sys.argv[:1])
