using System.Diagnostics.CodeAnalysis;

namespace Roguelike.Run;

/// <summary>Finds the foes of a fighter. Distances are measured over the ground.</summary>
public static class Hostiles
{
    public static bool AreHostile([NotNullWhen(true)] CombatTargetComponent? candidate, CombatTargetComponent fighter) =>
        candidate != null && candidate.IsAlive && candidate.IsHostileTo(fighter.Team);

    /// <summary>Whether a body is a giant's, to which some blows do less and some more.</summary>
    public static bool IsGiant(Component? body) => FoeKind.Of(body) is { IsGiant: true };

    /// <summary>Returns the nearest foe who isn't hidden, or null.</summary>
    public static CombatTargetComponent? Nearest(Vector3 from, CombatTargetComponent fighter, float within = float.PositiveInfinity)
    {
        Nearest<CombatTargetComponent> nearest = new(from, within);
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
            if (AreHostile(candidate, fighter) && !Stealth.Hides(candidate)) nearest.Weigh(candidate, candidate.Position);
        return nearest.Found;
    }

    public static int Count(Vector3 from, CombatTargetComponent fighter, float within)
    {
        var count = 0;
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
            if (AreHostile(candidate, fighter) && Ground.DistanceSquared(candidate.Position, from) <= within * within) count++;
        return count;
    }
}
