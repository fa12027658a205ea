using Battlefield.Economy;
using Battlefield.Forces;

namespace Battlefield.Hud;

/// <summary>
/// All who are on their way into one village, and what becomes of them: whoever gets in burns a house and is gone with it, so that nobody
/// sees whether he has fallen. Nobody gets into a rival's tower.
/// </summary>
internal sealed class Raid(Component goal)
{
    /// <summary>Metres from the village at which they are as good as there.</summary>
    private const float Close = 45;

    /// <summary>Seconds in which nothing more happens before it is told how it went.</summary>
    private const float Quiet = 1.5f;

    private readonly HashSet<Warrior> people = [];
    private int burnt, fallen;
    private float changedAt;
    private bool isClose;

    public void Add(Warrior man) => people.Add(man);

    /// <summary>What is new since the last look; nothing most of the time.</summary>
    public RaidNews? Look(float now)
    {
        var before = burnt;
        people.RemoveWhere(man => HasLeft(man, now));
        if (people.Count == 0) isClose = false;
        if (before == 0 && burnt > 0) return new(RaidStage.Burning, people.Count);
        if (burnt + fallen > 0 && (burnt > 0 || people.Count == 0) && now >= changedAt + Quiet)
        {
            RaidNews told = new(RaidStage.Over, 0, burnt, fallen, burnt * (goal.Get<Plunder>().OrNull()?.Gold ?? 0));
            (burnt, fallen) = (0, 0);
            return told;
        }
        if (isClose || First().OrNull() is not { } first || DistanceOf(first) > Close) return null;
        isClose = true;
        return new(RaidStage.Close, people.Count) { First = first };
    }

    private Warrior? First() => people.MinBy(DistanceOf);

    private float DistanceOf(Warrior man) => Ground.Distance(man.Transform.Position, goal.Transform.Position);

    private bool HasLeft(Warrior man, float now)
    {
        if (man == null) burnt++;
        else if (!man.IsAlive) fallen++;
        else return man.Destination.OrNull()?.Owner != goal.Owner;
        changedAt = now;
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
