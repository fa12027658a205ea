using System.Globalization;
using System.Numerics;
using System.Text;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Content.Strongholds.Siege;
using Harness.Battlefield;

namespace Harness.Replay;

/// <summary>
/// Proves that a weapon shoots, and whom its shots harm. Four fighters stand before it, one of them on its side. It photographs a shot
/// in the air and one that strikes, and reports the health of the four.
/// </summary>
public sealed class ProjectileGameplayProbe
{
    /// <summary>Real seconds for all shots and impacts. The trebuchet of the highest towers shoots only every 50 game seconds.</summary>
    private const float Patience = 60;

    /// <summary>The four targets, with the metres from where the weapon aims, and whether they are on its side.</summary>
    private static readonly (string Name, float Away, bool IsAlly)[] Places =
        [("primary", 0, false), ("splash", 2, false), ("outside", 5, false), ("ally", -2, true)];

    private readonly string weapon, directory;
    private readonly Component source;
    private readonly SimulationSpawnComponent[] spawners;

    /// <summary>Metres from the weapon to its targets. They stand within its reach, which is shorter in the dark.</summary>
    private readonly float distance;

    private readonly List<Vector3> origins = [];
    private SceneObject? firstProjectile;
    private string projectileName = "";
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

    /// <summary>Number of shots to wait for: two of an engine that throws, one of anything else.</summary>
    private int WantedShots => weapon == "cannons" ? 2 : 1;

    /// <param name="weapon">"boss", "cannons" for a tower's engine that throws, or "ballista".</param>
    /// <param name="path">Path of the tower. A boss is found without it.</param>
    public static IEnumerator<Wait> Observe(string weapon, string path, string directory) =>
        new ProjectileGameplayProbe(weapon, path, directory).Play();

    /// <summary>Returns a guard who shoots, and a boss if there is one.</summary>
    private static Enemy Guard() => Find.All<Enemy>().Where(static foe => foe.IsStationaryGuard && !foe.IsDead && foe.ProjectileTemplate is not null)
        .OrderByDescending(static foe => foe.Get<Boss>() != null).ThenBy(static foe => foe.Name, StringComparer.Ordinal).FirstOrDefault().OrNull()
        ?? throw new InvalidOperationException("No stronghold here is guarded by a shooter.");

    private IEnumerable<DeckWeapon> Guns()
    {
        var kind = weapon == "ballista" ? ArtilleryMechanism.Ballista : ArtilleryMechanism.Trebuchet;
        return source.Owner.GetAllInChildren<DeckWeapon>(includeInactive: true)
            .Where(gun => gun.Get<ArtilleryWeaponAnimation>() is { } works && works.Mechanism == kind);
    }

    private IEnumerator<Wait> Play()
    {
        var speedBefore = Clock.Scale;
        SceneObject root = new("Projectile gameplay probe targets");
        foreach (var spawner in spawners) spawner.Spawned += NoteProjectile;
        try
        {
            Clock.Scale = 3;
            var aim = source.Transform.Position + Vector3.UnitX * distance;
            ReplaySurvey.Rig.FocusOn((source.Transform.Position + aim) / 2);
            yield return Wait.RealSeconds(.5f);
            var targets = Places.Select(place => AddTarget(root, place.Name, aim + Vector3.UnitZ * place.Away, place.IsAlly)).ToArray();
            // Where trees stand, targets give way to them. The weapon shoots at whoever is nearest then.
            var nearest = Array.IndexOf(targets, targets[..^1].MinBy(one => Vector3.DistanceSquared(one.Transform.Position, source.Transform.Position)));
            (targets[0], targets[nearest]) = (targets[nearest], targets[0]);
            var deadline = Clock.RealNow + Patience;
            while (origins.Count < WantedShots)
            {
                if (Clock.RealNow > deadline) throw new TimeoutException(DescribeMissingShot());
                yield return Wait.Frame;
            }
            (Clock.Scale, projectileName) = (1, firstProjectile!.Name);
            yield return Wait.Seconds(.12f);
            yield return Wait.For(Photograph("flight"));
            Clock.Scale = .25f;
            while (impacts < WantedShots)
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
                if (spawner != null) spawner.Spawned -= NoteProjectile;
            root.Destroy();
            Clock.Scale = speedBefore;
        }
    }

    private void NoteProjectile(Template template, SceneObject spawned)
    {
        if (spawned.Get<Projectile>() is not { } missile) return;
        origins.Add(spawned.Transform.Position);
        if (firstProjectile == null) firstProjectile = spawned;
        missile.ImpactOccurred += _ => impacts++;
    }

    private IEnumerator<Wait> Photograph(string moment)
    {
        Clock.Scale = 0;
        yield return Wait.For(ReplayFrameCapture.Draw());
        ReplayFrameCapture.Capture(Path.Combine(directory, $"{weapon}-{moment}.png"));
    }

    private Fighter AddTarget(SceneObject root, string name, Vector3 position, bool isAlly)
    {
        var isWeaponHostile = source.Get<CombatTargetComponent>()!.IsHostileTo(CombatTeam.Team1);
        var team = isWeaponHostile == isAlly ? CombatTeam.Enemy : CombatTeam.Team1;
        return TrainingDummy.Spawn($"Projectile probe {name}", position, team, root.Transform);
    }

    private string DescribeMissingShot()
    {
        var profile = source.Get<ShotStats>().OrNull();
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
        Say("projectile", projectileName);
        Say("sourcePosition", source.Transform.Position.Format());
        Say("targetPosition", aim.Format());
        Say("shots", $"{origins.Count}");
        Say("origins", string.Join("; ", origins.Select(static place => place.Format())));
        Say("impacts", $"{impacts}");
        for (var i = 0; i < targets.Length; i++)
            Say($"{Places[i].Name}Health", targets[i].Health.CurrentHealth.ToString(CultureInfo.InvariantCulture));
        return $"{text}";

        void Say(string key, string value) => text.Append(key).Append('=').Append(value).Append('\n');
    }
}
