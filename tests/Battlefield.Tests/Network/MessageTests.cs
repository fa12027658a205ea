using Application.Game.Lobby;
using Application.Match.Remote;
using Battlefield.Economy;
using Battlefield.Network;
using Engine.Networking;

namespace Battlefield.Tests.Network;

public sealed class MessageTests
{
    /// <summary>No two parts of a message here are equal, so one that is read in the place of another is noticed.</summary>
    [Fact]
    public void Messages_between_machines_are_read_as_they_were_written()
    {
        MatchMessages.Register();
        Travels(new MatchPass(6, "ticket", true, "a challenge", "Aslan", "PvPArena", 9));
        Travels(new MatchPass(6, "ticket", false));
        Travels(new PlacesMessage(true, false, [new(2, "slot", "bot.2", true, false) { Name = "Zara" }]));
        Travels(new PlacesMessage(false, true, [new(3, "slot", "murat", false, true)]));
    }

    [Fact]
    public void A_new_warrior_foe_or_buff_needs_a_new_protocol()
    {
        Dictionary<byte, NetworkTemplate> shared = [];
        SharedKinds.List(shared);
        Assert.True(
            (shared.Count, DefaultBuffs.Buffs.Count) == (14, 16),
            "Machines with other versions don't know what is new, so raise MatchMessages.Protocol, and then the numbers here.");
    }

    private static void Travels<T>(T message)
    {
        WireWriter to = new();
        Codecs.Of<T>().Write(to, message);
        WireReader from = new(to.Written.ToArray());
        Assert.Equivalent(message, Codecs.Of<T>().Read(from), strict: true);
        from.End();
    }
}
