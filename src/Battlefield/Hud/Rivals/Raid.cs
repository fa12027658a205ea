using Battlefield.Economy;
using Battlefield.Forces;

namespace Battlefield.Hud;

/// <summary>
/// Follows all warriors on their way to burn one village, or to storm one tower or camp. A warrior who gets into a village burns a
/// house and vanishes with it, so one who has vanished counts as a burnt house. None ever gets into a rival's tower.
/// </summary>
internal sealed class Raid
{
    /// <summary>Metres from the target within which the warriors count as almost there.</summary>
    private const float CloseDistance = 45;

    /// <summary>
    /// Seconds without further events before the outcome is reported, and the same while more warriors are almost there. They come in one
    /// after another, and would otherwise count as several raids. Warriors who arrive after a longer gap are announced anew.
    /// </summary>
    private const float QuietSeconds = 1.5f, FollowedSeconds = 8;

    private readonly HashSet<Warrior> people = [], arrived = [];
    /// <summary>Calls <see cref="CountIfLeft"/>. It is created only once, since the raid is checked in every frame.</summary>
    private readonly Predicate<Warrior> countIfLeft;
    private int burnt, fallen;
    private double changedAt, arrivedAt = double.NegativeInfinity;

    /// <param name="holder">The village that owns the target, as long as the raid lasts.</param>
    public Raid(WarriorDestination goal, Village holder) => (Goal, Holder, countIfLeft) = (goal, holder, CountIfLeft);

    public WarriorDestination Goal { get; }

    public Village Holder { get; }

    public void Add(Warrior man) => people.Add(man);

    /// <summary>Forgets warriors who have vanished, if it can't be known what became of them.</summary>
    public void ForgetVanished() => people.RemoveWhere(static man => man == null);

    /// <summary>Returns the news since the last call; mostly there is none, and null is returned.</summary>
    public RaidNews? Look(double now)
    {
        if (people.Count + burnt + fallen == 0) return null;
        var before = (burnt, fallen);
        people.RemoveWhere(countIfLeft);
        if ((burnt, fallen) != before) changedAt = now;
        arrived.IntersectWith(people);
        if (people.Count == 0) arrivedAt = double.NegativeInfinity;
        if (before.burnt == 0 && burnt > 0) return new(RaidStage.Burning, people.Count);
        if (burnt + fallen > 0 && (burnt > 0 || people.Count == 0) && now >= changedAt + (IsAnyoneNear() ? FollowedSeconds : QuietSeconds))
        {
            RaidNews outcome = new(RaidStage.Over, 0, burnt, fallen, burnt * (Goal.Get<Plunder>().OrNull()?.Gold ?? 0));
            (burnt, fallen) = (0, 0);
            return outcome;
        }
        return FindArrival(now).OrNull() is { } first ? new(RaidStage.Close, people.Count) { Nearest = first } : null;
    }

    /// <summary>
    /// Returns the first warrior of a group that comes near the target, and null for those who follow him. Earlier attackers, who may
    /// still be fighting at the gate, don't count.
    /// </summary>
    private Warrior? FindArrival(double now)
    {
        Warrior? first = null;
        foreach (var man in people)
            if (IsNear(man) && arrived.Add(man) && (first is null || DistanceOf(man) < DistanceOf(first))) first = man;
        if (first is null) return null;
        var isFollower = now < arrivedAt + FollowedSeconds;
        arrivedAt = now;
        return isFollower ? null : first;
    }

    private bool IsAnyoneNear()
    {
        foreach (var man in people)
            if (IsNear(man)) return true;
        return false;
    }

    private bool IsNear(Warrior man) => DistanceOf(man) <= CloseDistance;

    private float DistanceOf(Warrior man) => Ground.Distance(man.Transform.Position, Goal.Transform.Position);

    /// <summary>Whether a warrior no longer belongs to the raid. If he has burnt a house or fallen, this counts it.</summary>
    private bool CountIfLeft(Warrior man)
    {
        if (man == null) burnt++;
        else if (!man.IsAlive) fallen++;
        else return man.Destination != Goal;
        return true;
    }
}

/// <summary>The stages of a raid.</summary>
public enum RaidStage
{
    /// <summary>The first warriors of a group are almost at their target.</summary>
    Close,

    /// <summary>The first house burns.</summary>
    Burning,

    /// <summary>No warrior of the raid is left, or no more houses have burned for a while.</summary>
    Over,
}

/// <summary>News of a raid.</summary>
/// <param name="People">Number of warriors who are still on their way.</param>
/// <param name="Gold">Gold that the burnt houses have brought the attacker.</param>
public readonly record struct RaidNews(RaidStage Stage, int People, int Burnt = 0, int Fallen = 0, int Gold = 0)
{
    /// <summary>The first warrior of the group that is almost there; only set in the stage <see cref="RaidStage.Close"/>.</summary>
    public Warrior? Nearest { get; init; }
}
