namespace Roguelike.Foes;

/// <summary>A ring of fire that spreads over the ground. Its front burns each hero once, unless he rolls through it.</summary>
public sealed class FireRingWave : Component
{
    /// <summary>Metres a second at which a boss's ring spreads. Guests' machines show it at the same speed.</summary>
    public const float BossSpeed = 9;

    /// <summary>Metres behind the front within which it still burns.</summary>
    private const float FrontDepth = 1.1f;

    private const int FlameCount = 48;

    private static readonly List<FireRingWave> Active = [];

    private readonly HashSet<CombatTargetComponent> heroesPassed = [];
    private CombatTargetComponent? owner;
    private readonly Transform[] flames = new Transform[FlameCount];
    private MeshRenderer? glow;
    private float reach, speed, damage, burn, radius;

    /// <param name="owner">The attacker, or null for a ring that hurts no hero.</param>
    /// <param name="reach">Metres from the centre at which the ring disappears.</param>
    /// <param name="speed">Metres a second.</param>
    /// <param name="damage">Damage at once.</param>
    /// <param name="burn">Damage a second of the fire that a struck hero catches.</param>
    /// <param name="since">Seconds for which the ring has already spread.</param>
    public static void Launch(
        CombatTargetComponent? owner, Vector3 centre, float reach, float speed, float damage, float burn, float since = 0)
    {
        var wave = new SceneObject("FireRing").Add<FireRingWave>();
        wave.Transform.Position = centre with { Y = .2f };
        (wave.owner, wave.reach, wave.speed, wave.damage, wave.burn) = (owner, reach, speed, damage, burn);
        wave.radius = speed * since;
        wave.glow = JuiceKit.MarkerCard("Glow", wave.Transform, JuiceKit.GetDangerRingTexture(), default);
        wave.glow.Transform.LocalRotation = Rotations.About(Vector3.UnitX, 90);
        wave.glow.Material = Burning.HeatMaterial(JuiceKit.GetDangerRingTexture(), new(1, .2f, .03f), .25f);
        for (var i = 0; i < FlameCount; i++)
            wave.flames[i] = Burning.MakeFlame(wave.Transform, .8f, 1.25f + .3f * MathF.Sin(7.3f * i) + .25f * MathF.Sin(2.9f * i), 1).Transform;
        wave.Spread();
        JuiceKit.PlayFireBurst(centre);
        JuiceKit.AttachLoop(wave.Owner, LoopKind.Blaze, .45f, 1.1f);
    }

    /// <summary>Whether the front of a ring that does damage is so many metres away from a place, or less, and will reach it.</summary>
    public static bool Arriving(Vector3 place, float ahead)
    {
        foreach (var wave in Active)
        {
            var distance = Ground.Distance(place, wave.Transform.Position);
            if (wave.damage > 0 && distance > wave.radius && distance - wave.radius < ahead && distance < wave.reach) return true;
        }
        return false;
    }

    protected override void OnEnable() => Active.Add(this);

    protected override void OnDisable() => Active.Remove(this);

    protected override void OnUpdate()
    {
        radius += speed * Clock.Delta;
        Spread();
        if (radius >= reach) Owner.Destroy();
        else if (owner != null && !RoguelikeNetworkManager.IsRemoteClient) Sweep();
    }

    private void Spread()
    {
        var strength = Math.Clamp((reach - radius) / 2, 0, 1);
        glow!.Material!.Colour = new(1, .45f, .1f, strength);
        glow.Transform.LocalScale = new(2 * radius);
        for (var i = 0; i < FlameCount; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / FlameCount);
            var distance = radius - .25f * MathF.Abs(MathF.Sin(5.1f * i));
            flames[i].LocalPosition = new(sin * distance, -.3f, cos * distance);
            flames[i].LocalScale = new(.5f + radius * .11f, strength, 1);
        }
    }

    private void Sweep()
    {
        foreach (var hero in SceneQuery.All<PlayerController>())
        {
            var target = hero.Targetable;
            if (target == null || !target.IsAlive || heroesPassed.Contains(target)) continue;
            var distance = Ground.Distance(target.Position, Transform.Position);
            if (distance > radius) continue;
            heroesPassed.Add(target);
            if (distance < radius - FrontDepth) continue;
            var dealt = FireWard.Hit(owner, target, damage, burn, "ring");
            Log.Info(
                $"[Pkharmat] fire ring passed {hero.Name} at {distance:0.0}m: dealt {dealt:0}{(dealt <= 0 ? " (rolled through)" : "")}");
        }
    }
}
