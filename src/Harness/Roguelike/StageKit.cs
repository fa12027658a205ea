using System.Numerics;

namespace Harness.Roguelike;

/// <summary>Clears a stage in the first arena, and places actors on it.</summary>
internal static class StageKit
{
    private const float HeroHealth = 100_000, LargePropSize = 8;

    /// <summary>Where a hero stands to be filmed. At <see cref="FoeHeroMark"/> he faces a foe.</summary>
    public static readonly Vector3 HeroMark = new(-6, 0, -4), FoeHeroMark = new(6, 0, -4);

    /// <summary>Ends the waves, sends the kinsmen away, hides small things on the stage, and lets a script control the hero.</summary>
    public static ScriptedCommands Prepare(RunDriver driver)
    {
        var hero = driver.Hero;
        var arena = Find.First<ArenaMapDirector>();
        if (arena != null) arena.BuildForWave(1);
        ScriptedCommands commands = new();
        hero.CommandSource = commands;
        hero.Health!.SetCurrentAndMaxHealth(HeroHealth, HeroHealth);
        hero.SetCameraFacing(0);
        Empty(driver);
        driver.Pictures.DrawsAll = false;
        driver.LogEvent($"anim stage: {ClearArea(new(0, 0, -5), new(16, 0, 9))} props hidden on the stage");
        return commands;
    }

    /// <summary>
    /// Adds a component to the scene that looks at bodies once they are posed. The driver can't do that itself: it outlasts its scene,
    /// and so is updated before it.
    /// </summary>
    public static T AddObserver<T>()
        where T : Component, new() => new SceneObject(typeof(T).Name).Add<T>();

    /// <summary>Ends the waves and hides the kinsmen, so that the hero stands alone.</summary>
    public static void Empty(RunDriver driver)
    {
        driver.Controller!.Waves!.StopRoutines();
        foreach (var ally in Find.All<AllyFollower>()) ally.Owner.SetActive(false);
    }

    public static void Place(Component actor, Vector3 place, Vector3 facing) =>
        ArenaMapDirector.MoveBody(actor, place, Rotations.Look(Ground.Flat(facing)));

    /// <summary>Adds a foe as strong as in a first wave, some metres before the hero, who turns to him.</summary>
    public static SceneObject SpawnFoe(RunDriver driver, Template kind, float distance)
    {
        Place(driver.Hero, FoeHeroMark, -Vector3.UnitX);
        var foe = kind.Spawn(FoeHeroMark - Vector3.UnitX * distance, Rotations.Look(Vector3.UnitX));
        if (kind == FighterTemplates.Giant) foe.Get<Foe>()!.Configure(health: 110, damage: 22, speed: 2.4f);
        else if (kind == FighterTemplates.Thrall) foe.Get<Foe>()!.Configure(health: 40, damage: 12, speed: 3.6f);
        else if (kind == FighterTemplates.Slinger) foe.Get<Foe>()!.Configure(health: 30, damage: 8, speed: 3.2f);
        if (Enum.TryParse<GiantRegalia.Kind>(Switches.Regalia.Text, ignoreCase: true, out var worn)) foe.Get<GiantRegalia>().OrNull()?.Wear(worn);
        return foe;
    }

    /// <summary>
    /// Places two giants and two thralls before a hero in the middle. They stand still, so that all measurements and pictures have the
    /// same foes.
    /// </summary>
    public static void PlaceFourFoes()
    {
        foreach (var (kind, at) in new[]
        {
            (FighterTemplates.Giant, new Vector3(-1.6f, 0, 5.2f)), (FighterTemplates.Giant, new(2.2f, 0, 6.8f)),
            (FighterTemplates.Thralls[0], new(-3.4f, 0, 3.2f)), (FighterTemplates.Thralls[1], new(3.2f, 0, 2.8f)),
        })
            SetBrain(kind.Spawn(at, Rotations.Look(-at)), on: false);
        SnapCamera();
    }

    /// <summary>Lets a foe act, or only stand there.</summary>
    public static void SetBrain(SceneObject foe, bool on)
    {
        if (foe.Get<Foe>() is { } behaviour) behaviour.Enabled = on;
    }

    /// <summary>Adds a thrall who stands still and survives every blow.</summary>
    public static SceneObject SpawnDummy(Vector3 place, Vector3 facing)
    {
        var dummy = Stage.AddDummy(place, 1e7f, facing).Owner;
        dummy.Name = "StripDummy";
        return dummy;
    }

    /// <summary>Deals a plain blow after some seconds, from the striker's side or, without one, from the front.</summary>
    public static IEnumerator<Wait> Strike(SceneObject victim, float damage, float delaySeconds, SceneObject? striker = null)
    {
        yield return Wait.Seconds(delaySeconds);
        if (victim == null || victim.Get<DamageReceiverComponent>() is not { } receiver) yield break;
        receiver.ApplyDamage(new(damage));
        var direction = striker != null ? victim.Transform.Position - striker.Transform.Position : -victim.Transform.Forward;
        victim.Get<KnockbackReceiver>().OrNull()?.ApplyKnockback(Ground.Flat(direction).Unit(), .6f);
    }

    /// <summary>Runs actions at given seconds from now.</summary>
    public static IEnumerator<Wait> Script(params (float At, Action Do)[] timedActions)
    {
        var start = Clock.Now;
        foreach (var (seconds, act) in timedActions)
        {
            while (Clock.Now - start < seconds) yield return Wait.Frame;
            act();
        }
    }

    /// <summary>Waits until a condition is true, or this many seconds have passed.</summary>
    public static IEnumerator<Wait> Until(Func<bool> condition, float maxSeconds)
    {
        for (var until = Clock.Now + maxSeconds; !condition() && Clock.Now < until;) yield return Wait.Frame;
    }

    public static void SnapCamera()
    {
        var camera = Find.First<ThirdPersonCamera>();
        if (camera != null) camera.SnapBehindTarget();
    }

    /// <summary>Hides small things around a place, and lets bodies pass through them. Returns how many it hid.</summary>
    /// <param name="halfExtents">Metres from the middle to the edges.</param>
    public static int ClearArea(Vector3 middle, Vector3 halfExtents)
    {
        var hidden = 0;
        // A hidden thing could still be broken by a blow, and its planks would fly out of nothing, so breakable ones are switched off.
        foreach (var breakable in Breakable.Live.ToArray())
            if (Vector3.Abs(breakable.Transform.Position - middle) is var offset && offset.X < halfExtents.X && offset.Z < halfExtents.Z)
                breakable.Owner.SetActive(false);
        foreach (var renderer in Find.All<Renderer>())
        {
            var (offset, size) = (Vector3.Abs(renderer.Bounds.Centre - middle), renderer.Bounds.Extents * 2);
            // Particles, drops and marks belong to what happens on the stage.
            if (!renderer.Enabled || renderer is BatchRenderer || offset.X >= halfExtents.X || offset.Z >= halfExtents.Z
                || size.X >= LargePropSize || size.Z >= LargePropSize
                || renderer.Owner.GetInParents<CombatTargetComponent>() != null) continue;
            renderer.Enabled = false;
            hidden++;
            for (var ancestor = renderer.Transform; ancestor != null; ancestor = ancestor.Parent)
                if (ancestor.Owner.Get<Collider>() is { } collider and not CharacterBody && collider.Bounds.Extents.X * 2 < LargePropSize)
                    collider.Enabled = false;
        }
        return hidden;
    }
}
