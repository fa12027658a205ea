using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;
using Content.Strongholds.Marks;

namespace Harness.Lobby.Walk;

// Checks that the rings which show a tower's range lie on the ground, neither in the air nor turned to the camera.
public sealed partial class LobbyWalk
{
    /// <summary>Metres above the ground between which a line neither sinks in nor hovers.</summary>
    private const float MinLineHeight = .05f, MaxLineHeight = .6f;

    private static RangeRing[] Rings => Find.All<RangeRing>();

    /// <summary>
    /// Raises a tower with siege engines and selects it, so that one ring shows the range of its arrows and another that of its
    /// engines.
    /// </summary>
    private IEnumerator<Wait> LookAtRanges()
    {
        var commander = Game.Scene.First<Commander>()!;
        var tower = Find.All<Tower>().First(tower => tower.OwnerVillage == commander.LocalVillage);
        tower.Level.SetLevel(4);
        tower.Level.ApplyCurrentLevel();
        commander.View.Show(tower.Transform.Position);
        commander.SelectDestination(tower.Get<WarriorDestination>());
        yield return Wait.For(Until(static () => Rings.Length > 1, "the ranges of a tower"));
        var ground = commander.View.Ground!;
        foreach (var line in Rings.Select(static ring => ring.Get<LineRenderer>()!))
        {
            if (line.Plane != System.Numerics.Vector3.UnitY) throw new InvalidOperationException("A range isn't drawn flat on the ground.");
            foreach (var point in line.Points)
                if (point.Y - ground.On(point.X, point.Z).Y is < MinLineHeight or > MaxLineHeight)
                    throw new InvalidOperationException($"A range leaves the ground at {point.Format()}.");
        }
        yield return Wait.For(Look("pvp-tower-range-render"));
        commander.ClearSelection();
    }
}
