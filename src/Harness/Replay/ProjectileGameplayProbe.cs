using System.Globalization;
using System.Numerics;
using System.Text;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Content.Strongholds.Siege;
using Harness.Battlefield;

namespace Harness.Replay;

/// <summary>
/// Proves that something shoots and how its shot harms: four men stand before it, one of them its friend. It saves a picture of the
/// shot in the air, one of where it strikes, what became of the four, and whom else it met, for passers-by may draw it.
/// </summary>
public sealed class ProjectileGameplayProbe
{
    private const float Patience = 20;

    /// <summary>Who stands how far from the aim, and whether he is on the shooter's side.</summary>
    private static readonly (string Name, float Away, bool IsAlly)[] Places =
        [("primary", 0, false), ("splash", 2, false), ("outside", 5, false), ("ally", -2, true)];

    private readonly string weapon, directory;
    private readonly Component source;
    private readonly SimulationSpawnComponent[] spawners;

    /// <summary>To his targets, who stand within reach: that is shorter in the dark.</summary>
    private readonly float distance;

    private readonly List<Vector3> origins = [];
    private readonly SortedSet<string> struck = new(StringComparer.Ordinal);
    private SceneObject? launched;
    private string shot = "";
    private int impacts;

    private ProjectileGameplayProbe(string weapon, string path, string directory)
    {
        (this.weapon, this.directory) = (weapon, directory);
        if (weapon == "boss")
        {
            var guard = Guard();
            (source, distance) = (guard, MathF.Min(14, guard.EffectiveAttackRange - 1));
        }
        else
        {
            source = ReplaySurvey.Single<Tower>(path);
            distance = Guns().Select(static gun => gun.AttackRange - 1).Append(24).Min();
        }
        var arms = source is Tower ? Guns().Select(static gun => gun.Owner) : [source.Owner];
        spawners = [.. arms.Select(SimulationSpawnComponent.Ensure)];
    }

    /// <summary>Two throws are wanted of an engine that throws, one shot of anything else.</summary>
    private int Wanted => weapon == "cannons" ? 2 : 1;

    /// <param name="weapon">"boss", "cannons" for what a tower throws, or "ballista".</param>
    /// <param name="path">The tower's; a guard is found without it.</param>
    public static IEnumerator<Wait> Observe(string weapon, string path, string directory) =>
        new ProjectileGameplayProbe(weapon, path, directory).Play();

    /// <summary>A guard who shoots; a boss before the others.</summary>
    private static Enemy Guard() => Find.All<Enemy>().Where(static foe => foe.IsStationaryGuard && !foe.IsDead && foe.ProjectileTemplate is not null)
        .OrderByDescending(static foe => foe.Get<Boss>() != null).ThenBy(static foe => foe.Name, StringComparer.Ordinal).FirstOrDefault().OrNull()
        ?? throw new InvalidOperationException("Nobody who shoots guards a place here.");

    private IEnumerable<DeckWeapon> Guns()
    {
        var kind = weapon == "ballista" ? ArtilleryMechanism.Ballista : ArtilleryMechanism.Trebuchet;
        return source.Owner.GetAllInChildren<DeckWeapon>(includeInactive: true)
            .Where(gun => gun.Get<ArtilleryWeaponAnimation>() is { } works && works.Mechanism == kind);
    }

    private IEnumerator<Wait> Play()
    {
        var pace = Clock.Scale;
        SceneObject root = new("Projectile gameplay probe targets");
        foreach (var spawner in spawners) spawner.Spawned += Notice;
        try
        {
            Clock.Scale = 3;
            var aim = source.Transform.Position + Vector3.UnitX * distance;
            ReplaySurvey.Rig.FocusOn((source.Transform.Position + aim) / 2);
            yield return Wait.RealSeconds(.5f);
            var targets = Places.Select(place => Stand(root, place.Name, aim + Vector3.UnitZ * place.Away, place.IsAlly)).ToArray();
            var deadline = Clock.RealNow + Patience;
            while (origins.Count < Wanted)
            {
                if (Clock.RealNow > deadline) throw new TimeoutException(Silence());
                yield return Wait.Frame;
            }
            (Clock.Scale, shot) = (1, launched!.Name);
            yield return Wait.Seconds(.12f);
            yield return Wait.For(Photograph("flight"));
            Clock.Scale = .25f;
            while (impacts < Wanted)
            {
                if (Clock.RealNow > deadline) throw new TimeoutException($"{weapon} never impacted.");
                yield return Wait.Frame;
            }
            yield return Wait.Seconds(.08f);
            yield return Wait.For(Photograph("impact"));
            var report = Report(aim, targets);
            File.WriteAllText(Path.Combine(directory, $"{weapon}-combat.txt"), report);
            Log.Info($"Projectile gameplay probe: {report}");
        }
        finally
        {
            foreach (var spawner in spawners)
                if (spawner != null) spawner.Spawned -= Notice;
            root.Destroy();
            Clock.Scale = pace;
        }
    }

    private void Notice(Template template, SceneObject made)
    {
        if (made.Get<Projectile>() is not { } missile) return;
        origins.Add(made.Transform.Position);
        if (launched == null) launched = made;
        missile.ImpactOccurred += _ => Count(missile);
    }

    /// <summary>Notes whom it was meant for and who stands in its blast.</summary>
    private void Count(Projectile missile)
    {
        impacts++;
        if (missile.Target.OrNull() is { } meant) struck.Add(meant.Name);
        if (!missile.Flight.HasAreaDamage || BattleArena.Of(missile).OrNull() is not { } arena) return;
        List<CombatTargetComponent> near = [];
        arena.Find(missile.Goal, (float)missile.Flight.AreaRadius, near);
        var own = source.Get<CombatTargetComponent>()!.Team;
        struck.UnionWith(near.Where(other => other.IsHostileTo(own)).Select(static other => other.Name));
    }

    private IEnumerator<Wait> Photograph(string moment)
    {
        Clock.Scale = 0;
        yield return Wait.For(ReplayFrameCapture.Draw());
        ReplayFrameCapture.Capture(Path.Combine(directory, $"{weapon}-{moment}.png"));
    }

    private Fighter Stand(SceneObject root, string name, Vector3 at, bool isAlly)
    {
        var shootsForFoes = source.Get<CombatTargetComponent>()!.IsHostileTo(CombatTeam.Team1);
        return Target.Stand($"Projectile probe {name}", at, shootsForFoes == isAlly ? CombatTeam.Enemy : CombatTeam.Team1, root.Transform);
    }

    private string Silence()
    {
        var profile = source.Get<ShotFigures>().OrNull();
        var guns = source is Tower ? string.Join("; ", Guns().Select(static gun =>
            $"{gun.Name}: active={gun.IsActiveAndEnabled}, shot={gun.ProjectileTemplate?.Name}")) : "";
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{weapon} never launched a projectile. team={profile?.OwnerTeam}, enabled={profile?.CombatEnabled}, range={profile?.AttackRange}, "
            + $"period={profile?.AttackPeriod}; {guns}");
    }

    private string Report(Vector3 aim, Fighter[] targets)
    {
        StringBuilder text = new();
        Say("source", ReplaySurvey.PathOf(source.Transform));
        Say("projectile", shot);
        Say("sourcePosition", Place(source.Transform.Position));
        Say("targetPosition", Place(aim));
        Say("shots", $"{origins.Count}");
        Say("origins", string.Join("; ", origins.Select(Place)));
        Say("impacts", $"{impacts}");
        Say("struck", string.Join("; ", struck));
        for (var i = 0; i < targets.Length; i++)
            Say($"{Places[i].Name}Health", targets[i].Health.CurrentHealth.ToString(CultureInfo.InvariantCulture));
        return $"{text}";

        void Say(string key, string value) => text.Append(key).Append('=').Append(value).Append('\n');

        static string Place(Vector3 at) => string.Create(CultureInfo.InvariantCulture, $"({at.X:0.00}, {at.Y:0.00}, {at.Z:0.00})");
    }
}
