using System.Numerics;
using Harness.Capture;
using Harness.Roguelike;

namespace Harness.Soak;

/// <summary>Checks what must always be true in a run: where bodies stand, what they can do, and what the game says about them.</summary>
internal static class RunChecks
{
    /// <summary>
    /// Metres that feet may sink into the ground, and share of both their widths that two bodies must keep between their middles.
    /// </summary>
    private const float MaxSink = .4f, MinSpacingShare = .4f;

    private static readonly Collider[] NearColliders = new Collider[32];

    private static readonly Dictionary<Foe, Vector3> LastFoePositions = [];

    private static Vector3 lastHeroPosition;

    public static readonly (string Name, Action<Findings> Ask)[] All =
    [
        ("bodies", Bodies),
        ("the dead", Dead),
        ("the hero", Hero),
        ("waves", Waves),
        ("foes", Foes),
        ("bars", Bars),
        ("pages", Pages),
        ("texts", Texts),
    ];

    private static bool IsFighting => RunPages.State == RunState.Playing && Clock.Delta > 0;

    /// <summary>Checks that living bodies stand on the ground, in no wall and not in one another.</summary>
    private static void Bodies(Findings findings)
    {
        if (!IsFighting || Find.First<ArenaMapDirector>() is not { } arena) return;
        var bodies = Find.All<CharacterBody>();
        for (var i = 0; i < bodies.Length; i++)
        {
            var body = bodies[i];
            if (!IsAlive(body)) continue;
            var feet = body.Transform.Position;
            var where = $"at {feet.Format(1)}, {arena.ToArena(feet).Format(1)} in the arena";
            if (feet.Y < arena.ArenaFrame.Position.Y - MaxSink) findings.Add($"{body.Name} stands in the ground", rounds: 3, where);
            if (!body.IsGrounded && !Cast.Sphere(feet + Vector3.UnitY, .3f, -Vector3.UnitY, 1, out _, triggers: false))
                findings.Add($"{body.Name} hangs in the air", rounds: 8, where);
            if (WallAround(body) is { } wall) findings.Add($"{body.Name} stands in {wall}", rounds: 8, where);
            for (var k = i + 1; k < bodies.Length; k++)
                if (IsAlive(bodies[k])
                    && Ground.Distance(bodies[k].Transform.Position, feet) < MinSpacingShare * (ScaledRadius(body) + ScaledRadius(bodies[k])))
                    findings.Add($"{body.Name} stands in {bodies[k].Name}", rounds: 8, where);
        }
    }

    private static float ScaledRadius(CharacterBody body) => body.Radius * body.Transform.Scale.X;

    private static bool IsAlive(Component body) => body.Get<CombatTargetComponent>() is { IsAlive: true };

    /// <summary>Returns the name of a solid thing within the inner half of a body, or null.</summary>
    private static string? WallAround(CharacterBody body)
    {
        var (feet, radius, height) = (body.Transform.Position, .5f * ScaledRadius(body), body.Height * body.Transform.Scale.Y);
        var count = Overlap.Capsule(
            feet + Vector3.UnitY * (radius + .5f), feet + Vector3.UnitY * MathF.Max(height - radius, radius + .5f), radius, NearColliders,
            triggers: false);
        foreach (var collider in NearColliders.AsSpan(0, count))
            if (collider.Owner.GetInParents<CombatTargetComponent>() == null && !collider.Ignores(body)) return collider.Name;
        return null;
    }

    private static void Dead(Findings findings)
    {
        foreach (var foe in Find.All<Foe>())
            if (foe.IsDead && (foe.IsWindingUp || foe.IsAttacking)) findings.Add($"the dead {foe.Name} strikes", rounds: 2);
        foreach (var hero in Find.All<PlayerController>())
            if (hero.IsDead && (hero.IsAttacking || hero.IsGuarding)) findings.Add($"the dead {hero.Name} strikes or guards", rounds: 2);
    }

    /// <summary>Checks that a living hero gets somewhere or strikes while foes live.</summary>
    private static void Hero(Findings findings)
    {
        var hero = RunPages.Fighter;
        if (hero == null) return;
        var position = hero.Transform.Position;
        if (Vector3.Distance(position, lastHeroPosition) < .1f && !hero.IsAttacking && !hero.IsGuarding
            && Array.Exists(Find.All<Foe>(), static foe => !foe.IsDead))
            findings.Add("the hero neither walks nor strikes", rounds: 20);
        lastHeroPosition = position;
    }

    /// <summary>Checks that a wave counts the foes who are there, and that it ends.</summary>
    private static void Waves(Findings findings)
    {
        if (!IsFighting || HarnessModes.IsAny || Find.First<WaveManager>() is not { } waves) return;
        var countedFoes = waves.AliveCount - waves.PendingCount;
        // Waves don't count ambushers, nor thralls who have changed sides.
        var hostileFoes = Find.All<Foe>().Count(static foe => foe.Kind != FoeKind.Abrek && foe is not ThrallWarrior { HasChangedSides: true });
        if (countedFoes > hostileFoes) findings.Add("a wave waits for foes who aren't there", rounds: 5);
        if (countedFoes < hostileFoes) findings.Add("foes are there whom no wave counts", rounds: 5);
        if (waves.AliveCount > 0) findings.Add($"wave {waves.WaveNumber} doesn't end", rounds: 400);
    }

    /// <summary>Checks that a foe who is far from his target gets nearer to it.</summary>
    private static void Foes(Findings findings)
    {
        if (!IsFighting) return;
        foreach (var foe in Find.All<Foe>())
        {
            var position = foe.Transform.Position;
            if (!foe.IsDead && !foe.IsWindingUp && !foe.IsAttacking && foe.Target is var target && target != null
                && Ground.Distance(position, target.Position) > 5 && LastFoePositions.TryGetValue(foe, out var lastPosition)
                && Vector3.Distance(position, lastPosition) < .1f)
                findings.Add($"{foe.Name} {foe.Id} stands still", rounds: 20);
            LastFoePositions[foe] = position;
        }
        foreach (var removedFoe in LastFoePositions.Keys.Where(static foe => foe == null).ToArray()) LastFoePositions.Remove(removedFoe);
    }

    /// <summary>Checks that health bars are shown for living bodies only.</summary>
    private static void Bars(Findings findings)
    {
        foreach (var bar in Find.All<WoundBar>())
            if (bar.Transform.ChildCount > 0 && bar.Transform.Children[0].Owner.Active
                && bar.Owner.GetInParents<HealthComponent>() is not { IsDead: false })
                findings.Add($"the dead {bar.Transform.Root.Name} has a health bar", rounds: 2);
    }

    /// <summary>Checks that only one page is open at a time, and that time stands still only behind a page.</summary>
    private static void Pages(Findings findings)
    {
        var state = RunPages.State;
        if (state == RunState.Paused && BoonsView.IsOpen) findings.Add("the map is open in a pause", rounds: 2);
        if (RunPages.IsFighting && Clock.Scale == 0) findings.Add("time stands still in a fight", rounds: 3);
        if (state == RunState.Paused && Clock.Scale > 0 && !RoguelikeNetworkManager.IsNetworkActive)
            findings.Add("time goes on in a pause", rounds: 2);
    }

    /// <summary>Checks that in a window of usual size all texts can be read, in every language.</summary>
    private static void Texts(Findings findings)
    {
        if (Screen.Width < 1280 || Screen.Height is < 720 or > 1200 || Find.First<RoguelikeHUD>() is not { } hud) return;
        foreach (var flaw in TextFlaws.Find(hud.CanvasRect)) findings.Add($"{flaw} [{UiLocalization.Language.Code()}]", rounds: 3);
    }
}
