namespace Roguelike.Feel;

/// <summary>A standing fire basket. A heavy blow knocks it over, and its coals burn where they fall.</summary>
public sealed class Brazier : Component
{
    /// <summary>Metres that a brazier may stand from the place that the host reports.</summary>
    private const float RelayReach = 3.5f;

    /// <summary>Degrees by which a brazier tips over.</summary>
    private const float FallAngle = 78;

    /// <summary>Metres by which a fallen brazier is lowered.</summary>
    private const float SinkDepth = .28f;

    /// <summary>Metres from the brazier to the place where its coals burn.</summary>
    private const float SpillAhead = .9f;

    /// <summary>Metres from the brazier within which a light, and within which flames and sparks, are its own.</summary>
    private const float LightReach = 1.2f, FlameReach = .6f;

    private static readonly List<Brazier> Standing = [];

    private bool toppled;

    /// <summary>Knocks over all braziers near a blow, away from it, and returns how many fell.</summary>
    public static int ToppleNear(Vector3 impact, float radius)
    {
        var fallen = 0;
        for (var i = Standing.Count - 1; i >= 0; i--)
        {
            var brazier = Standing[i];
            var away = Ground.Flat(brazier.Transform.Position - impact);
            if (away.Length() > radius) continue;
            brazier.Topple(away);
            fallen++;
        }
        return fallen;
    }

    /// <summary>Knocks over the brazier that has fallen on the host.</summary>
    public static void ToppleAt(Vector3 point)
    {
        var brazier = NearestStanding(point, RelayReach);
        if (brazier != null) brazier.Topple(brazier.Transform.Position - point);
    }

    /// <summary>Returns where the fallen braziers lie, and in which direction each one fell.</summary>
    public static IEnumerable<(Vector3 At, float Yaw)> Fallen() => Find.All<Brazier>(includeInactive: true)
        .Where(static brazier => brazier.toppled).Select(static brazier => (brazier.Transform.Position, Ground.Yaw(brazier.Transform.Forward)));

    /// <summary>Lays down a brazier that had fallen before this machine joined.</summary>
    public static void ShowFallen(Vector3 point, float yaw)
    {
        Nearest<Brazier> nearest = new(point, RelayReach);
        foreach (var brazier in Find.All<Brazier>(includeInactive: true))
            if (!brazier.toppled) nearest.Weigh(brazier, brazier.Transform.Position);
        var found = nearest.Found;
        if (found != null) found.Fall(Ground.Toward(yaw));
    }

    /// <summary>Whether a light, a flame or a spark belongs to a brazier that has fallen.</summary>
    public static bool HasFallen(Component part) =>
        part.Owner.GetInParents<Brazier>(includeInactive: true).OrNull() is { toppled: true } brazier && part.Owner != brazier.Owner;

    public static Brazier? NearestStanding(Vector3 from, float maxRange)
    {
        Nearest<Brazier> nearest = new(from, maxRange);
        foreach (var brazier in Standing) nearest.Weigh(brazier, brazier.Transform.Position);
        return nearest.Found;
    }

    protected override void OnEnable()
    {
        if (!toppled) Standing.Add(this);
    }

    protected override void OnDisable() => Standing.Remove(this);

    /// <summary>Puts out the brazier's light and flames. Called before it falls, while they still stand over its bowl.</summary>
    private void PutOut(Vector3 at)
    {
        // Only the fires are searched, since drifting motes or the beacon of a chest may be as near.
        var fires = (Transform.Parent.OrNull() ?? Transform).Owner;
        foreach (var light in fires.GetAllInChildren<Light>(includeInactive: true))
            if (Ground.DistanceSquared(light.Transform.Position, at) <= LightReach * LightReach) light.Enabled = false;
        foreach (var fire in fires.GetAllInChildren<ParticleSystem>(includeInactive: true))
        {
            if (Ground.DistanceSquared(fire.Transform.Position, at) > FlameReach * FlameReach) continue;
            fire.Stop();
            // An arena without fires disables the brazier. When a later arena enables it again, it must not burn.
            fire.PlaysWhenEnabled = false;
        }
    }

    private void Fall(Vector3 direction)
    {
        toppled = true;
        Standing.Remove(this);
        var at = Transform.Position;
        PutOut(at);
        Transform.Place(at - new Vector3(0, SinkDepth, 0), Rotations.Look(direction) * Rotations.About(Vector3.UnitX, FallAngle));
    }

    private void Topple(Vector3 away)
    {
        var direction = Ground.Heading(away, Transform.Forward);
        var at = Transform.Position;
        Fall(direction);
        var spill = Ground.Flat(at + direction * SpillAhead);
        HazardPatch.Spawn(spill, radius: 1.9f, damagePerTick: 4, lifetime: 14);
        JuiceKit.SlamDust(spill, 1.1f);
        DamagePopup.SpawnText(at + new Vector3(0, 1.4f, 0), "COALS SPILL", new(1, .6f, .25f));
        CoopFx.Send(CoopFx.Kind.Slam, spill);
        // The place lies on the side of the blow, so that the brazier falls in the same direction on all machines.
        CoopFx.Send(CoopFx.Kind.BrazierToppled, at - .2f * direction, reliable: true);
        Log.Info("[Roguelike] brazier toppled");
        AmbientLife.CoalScatter(spill);
    }
}
