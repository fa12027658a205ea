using Battlefield.Casting;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>What the machines of a match share, and what each thing has to say there.</summary>
internal static class SharedKinds
{
    /// <summary>Stands for somebody who plays.</summary>
    public static readonly Template Seat = new("Seat", static seat => seat.Add<SeatWire>());

    /// <summary>A kind's place is its number on the wire. Those without a body stand in the arena from the start.</summary>
    private static readonly NetworkTemplate[] Kinds =
    [
        new(null, static match => match.Add<MatchWire>()),
        new(null, static village => village.Add<VillageWire>()),
        new(null, static stronghold =>
        {
            stronghold.Add<StrongholdWire>();
            stronghold.Add<DeckWire>();
        }),
        new(Seat, static _ => { }),
        new(Abilities.Thicket, static region => region.Add<RegionWire>()),
        new(Abilities.Artillery, static _ => { }),
        .. Troops.Warriors.Select(static trade => new NetworkTemplate(trade.Template, static man =>
        {
            Embody(man);
            man.Add<WarriorWire>();
        })),
        .. Troops.Foes.Values.Select(static foe => new NetworkTemplate(foe, Embody)),
    ];

    public static void List(Dictionary<byte, NetworkTemplate> into)
    {
        for (byte i = 0; i < Kinds.Length; i++) into.Add(i, Kinds[i]);
    }

    /// <summary>Null for what each machine makes for itself.</summary>
    public static byte? NumberOf(Template template) =>
        Array.FindIndex(Kinds, kind => ReferenceEquals(kind.Body, template)) is >= 0 and var found ? (byte)found : null;

    /// <summary>Everything that stands in an arena on all machines, with the name that all have for it.</summary>
    public static IEnumerable<(byte Kind, string Name, SceneObject Thing)> Standing(ArenaMatch match)
    {
        yield return (0, "match", match.Owner);
        List<WarriorDestination> places = [];
        match.Owner.Scene.Find(places);
        foreach (var place in places)
            if (KindOf(place.Owner) is { } kind) yield return (kind, place.SceneId.ToString(), place.Owner);
    }

    private static byte? KindOf(SceneObject place) =>
        place.Get<Village>() != null ? (byte)1 : place.Get<Stronghold>() != null ? (byte)2 : null;

    private static void Embody(SceneObject body)
    {
        body.Add<NetworkTransform>();
        body.Add<FighterWire>();
        // Before it wakes, or it would take its own way for a frame.
        if (SceneSimulation.IsFollowing(body.Transform)) ClientSimulation.DisableSimulationBehaviours(body);
    }
}
