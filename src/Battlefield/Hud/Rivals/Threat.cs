using Battlefield.Forces;

namespace Battlefield.Hud;

/// <summary>Gathers people who set out for the same thing, so that one call tells of all of them.</summary>
internal sealed class Threat
{
    /// <summary>Seconds in which those who set out together are counted, and until the next call for others.</summary>
    private const float Gathering = .8f, Silence = 10;

    private readonly List<Warrior> coming = [];
    private float callAt = float.PositiveInfinity, calledAt = float.NegativeInfinity;

    public void Add(Warrior man) => coming.Add(man);

    /// <summary>Those of whom nobody has been told, when it is time to.</summary>
    public Warrior[] Call(float now)
    {
        coming.RemoveAll(static man => man == null || !man.IsAlive);
        if (coming.Count == 0) callAt = float.PositiveInfinity;
        else if (callAt == float.PositiveInfinity) callAt = MathF.Max(now + Gathering, calledAt + Silence);
        if (now < callAt) return [];
        (calledAt, callAt) = (now, float.PositiveInfinity);
        Warrior[] all = [.. coming];
        coming.Clear();
        return all;
    }
}
