using Battlefield.Forces;

namespace Battlefield.Hud;

/// <summary>Gathers warriors who set out against the same kind of target, so that one warning covers all of them.</summary>
internal sealed class Threat(Village home)
{
    /// <summary>Seconds in which warriors who set out together are counted, and least seconds between two warnings.</summary>
    private const float GatherSeconds = .8f, WarningInterval = 10;

    private readonly HashSet<Warrior> announced = [];
    private readonly List<Warrior> unannounced = [];
    private int coming;
    private double warnAt = double.PositiveInfinity, warnedAt = double.NegativeInfinity;

    /// <summary>Counts a warrior who is on his way. Must be called for each of them before every <see cref="TakeWarning"/>.</summary>
    public void Add(Warrior man)
    {
        coming++;
        if (!announced.Contains(man)) unannounced.Add(man);
    }

    /// <summary>
    /// Returns a warning when it is time for one about new warriors: how many are on their way by now, and the nearest of the new ones.
    /// The number includes warriors of earlier warnings, so that a late one isn't taken for the only one.
    /// </summary>
    public (int People, Warrior First)? TakeWarning(double now)
    {
        (int, Warrior)? warning = null;
        if (unannounced.Count == 0) warnAt = double.PositiveInfinity;
        else if (warnAt == double.PositiveInfinity) warnAt = Math.Max(now + GatherSeconds, warnedAt + WarningInterval);
        if (now >= warnAt)
        {
            (warnedAt, warnAt) = (now, double.PositiveInfinity);
            warning = (coming, unannounced.MinBy(man => Ground.Distance(man.Transform.Position, home.Transform.Position))!);
            announced.RemoveWhere(static man => man == null);
            announced.UnionWith(unannounced);
        }
        unannounced.Clear();
        coming = 0;
        return warning;
    }
}
