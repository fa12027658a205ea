using System.Diagnostics;
using System.Numerics;
using Engine.Networking;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Engine.Tests.Networking;

public sealed class SessionTests : IDisposable
{
    private readonly Session host, guest;

    public SessionTests()
    {
        // Packets take real time, so a busy machine would otherwise reach the server's time limits before they arrive.
        Clock.FixedFrameSeconds = 0;
        (host, guest) = Session.Open();
        Session.Until(() => guest.Likenesses().Length == 2);
    }

    public void Dispose()
    {
        host.Owner.DestroyNow();
        guest.Owner.DestroyNow();
        Clock.FixedFrameSeconds = Clock.FixedDelta;
        Game.Step();
    }

    private Figurine Own(Session side) => side.Likenesses().Single(static one => one.Identity.IsMine);

    private Figurine Other(Session side) => side.Likenesses().Single(static one => !one.Identity.IsMine);

    [Fact]
    public void An_object_appears_everywhere_with_the_values_that_it_had_before()
    {
        Assert.Equal(["most 9", "now 0 to 3 of 9"], Other(guest).Heard);
        Assert.Equal(["most 9", "now 0 to 3 of 9", "mine"], Own(guest).Heard);
        Assert.Equal(["mine"], Own(host).Heard);
        Assert.Equal((1u, 2u), (Other(guest).Identity.NetId, Own(guest).Identity.NetId));
        Assert.Equal("figurine 1", Own(guest).Name);
        Assert.Equal(new Vector3(1, 0, 0), Own(guest).Transform.Position);
    }

    [Fact]
    public void Changes_arrive_in_the_order_in_which_the_values_are_declared()
    {
        var shown = Other(guest);
        shown.Heard.Clear();
        Own(host).Set(5, 20);
        Own(host).Names.Add("Borz");
        Session.Until(() => shown.Names.Count == 1);
        Assert.Equal(["most 20", "now 3 to 5 of 20"], shown.Heard);
        // What is set to the value that it had isn't sent again.
        Own(host).Set(5, 20);
        Own(host).Names.Add("Zaur");
        Session.Until(() => shown.Names.Count > 1);
        Assert.Equal(["Borz", "Zaur"], shown.Names);
        Assert.Equal(2, shown.Heard.Count);
    }

    [Fact]
    public void An_object_that_exists_on_every_machine_is_linked_and_outlives_the_session()
    {
        SceneObject here = new("statue"), there = new("statue");
        SceneObject visitor = new("visitor", here.Transform);
        visitor.Add<Figurine>();
        guest.Standing["statue of Borz"] = there;
        host.Server!.Adopt(here, Session.Statue, "statue of Borz");
        here.Get<Figurine>()!.Set(5, 20);
        Session.Until(() => there.Get<Figurine>() is { Now: 5 });
        guest.Stop();
        Game.Step();
        Assert.True(there.Active);
        here.Destroy();
        there.Destroy();
    }

    [Fact]
    public void A_player_in_one_scene_is_told_nothing_of_the_others()
    {
        Game.Register("Room", static _ => { });
        var room = host.Shown = Game.LoadBeside("Room")!;
        var visitor = Session.Join(host);
        Session.Until(() => host.Server!.Connections.Count == 3);
        var doll = Session.Body.Spawn(Vector3.Zero, Quaternion.Identity, room);
        doll.Add<Figurine>().Set(7, 9);
        host.Server!.Spawn(doll, Session.Doll);
        Session.Until(() => visitor.Likenesses().Length > 0 && guest.Likenesses().Length == 4);
        Assert.Equal(7, Assert.Single(visitor.Likenesses()).Now);
        visitor.Owner.DestroyNow();
        Game.Unload(room);
    }

    [Fact]
    public void Each_remote_call_reaches_only_its_receivers()
    {
        foreach (var one in host.Likenesses().Concat(guest.Likenesses())) one.Heard.Clear();
        Own(guest).Ask(1);
        Other(host).Answer(2);
        Own(host).Answer(3);
        Other(host).Shout(4);
        // These come from the wrong side, and must be ignored.
        Other(guest).Ask(5);
        Own(guest).Shout(6);
        Other(guest).Answer(7);
        Session.Until(() => Other(host).Heard.Count > 1 && Own(guest).Heard.Count > 1);
        Session.Wait();
        Assert.Equal(["shouted 4", "asked 1"], Other(host).Heard);
        Assert.Equal(["answered 2", "shouted 4"], Own(guest).Heard);
        Assert.Equal(["answered 3"], Own(host).Heard);
        Assert.Empty(Other(guest).Heard);
    }

    [Fact]
    public void A_body_follows_its_original_and_jumps_when_that_is_set_down_elsewhere()
    {
        var (walker, shown) = (Own(host), Other(guest));
        for (var i = 0; i < 60; i++)
        {
            walker.Transform.Position += new Vector3(0, 0, .05f);
            Game.Step();
            Thread.Sleep(1);
        }
        Session.Until(() => MathF.Abs(shown.Transform.Position.Z - 3) < .001f);
        walker.Get<NetworkTransform>()!.Teleport(new(0, 0, 1), Quaternion.Identity);
        List<float> places = [];
        Session.Until(() =>
        {
            places.Add(shown.Transform.Position.Z);
            return MathF.Abs(places[^1] - 1) < .001f;
        });
        Assert.DoesNotContain(places, static z => z is > 1.1f and < 2.9f);
    }

    [Fact]
    public void Destroyed_objects_and_those_of_a_leaving_player_vanish_on_all_machines()
    {
        Own(host).Owner.Destroy();
        Session.Until(() => guest.Likenesses().Length == 1);
        var third = Session.Join(host);
        Session.Until(() => guest.Likenesses().Length == 2 && third.Likenesses().Length == 2);
        var farewell = Stopwatch.StartNew();
        third.Stop();
        Session.Until(() => guest.Likenesses().Length == 1);
        Assert.Equal(["left 2"], host.Diary);
        Assert.Equal(["over"], third.Diary);
        third.Owner.Destroy();
        host.Stop();
        Assert.Equal("over", host.Diary[^1]);
        Session.Until(() => guest.Diary.Count == 1);
        // Without a word of those who leave, the others would notice it only after fifteen seconds.
        Assert.InRange(farewell.Elapsed.TotalSeconds, 0, 10);
        Assert.False(guest.IsOnline);
        Session.Until(() => guest.Likenesses().Length == 0);
    }

    [Theory]
    [InlineData("localhost", true)]
    [InlineData("no such host", false)]
    public void A_client_can_connect_to_a_host_by_name(string name, bool isThere)
    {
        var ended = false;
        ServerLink link = new(new() { IgnoresUnknown = true });
        link.Ended += _ => ended = true;
        link.Start(name, host.Port, "");
        Session.Until(() =>
        {
            link.Poll();
            return ended || link.Connection is not null;
        });
        Assert.Equal(isThere, link.Connection is not null);
        link.Stop();
    }

    [Fact]
    public void A_client_that_only_measures_traffic_creates_no_objects()
    {
        Dictionary<uint, string> shown = [];
        var (bytes, others) = (0, 0);
        Handlers handlers = new() { IgnoresUnknown = true };
        handlers.Register<SpawnMessage>((_, thing) => shown.Add(thing.Id, thing.Name));
        ServerLink counter = new(handlers);
        Connection.MessagePassed += Weigh;
        counter.Start("127.0.0.1", host.Port, "");
        Session.Until(() =>
        {
            counter.Poll();
            return shown.Count == 3;
        });
        Connection.MessagePassed -= Weigh;
        counter.Stop();
        Assert.Equal(["figurine 0", "figurine 1", "figurine 2"], shown.Values.Order());
        Assert.True(bytes > 100 && others >= 3);
        Session.Until(() => host.Server!.Connections.Count == 2);

        void Weigh(PassingMessage message)
        {
            if (message.IsIncoming && message.Line == counter.Connection) bytes += message.Size;
            else if (!message.IsIncoming && message.Is<SpawnMessage>(out _)) others++;
        }
    }

    [Fact]
    public void A_full_server_and_a_wrong_key_keep_clients_out()
    {
        host.MostConnections = 2;
        var third = Session.Join(host);
        Session.Until(() => third.Diary.Count == 1);
        Assert.Equal(Refusal.Full, third.Refusal);
        host.MostConnections = 3;
        (host.Key, third.Key) = ("own", "other");
        third.StartClient();
        Session.Until(() => third.Diary.Count == 2);
        Assert.Equal((Refusal.OtherKey, host.Key), (third.Refusal, third.ServerKey));
        Assert.Equal(2, host.Server!.Connections.Count);
        third.Owner.Destroy();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1000)]
    public void A_server_that_names_no_sensible_key_refuses_a_client_all_the_same(int bytes)
    {
        EventBasedLiteNetListener events = new();
        LiteNetManager old = new(events);
        events.ConnectionRequestEvent += asking =>
            asking.RejectForce([(byte)Refusal.OtherKey, .. asking.Data.AvailableBytes > 2 ? [] : new byte[bytes]]);
        old.Start();
        guest.Stop();
        guest.Diary.Clear();
        (guest.Port, guest.Key) = ((ushort)old.LocalPort, "other");
        guest.StartClient();
        Session.Until(() =>
        {
            old.PollEvents();
            return guest.Diary.Count == 1;
        });
        old.Stop();
        Assert.Equal((Refusal.OtherKey, ""), (guest.Refusal, guest.ServerKey));
    }

    [Fact]
    public void A_silent_client_takes_no_place_and_receives_no_game_data()
    {
        EventBasedLiteNetListener events = new();
        LiteNetManager mute = new(events);
        var connected = false;
        List<ushort> shown = [];
        events.PeerConnectedEvent += _ => connected = true;
        events.NetworkReceiveEvent += (_, data, _) => shown.Add(data.GetUShort());
        mute.Start();
        var peer = mute.Connect("127.0.0.1", host.Port, "")!;
        Session.Until(() =>
        {
            mute.PollEvents();
            return connected;
        });
        // Answering a question that was put to another player doesn't help either.
        WireWriter guess = new();
        Connection.Pack(guess, new HelloMessage(1));
        peer.Send(guess.Written, DeliveryMethod.ReliableOrdered);
        Session.Wait();
        mute.PollEvents();
        mute.Stop();
        // The server repeats its question until it gets an answer.
        Assert.All(shown, static mark => Assert.Equal(Codecs.Mark<ChallengeMessage>.Value, mark));
        Assert.Equal(2, host.Server!.Connections.Count);
    }

    /// <summary>Such a key would throw while the frame's messages are handled, and the rest of them would be lost.</summary>
    [Fact]
    public void A_client_with_a_malformed_key_is_refused_like_any_other()
    {
        EventBasedLiteNetListener events = new();
        LiteNetManager stranger = new(events);
        (DisconnectReason, int)? answer = null;
        events.PeerDisconnectedEvent += (_, why) => answer = (why.Reason, why.AdditionalData.AvailableBytes);
        stranger.Start();
        NetDataWriter word = new();
        word.PutBytesWithLength([0xc3, 0x28]);
        stranger.Connect("127.0.0.1", host.Port, word);
        Session.Until(() =>
        {
            stranger.PollEvents();
            return answer is not null;
        });
        stranger.Stop();
        // Clients of older versions don't understand more than one byte.
        Assert.Equal((DisconnectReason.ConnectionRejected, 1), answer);
    }

    [Fact]
    public void A_client_that_floods_the_host_is_disconnected()
    {
        Session.Until(() =>
        {
            // So many messages arrive within one frame, however slow the machine is.
            for (var i = 0; i < 4000; i++) guest.Client?.Connection?.Send(new HelloMessage(i), reliable: false);
            return guest.Diary.Count == 1;
        });
        Session.Until(() => host.Likenesses().Length == 1);
    }

    /// <summary>Messages for a player who doesn't confirm any would be kept as long as his connection lasts.</summary>
    [Fact]
    public void A_client_that_confirms_nothing_is_disconnected()
    {
        Vanish(JoinAsThird());
        for (var i = 0; i < 2000; i++) host.Server!.Connections[^1].Send(new StateMessage(1, new byte[900]));
        Clock.RealNow += 16;
        // The transport itself would notice only after as long a real time.
        Session.Wait();
        Assert.Equal(2, host.Server!.Connections.Count);
    }

    /// <summary>Messages lost during the silence would otherwise be repeated only after as long a wait.</summary>
    [Fact]
    public void A_silence_does_not_raise_the_measured_round_trip_time()
    {
        Vanish(JoinAsThird(), since: 2.3);
        Assert.InRange(host.Server!.Connections[^1].RoundTrip, .1f, .7f);
    }

    /// <summary>Guests are shown by that clock when a blow will land.</summary>
    [Fact]
    public void A_message_that_was_held_up_does_not_turn_back_a_clients_clock()
    {
        Session.Until(() => guest.Client!.Connection is not null);
        // The first ones still count fully.
        foreach (var late in (ReadOnlySpan<int>)[0, 0, 0, 1])
        {
            WireWriter beat = new();
            Connection.Pack(beat, new TimeMessage(Clock.RealNow - late));
            guest.Client!.Handlers.Deliver(guest.Client.Connection!, beat.Written.ToArray());
        }
        Assert.Equal(host.Time, guest.Time, .3);
    }

    /// <summary>Everybody would be shown where he was before, and leap ahead in the next frame.</summary>
    [Fact]
    public void Places_that_were_held_up_once_do_not_turn_back_what_a_client_shows()
    {
        var client = guest.Client!;
        Session.Until(() => client.Connection is not null);
        Clock.RealNow += 1;
        Hear(late: 0);
        Clock.RealNow += 1;
        Hear(late: .4);
        Hear(late: .2);
        Assert.Equal(Clock.RealNow, client.Heard, .01);

        // Where all messages come in bursts, places are shown later, so that everybody still moves evenly.
        for (var i = 0; i < 20; i++)
        {
            Clock.RealNow += .2;
            Hear(late: .2);
        }
        Assert.Equal(Clock.RealNow - .2, client.Heard, .01);

        void Hear(double late)
        {
            WireWriter news = new();
            Connection.Pack(news, new MoveMessage(Own(guest).Identity.NetId, Clock.RealNow - late, 0, Vector3.UnitX, Quaternion.Identity, 1));
            client.Handlers.Deliver(client.Connection!, news.Written.ToArray());
        }
    }

    [Fact]
    public void A_player_whose_address_changes_plays_on()
    {
        using BadLine way = new();
        var traveller = Session.Join(host, way.LeadTo(host.Port));
        Session.Until(() => traveller.Likenesses().Length == 3);
        way.Move();
        Own(traveller).Ask(7);
        Session.Until(() => host.Likenesses().Any(static one => one.Heard.Contains("asked 7")));
        Own(host).Shout(8);
        Session.Until(() => traveller.Likenesses().Any(static one => one.Heard.Contains("shouted 8")));
        // By now he has also answered the question that the host asks at a new address. Otherwise he would be disconnected later.
        Own(traveller).Ask(9);
        Session.Until(() => host.Likenesses().Any(static one => one.Heard.Contains("asked 9")));
        Clock.RealNow += 4;
        Session.Wait();
        Assert.Empty(traveller.Diary);
        traveller.Owner.DestroyNow();
    }

    /// <summary>
    /// A stranger could pretend to be a player whose address has changed. He gets the new question, but has never heard the first one.
    /// </summary>
    [Fact]
    public void A_stranger_cant_take_over_a_players_connection()
    {
        using BadLine way = new();
        var third = JoinAsThird(way.LeadTo(host.Port));
        third.PingInterval = 50;
        way.Move();
        // He answers in time, but wrongly.
        Clock.FixedFrameSeconds = Clock.FixedDelta;
        Session.Until(() =>
        {
            third.PollEvents();
            return host.Server!.Connections.Count == 2;
        });
        third.Stop();
    }

    /// <summary>The host gives up a crashed player's old connection only after many seconds, during which it would hold his seat.</summary>
    [Fact]
    public void A_crashed_player_can_rejoin_a_full_session()
    {
        host.MostConnections = 3;
        var third = JoinAsThird();
        var back = Session.Join(host);
        Session.Until(() => back.Diary.Count == 1);
        Assert.Equal(Refusal.Full, back.Refusal);
        Vanish(third, since: 2.3);
        back.StartClient();
        Session.Until(() => back.Likenesses().Length == 3);
        Assert.Equal((3, "left 2"), (host.Server!.Connections.Count, host.Diary.Single()));
        Assert.True(guest.IsOnline);
        back.Owner.DestroyNow();
    }

    [Theory]
    [MemberData(nameof(Nonsense))]
    public void A_client_that_sends_invalid_data_is_disconnected(byte[] data)
    {
        guest.Client!.Connection!.SendPacked(data, reliable: true);
        Session.Until(() => guest.Diary.Count == 1);
        Session.Until(() => host.Likenesses().Length == 1);
        Assert.Equal(3, Own(host).Now);
        Assert.True(host.IsOnline);
    }

    /// <summary>Ends a player's connection without a word, as a crash does, and waits until he has been silent for the given seconds.</summary>
    private static void Vanish(LiteNetManager player, double since = 0)
    {
        player.Stop(sendDisconnectMessages: false);
        var silent = Stopwatch.StartNew();
        while (silent.Elapsed.TotalSeconds < since) Session.Wait();
    }

    private LiteNetManager JoinAsThird(ushort? door = null)
    {
        EventBasedLiteNetListener events = new();
        LiteNetManager third = new(events);
        events.NetworkReceiveEvent += (peer, data, _) =>
        {
            WireReader asked = new(data.GetRemainingBytes().AsMemory(sizeof(ushort)));
            if (asked.Left != sizeof(long)) return;
            WireWriter word = new();
            Connection.Pack(word, new HelloMessage(asked.Long()));
            peer.Send(word.Written, DeliveryMethod.ReliableOrdered);
        };
        third.Start();
        third.Connect("127.0.0.1", door ?? host.Port, "");
        Session.Until(() =>
        {
            if (host.Server!.Connections.Count < 3) third.PollEvents();
            return host.Server.Connections.Count == 3;
        });
        return third;
    }

    public static TheoryData<byte[]> Nonsense()
    {
        static byte[] Packed<T>(T message)
        {
            WireWriter to = new();
            Connection.Pack(to, message);
            return to.Written.ToArray();
        }

        return new((byte[][])
        [
            [1],
            [1, 2, 3, 4],
            // Only a server may create and change objects.
            Packed(new StateMessage(1, new byte[] { 0, 1, 7 })),
            // The figurine of another player, a part that doesn't exist, a call that doesn't exist, a call that only the server may
            // make, and arguments that end too early or too late.
            Packed(new CallMessage(1, 0, 0, new byte[] { 2 })),
            Packed(new CallMessage(2, 9, 0, new byte[] { 2 })),
            Packed(new CallMessage(2, 0, 9, new byte[] { 2 })),
            Packed(new CallMessage(2, 0, 1, new byte[] { 2 })),
            Packed(new CallMessage(2, 0, 0, Array.Empty<byte>())),
            Packed(new CallMessage(2, 0, 0, new byte[] { 2, 2 })),
            // A value that breaks the game's own rules.
            Packed(new CallMessage(2, 0, 0, new byte[] { 1 })),
            // A length of four billion bytes.
            [.. Packed(new CallMessage(2, 0, 0, Array.Empty<byte>()))[..^1], 255, 255, 255, 255, 15],
        ]);
    }
}
