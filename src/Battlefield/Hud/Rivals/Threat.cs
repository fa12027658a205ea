using Battlefield.Forces;

namespace Battlefield.Hud;

/// <summary>Gathers people who set out for the same thing, so that one call tells of all of them.</summary>
internal sealed class Threat(Village home)
{
    /// <summary>Seconds in which those who set out together are counted, and until the next call for others.</summary>
    private const float Gathering = .8f, Silence = 10;

    private readonly HashSet<Warrior> told = [];
    private readonly List<Warrior> untold = [];
    private int coming;
    private double callAt = double.PositiveInfinity, calledAt = double.NegativeInfinity;

    /// <summary>Somebody is on his way. It has to be said of each at every look.</summary>
    public void Add(Warrior man)
    {
        coming++;
        if (!told.Contains(man)) untold.Add(man);
    }

    /// <summary>
    /// When it is time to tell of people of whom nobody has heard: how many are on their way by now, and the nearest of the new ones. Whoever
    /// hears of one more must not take him for the only one.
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
