using Battlefield.Forces;

namespace Battlefield.Hud;

/// <summary>Gathers warriors who set out against the same kind of target, so that one warning covers all of them.</summary>
internal sealed class Threat(Village home)
{
    /// <summary>Seconds in which warriors who set out together are counted, and least seconds between two warnings.</summary>
    private const float Gathering = .8f, Silence = 10;

    private readonly HashSet<Warrior> told = [];
    private readonly List<Warrior> untold = [];
    private int coming;
    private double callAt = double.PositiveInfinity, calledAt = double.NegativeInfinity;

    /// <summary>Counts a warrior who is on his way. Must be called for each of them before every <see cref="Call"/>.</summary>
    public void Add(Warrior man)
    {
        coming++;
        if (!told.Contains(man)) untold.Add(man);
    }

    /// <summary>
    /// Returns a warning when it is time for one about new warriors: how many are on their way by now, and the nearest of the new ones.
    /// The number includes warriors of earlier warnings, so that a late one isn't taken for the only one.
    /// </summary>
    public (int People, Warrior First)? Call(double now)
    {
        (int, Warrior)? call = null;
        if (untold.Count == 0) callAt = double.PositiveInfinity;
        else if (callAt == double.PositiveInfinity) callAt = Math.Max(now + Gathering, calledAt + Silence);
        if (now >= callAt)
        {
            (calledAt, callAt) = (now, double.PositiveInfinity);
            call = (coming, untold.MinBy(man => Ground.Distance(man.Transform.Position, home.Transform.Position))!);
            told.RemoveWhere(static man => man == null);
            told.UnionWith(untold);
        }
        untold.Clear();
        coming = 0;
        return call;
    }
}
