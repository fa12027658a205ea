using Battlefield.Economy;
using Battlefield.Forces;

namespace Battlefield.Hud;

/// <summary>
/// All who are on their way to burn one village or to storm one tower, and what becomes of them. Whoever gets into a village burns a house and
/// is gone with it, so that nobody sees whether he has fallen; nobody gets into a rival's tower.
/// </summary>
internal sealed class Raid
{
    /// <summary>Metres from the village at which they are as good as there.</summary>
    private const float Close = 45;

    /// <summary>Seconds in which nothing more happens before it is told how it went.</summary>
    private const float Quiet = 1.5f;

    private readonly HashSet<Warrior> people = [];
    private readonly Predicate<Warrior> hasLeft;
    private int burnt, fallen;
    private double changedAt;
    private bool isClose;

    /// <param name="holder">Whose it is, as long as this lasts.</param>
    public Raid(WarriorDestination goal, Village holder) => (Goal, Holder, hasLeft) = (goal, holder, HasLeft);

    public WarriorDestination Goal { get; }

    public Village Holder { get; }

    public void Add(Warrior man) => people.Add(man);

    /// <summary>Nobody knows what has become of whoever isn't there any more.</summary>
    public void ForgetVanished() => people.RemoveWhere(static man => man == null);

    /// <summary>What is new since the last look; nothing most of the time.</summary>
    public RaidNews? Look(double now)
    {
        if (people.Count + burnt + fallen == 0) return null;
        var before = (burnt, fallen);
        people.RemoveWhere(hasLeft);
        if ((burnt, fallen) != before) changedAt = now;
        if (people.Count == 0) isClose = false;
        if (before.burnt == 0 && burnt > 0) return new(RaidStage.Burning, people.Count);
        if (burnt + fallen > 0 && (burnt > 0 || people.Count == 0) && now >= changedAt + Quiet)
        {
            RaidNews told = new(RaidStage.Over, 0, burnt, fallen, burnt * (Goal.Get<Plunder>().OrNull()?.Gold ?? 0));
            (burnt, fallen) = (0, 0);
            return told;
        }
        if (isClose || First().OrNull() is not { } first || DistanceOf(first) > Close) return null;
        isClose = true;
        return new(RaidStage.Close, people.Count) { First = first };
    }

    private Warrior? First()
    {
        Warrior? first = null;
        foreach (var man in people)
            if (first is null || DistanceOf(man) < DistanceOf(first)) first = man;
        return first;
    }

    private float DistanceOf(Warrior man) => Ground.Distance(man.Transform.Position, Goal.Transform.Position);

    private bool HasLeft(Warrior man)
    {
        if (man == null) burnt++;
        else if (!man.IsAlive) fallen++;
        else return man.Destination != Goal;
        return true;
    }
}

/// <summary>How far people have come who set out to burn a village.</summary>
public enum RaidStage
{
    /// <summary>They are almost there.</summary>
    Close,

    /// <summary>The first house burns.</summary>
    Burning,

    /// <summary>Nobody of them is left, or at least it goes no further.</summary>
    Over,
}

/// <summary>What has become of people who set out to burn a village.</summary>
/// <param name="People">How many are still on their way.</param>
/// <param name="Gold">What the burnt houses have brought whoever sent them.</param>
public readonly record struct RaidNews(RaidStage Stage, int People, int Burnt = 0, int Fallen = 0, int Gold = 0)
{
    /// <summary>Whoever of them is nearest, while they are on their way.</summary>
    public Warrior? First { get; init; }
}
