using System.Numerics;
using Battlefield.Forces;
using Domain.Combat.Projectiles;
using Engine;
using Varrow.EngineRuntime;

namespace Bench;

/// <summary>Shows how each kind of missile flies over 40 m, and which of a row of dummies it hits.</summary>
internal static class RangeBench
{
    private const int Dummies = 9;

    public static void Run()
    {
        Clock.FixedFrameSeconds = 1 / 60f;
        BattleArena arena = null!;
        Game.Register("Range", _ => arena = new SceneObject("Arena").Add<BattleArena>());
        foreach (var flight in new[]
        {
            ProjectileFlightProfile.Base, ProjectileFlightProfile.Variant, ProjectileFlightProfile.Cannonball,
            ProjectileFlightProfile.Trebuchet,
        })
        {
            Game.Load("Range");
            Game.Step();
            arena.Crowd.Settle(new(new(-60, -60), new(120, 120), static (_, _) => 0));
            var dummies = Enumerable.Range(0, Dummies).Select(static i => Dummy(new(40, 0, 1.5f * (i - Dummies / 2)))).ToArray();
            Shoot(flight, dummies);
        }
    }

    private static void Shoot(ProjectileFlightProfile flight, Fighter[] dummies)
    {
        var shot = new SceneObject("Missile").Add<Projectile>();
        shot.Flight = flight;
        shot.Initialize(30, dummies[Dummies / 2].Target.Receiver, ProjectileSource.Tower);
        var (highest, frames) = (0f, 0);
        for (; shot != null; frames++)
        {
            highest = MathF.Max(highest, shot.Transform.Position.Y);
            Game.Step();
        }
        var hits = dummies.Where(static dummy => dummy.Health.CurrentHealth < 100)
            .Select(static dummy => $"{dummy.Transform.Position.Z:0.0}: -{100 - dummy.Health.CurrentHealth}");
        Console.WriteLine($"  {flight.Id,-24} {frames / 60f:0.00} s, {highest:0.0} m high, hits at {string.Join(", ", hits)}");
    }

    private static Fighter Dummy(Vector3 place)
    {
        var made = SceneObject.CreateInactive("Dummy");
        made.Transform.Position = place;
        made.Add<TeamMembership>().InitialTeam = CombatTeam.Enemy;
        var fighter = made.Add<Fighter>();
        made.SetActive(true);
        fighter.EnterArena();
        return fighter;
    }
}
