namespace Battlefield.Forces;

/// <summary>
/// Leads a fighter who strikes by hand up to the walls of a building. They count as within his reach some metres before, where he would
/// strike the air.
/// </summary>
public sealed class StepToWalls
{
    /// <summary>Metres that he goes on once the walls are within his reach, and that he keeps from them in any case.</summary>
    private const float Length = 1.6f, Least = .2f;

    /// <summary>Seconds in which he gets going, and the share of his speed below which others or the walls then hold him up.</summary>
    private const float StartSeconds = .3f, LeastProgress = .5f;

    private CombatObjectiveComponent? building;
    private double begunAt;
    private bool isOver;

    /// <summary>Goes on toward a building within reach. Returns false once he stands at its walls, or as near as he can get.</summary>
    public bool Continue(Fighter fighter, CombatObjectiveComponent objective, float reach)
    {
        var (walker, now) = (fighter.Walker, SceneSimulation.Time(fighter));
        if (building != objective) (building, begunAt, isOver) = (objective, now, false);
        isOver |= objective.DistanceFrom(walker.Position) <= MathF.Max(reach - Length, Least)
            || now > begunAt + StartSeconds && walker.Velocity.Length() < LeastProgress * walker.Speed;
        if (isOver) return false;
        fighter.Rest();
        (walker.Stopped, walker.LookTarget) = (false, null);
        walker.Velocity = Ground.Direction(walker.Position, objective.Target.Position) * walker.Speed;
        return true;
    }

    /// <summary>Lets him go up to the walls anew, since they are no longer within his reach.</summary>
    public void Reset() => building = null;
}
