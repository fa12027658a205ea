using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>Tells guests the state of a village, what it owns and earns, and what has been bought for it.</summary>
[OnlyOne]
public sealed class VillageWire : NetworkBehaviour
{
    /// <summary>Seconds between two checks of what has been bought.</summary>
    private const float BuffCheckInterval = .25f;

    /// <summary>
    /// Seconds after which guests are told again how long buffs still run, since a match on a busy machine runs more slowly than their
    /// clocks.
    /// </summary>
    private const float BuffUpdateInterval = 2;

    private readonly List<BuffStateSnapshot> running = [];
    private readonly List<int> bought = [];
    private readonly Synced<float> health, income;
    private readonly Synced<int> gold;
    private readonly Synced<Vector3> spawnPosition;
    private readonly Synced<VillageFavours> buffs;
    private readonly Synced<Participant> leader;
    private readonly Synced<VillageFate> fate;
    private Village village = null!;
    private ArenaMatch match = null!;
    private double nextBuffCheck, nextBuffUpdate;

    public VillageWire()
    {
        health = Share(0f, (_, now) => Health.SetCurrentAndMaxHealth(now, Health.MaxHealth));
        gold = Share(0, (_, now) => Purse.SetResources(now));
        income = Share(0f, (_, now) => Purse.ApplyReplicatedIncome(now));
        spawnPosition = Share(Vector3.Zero, (_, now) => village.ApplyReplicatedWarriorSpawnPosition(now));
        buffs = Share(VillageFavours.None, (_, now) =>
        {
            Buffs.ApplyReplicatedPurchaseCounts(now.Bought);
            Buffs.ApplyReplicatedActiveBuffs(now.Running);
        });
        leader = Share(Participant.Nobody, (_, now) => match.SetParticipant(match.PlaceOf(village), now));
        fate = Share(VillageFate.Stands, (_, now) => match.SetFate(match.PlaceOf(village), now));
    }

    private HealthComponent Health => Get<HealthComponent>()!;

    private VillagePurse Purse => village.Purse!;

    private VillageBuffs Buffs => village.VillageBuffs!;

    protected override void OnCreate() => (village, match) = (Get<Village>()!, Owner.Scene.First<ArenaMatch>()!);

    protected override void OnServerStart() => Publish();

    protected override void OnLateUpdate()
    {
        if (IsServer) Publish();
    }

    private void Publish()
    {
        Purse.TryGetProductionPerSecond(out var rate);
        (health.Value, gold.Value) = (Health.CurrentHealth, (int)Math.Min(Purse.CurrentResources, int.MaxValue));
        (income.Value, spawnPosition.Value) = (rate, village.ActiveWarriorSpawnPosition);
        var place = match.PlaceOf(village);
        // A returning player only knows how long his buffs ran when they began, so they are sent again.
        var hasReturned = (leader.Value.Presence, match.Participants[place].Presence) is (Presence.Lost, Presence.Here);
        (leader.Value, fate.Value) = (match.Participants[place], match.Fates[place]);
        if (Clock.RealNow < nextBuffCheck && !hasReturned) return;
        nextBuffCheck = Clock.RealNow + BuffCheckInterval;
        Buffs.SnapshotActiveBuffs(running);
        Buffs.SnapshotPurchaseCounts(bought);
        var isDue = running.Count > 0 && Clock.RealNow >= nextBuffUpdate;
        if (!hasReturned && !isDue && buffs.Value.Matches(running, bought)) return;
        nextBuffUpdate = Clock.RealNow + BuffUpdateInterval;
        buffs.Value = new([.. running], [.. bought]);
    }
}

/// <summary>The buffs that run in a village, and how many of each kind it has bought.</summary>
internal sealed record VillageFavours(BuffStateSnapshot[] Running, int[] Bought)
{
    public static readonly VillageFavours None = new([], []);

    /// <summary>Whether no buff has begun, ended or been bought since. The time that has passed doesn't count.</summary>
    public bool Matches(List<BuffStateSnapshot> running, List<int> bought) =>
        Running.Select(static one => one.BuffIndex).SequenceEqual(running.Select(static one => one.BuffIndex)) && Bought.SequenceEqual(bought);
}
