using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>The objects that the machines of a match share, and the components that send their state.</summary>
internal static class SharedKinds
{
    /// <summary>Template of the object that stands for a player.</summary>
    public static readonly Template Seat = new("Seat", static seat => seat.Add<SeatWire>());

    /// <summary>Positions in <see cref="Kinds"/> of what stands in the arena from the start.</summary>
    private const byte MatchKind = 0, VillageKind = 1, StrongholdKind = 2;

    /// <summary>
    /// The position of a kind in this list is its number in messages. Kinds without a template stand in the arena from the start.
    /// </summary>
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
        new(AbilityTemplates.Thicket, static region => region.Add<RegionWire>()),
        new(AbilityTemplates.Artillery, static _ => { }),
        .. BattleTemplates.Warriors.Select(static trade => new NetworkTemplate(trade.Template, static man =>
        {
            AddFighterWires(man);
            man.Add<WarriorWire>();
        })),
        .. BattleTemplates.Foes.Values.Select(static foe => new NetworkTemplate(foe, AddFighterWires)),
    ];

    public static void List(Dictionary<byte, NetworkTemplate> into)
    {
        for (byte i = 0; i < Kinds.Length; i++) into.Add(i, Kinds[i]);
    }

    /// <summary>Returns the number of a template, or null if each machine creates such objects for itself.</summary>
    public static byte? NumberOf(Template template) =>
        Array.FindIndex(Kinds, kind => ReferenceEquals(kind.Body, template)) is >= 0 and var found ? (byte)found : null;

    /// <summary>Returns everything that stands in an arena on all machines, with the name that they all use for it.</summary>
    public static IEnumerable<(byte Kind, string Name, SceneObject Thing)> Standing(ArenaMatch match)
    {
        yield return (MatchKind, "match", match.Owner);
        List<WarriorDestination> places = [];
        match.Owner.Scene.Find(places);
        foreach (var place in places)
            if (KindOf(place.Owner) is { } kind) yield return (kind, place.SceneId.ToString(), place.Owner);
    }

    private static byte? KindOf(SceneObject place) =>
        place.Get<Village>() != null ? VillageKind : place.Get<Stronghold>() != null ? StrongholdKind : null;

    private static void AddFighterWires(SceneObject body)
    {
        body.Add<NetworkTransform>();
        body.Add<FighterWire>();
        // This comes before the body's first frame, in which it would otherwise walk by itself.
        if (SceneSimulation.IsInReplica(body.Transform)) ClientSimulation.DisableSimulationBehaviours(body);
    }
}
