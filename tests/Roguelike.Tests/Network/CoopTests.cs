using System.Net;
using System.Runtime.CompilerServices;
using Engine;
using Engine.Networking;
using Roguelike.Boons;
using Roguelike.Hero;
using Roguelike.Hud;
using Roguelike.Network;
using Roguelike.Run;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Network;

public sealed class CoopTests
{
    [Fact]
    public void No_press_of_a_far_player_is_lost_and_none_counts_twice()
    {
        NetworkPlayerCommandSource source = new();
        PlayerCommands pressed = new() { LightAttack = true, Guard = true, CameraYawDelta = 10, Move = new(1, 0) };
        pressed.PressAbility(2);
        source.Push(pressed);
        source.Push(new() { CameraYawDelta = 5, Move = new(0, 1), HeavyHeld = true });
        var read = source.ReadCommands();
        Assert.True(read is { LightAttack: true, Guard: true, HeavyHeld: true, CameraYawDelta: 15 } && read.AbilityPressed(2));
        Assert.Equal(new(0, 1), read.Move);
        Assert.Equal(new() { Move = new(0, 1), HeavyHeld = true }, source.ReadCommands());
    }

    [Fact]
    public void A_fallen_remote_players_key_presses_are_cleared_but_not_his_view()
    {
        NetworkPlayerCommandSource source = new();
        source.Push(new() { LightAttack = true, Guard = true, CameraYawDelta = 10, Move = new(1, 0) });
        source.Clear();
        Assert.Equal(new() { CameraYawDelta = 10 }, source.ReadCommands());
    }

    /// <summary>A machine that stood still for two seconds sends all that its player has turned meanwhile in one record.</summary>
    [Fact]
    public void However_far_a_guest_turns_at_once_his_host_knows_where_he_looks()
    {
        RuntimeHelpers.RunClassConstructor(typeof(HeroNetwork).TypeHandle);
        WireWriter to = new();
        Codecs.Of<PlayerCommands>().Write(to, new() { CameraYawDelta = 830 });
        Assert.Equal(110, Codecs.Of<PlayerCommands>().Read(new(to.Written.ToArray())).CameraYawDelta);
    }

    [Theory]
    [InlineData(-90, 135)]
    [InlineData(359, 179)]
    [InlineData(3, 2)]
    public void Rotations_are_sent_in_steps_of_two_degrees(float yaw, byte packed) => Assert.Equal(packed, CoopProps.PackYaw(yaw));

    [Theory]
    [InlineData(1, 0, 1)]
    [InlineData(1.5f, 32, 1.4f)]
    [InlineData(1.9f, 64, 1.8f)]
    [InlineData(9, 240, 4)]
    public void The_size_of_a_body_fits_into_four_bits(float scale, byte packed, float read)
    {
        Assert.Equal(packed, CoopFx.PackBody(scale));
        Assert.Equal(read, CoopFx.UnpackBody(packed), 4);
    }

    [Theory]
    [InlineData("", "1,2,3", 1)]
    [InlineData("1", "2,3", 2)]
    [InlineData("", "2,3", 2)]
    [InlineData("2", "", 1)]
    [InlineData("1,2,3", "", 1)]
    public void A_joining_player_takes_the_colour_of_a_living_kinsman(string taken, string worn, int colour) =>
        Assert.Equal(colour, CoopSeats.Choose(Numbers(taken), Numbers(worn)));

    [Theory]
    [InlineData(2.5f, "2")]
    [InlineData(9999.6f, "10k")]
    [InlineData(123456.7f, "123.5k")]
    public void Great_damage_is_told_in_thousands(float damage, string shown) => Assert.Equal(shown, CoopStatsView.Compact(damage));

    [Fact]
    public void An_offer_that_leaves_something_out_shows_plain_cards()
    {
        var cards = CoopBoons.Cards(new(7, ["A", "B"], ["what it does"], [9]));
        Assert.Equal([("A", "what it does", BoonRarity.Legendary), ("B", "", BoonRarity.Common)],
            cards.Select(static card => (card.Label, card.Description, card.Rarity)));
    }

    [Fact]
    public void A_guest_sees_what_each_boon_looks_like_and_costs()
    {
        foreach (var card in BoonCatalog.All.SelectMany(static boon => new[] { RewardPool.Offer(boon, 0), RewardPool.Offer(boon, 1) }))
        {
            var shown = CoopBoons.Cards(new(7, [card.Label], [card.Description], [(byte)card.Rarity])).Single();
            Assert.Equal((card.Definition, card.Cost), (shown.Definition, shown.Cost));
        }
    }

    [Fact]
    public void A_tiny_change_of_a_cooldown_is_not_sent_to_guests()
    {
        HeroNetwork.AbilitySlotState slot = new("Whirlwind", 1, 8, 100);
        Assert.False(slot.DiffersFrom(slot with { ReadyAt = 100.05 }));
        Assert.True(slot.DiffersFrom(slot with { ReadyAt = 100.2 }));
        Assert.True(slot.DiffersFrom(slot with { Level = 2 }));
        Assert.False(default(HeroNetwork.AbilitySlotState).DiffersFrom(new("", 0, 0, 0)));
    }

    /// <summary>
    /// An oath permanently takes a quarter of a hero's maximum health; if he is wounded, his current health stays the same. A boon that
    /// raises the maximum heals him as well, but not while he is fallen.
    /// </summary>
    [Theory]
    [InlineData(60, 75)]
    [InlineData(0, 130)]
    public void A_guest_learns_a_heros_new_maximum_health_even_if_his_health_stays_the_same(float current, float most)
    {
        var (host, guest) = (Body(), Body());
        host.Health.SetCurrentAndMaxHealth(current, 100);
        host.Wire.OnServerStart();
        WireWriter sent = new();
        host.Wire.WriteAll(sent);
        guest.Wire.ReadAll(new(sent.Written.ToArray()));
        host.Health.SetMaxHealth(most, preserveHealthRatio: false);
        WireWriter news = new();
        Assert.True(host.Wire.WriteChanges(news));
        WireReader read = new(news.Written.ToArray());
        read.Byte();
        guest.Wire.ReadChanges(read);
        Assert.Equal((current, most), (guest.Health.CurrentHealth, guest.Health.MaxHealth));
    }

    [Fact]
    public void Slow_healing_is_sent_one_point_at_a_time()
    {
        var (health, wire) = Body();
        health.SetCurrentAndMaxHealth(90, 100);
        wire.OnServerStart();
        wire.WriteChanges(new());
        var told = 0;
        for (var frame = 0; frame < 240; frame++)
        {
            health.Heal(.05f);
            if (wire.WriteChanges(new())) told++;
        }
        // He is whole by then, which is sent at once.
        Assert.InRange(told, 9, 11);
        health.SetCurrentAndMaxHealth(99.5f, 100);
        Assert.True(wire.WriteChanges(new()));
    }

    private static (HealthComponent Health, NetworkHealthWire Wire) Body()
    {
        SceneObject made = new("Body");
        return (made.Add<HealthComponent>(), made.Add<NetworkHealthWire>());
    }

    [Fact]
    public void Text_from_a_host_cant_contain_markup()
    {
        RuntimeHelpers.RunClassConstructor(typeof(CoopFx).TypeHandle);
        WireWriter to = new();
        Codecs.Of<CoopFx.RewardMessage>().Write(to, new("<size=999>W"));
        Assert.Equal("‹size=999›W", Codecs.Of<CoopFx.RewardMessage>().Read(new(to.Written.ToArray())).Label);
    }

    /// <summary>Oaths strengthen a hero for as long as a run lasts. When his blows exceeded a billion, the host once lost all guests.</summary>
    [Theory]
    [InlineData(2e9f)]
    [InlineData(float.PositiveInfinity)]
    public void Guests_can_read_messages_with_enormous_damage(float damage)
    {
        RuntimeHelpers.RunClassConstructor(typeof(CoopFx).TypeHandle);
        WireWriter to = new();
        Codecs.Of<CoopFx.FxMessage>().Write(to, new(CoopFx.Kind.Hit, default, damage, 0));
        Assert.True(Codecs.Of<CoopFx.FxMessage>().Read(new(to.Written.ToArray())).Value >= 1e6f);
    }

    [Fact]
    public void Heroes_arrive_in_a_row_about_the_middle() => Assert.Equal(
        [0, 2.5f, -2.5f, 5, -5], Enumerable.Range(0, 5).Select(static before => new RoguelikeNetworkManager().ArrivalPlace(before).X));

    [Fact]
    public void A_search_asks_all_neighbours_but_no_network_or_broadcast_address()
    {
        var asked = RoguelikeLanDiscovery.Neighbours(IPAddress.Parse("192.168.7.20")).Select(static one => one.ToString()).ToArray();
        Assert.Equal((254, "192.168.7.1", "192.168.7.254"), (asked.Length, asked[0], asked[^1]));
    }

    private static HashSet<int> Numbers(string text) => [.. text.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];
}
