namespace Roguelike.Foes;

/// <summary>Any thrown object that flies in an arc and bursts where it lands: boulders, sling stones, fireballs, arrows.</summary>
public sealed partial class UlmarRock : Component
{
    /// <summary>Scale from which it is a boulder; below, it is a stone.</summary>
    private const float BoulderScale = .7f;

    /// <summary>
    /// Metres from the camera within which it isn't drawn. A boulder from behind would hide the hero just as the next blow comes. The camera
    /// never comes as near to the hero himself, so that his own stones stay in the picture.
    /// </summary>
    private const float NearCamera = 2;

    /// <summary>The boulders that giants throw.</summary>
    public static readonly Template Boulder = new("UlmarRock", static made =>
    {
        var renderer = made.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = Look();
        made.Add<SphereCollider>().Radius = .5f;
        made.Add<RigidBody>().Mass = 6;
        made.Add<UlmarRock>();
    });

    private static readonly List<UlmarRock> Flying = [];
    private static bool fireballLogged;

    private CombatTargetComponent? owner;
    private RigidBody? body;
    private Renderer? shown;
    private DangerMarkerPulse? warning;
    private float damage, fireBurn;
    private double thrownAt, nextTrail;
    private bool exploded, deflected;
    private Vector3 thrownFrom, lastPosition;

    /// <summary>All rocks in the air, in the order in which they were thrown.</summary>
    public static IReadOnlyList<UlmarRock> Active => Flying;

    public float Radius { get; private set; } = 2.3f;

    public Vector3 LandingPoint { get; private set; }

    public bool IsFiery { get; private set; }

    /// <summary>Whether it keeps its point forward, as arrows do.</summary>
    public bool AlignsToVelocity { get; set; }

    public bool Unblockable { get; set; }

    private float Size => Transform.Scale.X;

    /// <summary>Throws a rock that lands on a point after exactly the given time.</summary>
    /// <param name="flight">Seconds.</param>
    /// <param name="scale">Size of a boulder, where 1 is a metre across.</param>
    /// <param name="radius">Metres around the landing within which it does damage.</param>
    /// <param name="template">What is thrown in place of a boulder.</param>
    public static UlmarRock Throw(
        CombatTargetComponent owner, Vector3 from, Vector3 target, float damage, float flight, float scale, float radius,
        Template? template = null)
    {
        // A boulder's middle is still above the ground when it lands. Aimed any lower, it would touch the ground before its mark.
        var velocity = RigidBody.Throw(from, template is null ? target + Vector3.UnitY * (scale / 2) : target, flight);
        var thrown = template is null ? MakeBoulder(from, scale) : template.Spawn(from, Rotations.Look(velocity));
        var rock = thrown.Get<UlmarRock>().OrNull() ?? thrown.Add<UlmarRock>();
        rock.Launch(owner, from, target, velocity, scale);
        (rock.damage, rock.Radius) = (damage, radius);
        if (template is null) RoguelikeNetworkManager.Share(thrown, Boulder);
        // A hero's own stones only endanger rivals. In a run, he would flee from their marks.
        if (SceneQuery.All<PlayerController>().Any(hero => hero.Targetable != null && hero.Targetable.IsHostileTo(owner.Team)))
            rock.warning = JuiceKit.PlayEverywhere(Danger.Ring(target, radius, flight));
        // In case it never touches anything.
        thrown.Destroy(8);
        Log.Info(owner.Get<PlayerController>() != null ? "[Roguelike] hero stone thrown" : LogMarkers.RockThrown);
        return rock;
    }

    /// <summary>Returns the mesh and the material of a boulder.</summary>
    public static (Mesh Mesh, Material? Material) Look() =>
        JuiceKit.BoulderMesh is { } boulder
            ? (boulder, JuiceKit.BoulderMaterial)
            : (Primitives.Sphere, new(Shader.Find("Standard")) { Colour = new(.45f, .42f, .38f) });

    public static void PlayImpact(Vector3 at, float size)
    {
        var isBoulder = size >= BoulderScale;
        WorldImpacts.ApplyImpact(at, isBoulder ? .9f : .35f);
        if (isBoulder) JuiceKit.PlaySlam(at);
        else JuiceKit.PlayStoneHit(at);
        ImpactFx.RockImpact(at, size);
        if (isBoulder) GameFeel.ShakeAt(at, .22f, .28f, 20);
        else GameFeel.ShakeAt(at, .06f, .15f, 10);
    }

    /// <summary>
    /// Strikes the rock back at the deflector's nearest opponent. Returns false if it was deflected before, or if the deflector or a
    /// friend has thrown it.
    /// </summary>
    public bool Deflect(CombatTargetComponent? deflector)
    {
        if (exploded || deflected || deflector == null || owner != null && owner.Team == deflector.Team) return false;
        deflected = true;
        PassThroughOwner(false);
        owner = deflector;
        PassThroughOwner(true);
        damage *= 1.25f;
        if (warning != null) warning.Dispose();
        if (body != null) body.Velocity = ReturnVelocity(deflector);
        CoopFx.Show(CoopFx.Kind.RockDeflected, Transform.Position + Vector3.UnitY * .4f);
        Log.Info(LogMarkers.RockDeflected);
        return true;
    }

    /// <summary>Sets the rock on fire, so that its burst burns and leaves burning ground.</summary>
    public void MakeFiery(float burnPerSecond)
    {
        fireBurn = burnPerSecond;
        if (IsFiery) return;
        IsFiery = true;
        if (body != null && !RoguelikeNetworkManager.IsRemoteClient)
        {
            body.Spin = default;
            body.IsRotationFrozen = true;
            Transform.Rotation = Quaternion.Identity;
        }
        foreach (var renderer in Owner.GetAllInChildren<Renderer>())
        {
            if (renderer.Material is not { } worn) continue;
            renderer.Material = new(worn) { Colour = new(.55f, .16f, .05f) };
            renderer.Material.Set("_EmissionColor", new Vector4(1.6f, .45f, .08f, 1));
        }
        var flame = Burning.MakeFlame(Transform, 1.4f, 2.2f, 4);
        if (flame != null) flame.Transform.LocalPosition = new(0, -.3f, 0);
        CoopFx.Send(CoopFx.Kind.Fireball, Transform.Position, RoguelikeNetworkManager.IdOf(this), reliable: true);
        if (fireballLogged) return;
        fireballLogged = true;
        Log.Info($"[Pkharmat] fireball kindled (size {MathF.Max(Size, .3f):0.00}, burn {burnPerSecond:0.0}/s)");
    }

    protected override void OnEnable()
    {
        (body, shown) = (Get<RigidBody>(), Get<Renderer>());
        Flying.Add(this);
        if (RoguelikeNetworkManager.IsRemoteClient) Whirr(Size >= BoulderScale);
    }

    protected override void OnDisable() => Flying.Remove(this);

    protected override void OnUpdate()
    {
        var (from, at) = (lastPosition, Transform.Position);
        lastPosition = at;
        if (AlignsToVelocity || Clock.Delta <= 0 || from == default || Clock.Now < nextTrail) return;
        nextTrail = Clock.Now + (Size >= BoulderScale ? .04f : .07f);
        ImpactFx.RockTrail(at, (at - from) / Clock.Delta, Size);
    }

    protected override void OnLateUpdate()
    {
        var view = Camera.Main;
        if (shown != null && view != null) shown.ForcedOff = Vector3.Distance(view.Transform.Position, Transform.Position) < NearCamera;
    }

    protected override void OnFixedUpdate()
    {
        if (AlignsToVelocity && body != null && body.Velocity.LengthSquared() > .01f) Transform.Rotation = Rotations.Look(body.Velocity);
    }

    protected override void OnContact(Collider other)
    {
        if (exploded || RoguelikeNetworkManager.IsRemoteClient) return;
        // It starts within its thrower's own collider.
        if (owner != null && ReferenceEquals(other.Owner.GetInParents<CombatTargetComponent>(), owner)) return;
        exploded = true;
        var at = Transform.Position;
        Log.Info(
            $"[Roguelike] rock hit {other.Name} after {Clock.Now - thrownAt:0.00}s, "
            + $"{Vector3.Distance(at, thrownFrom):0.0} m from the hand (launched at y {thrownFrom.Y:0.0})");
        CoopFx.Show(CoopFx.Kind.RockImpact, at, Size);
        if (owner != null) Burst(owner, at);
        Owner.Destroy();
    }

    private static SceneObject MakeBoulder(Vector3 from, float scale)
    {
        var made = Boulder.Make();
        made.Name = "UlmarRock";
        made.Transform.Position = from;
        made.Transform.LocalScale = new(scale);
        made.SetActive(true);
        return made;
    }

    private void Whirr(bool big) => JuiceKit.AttachLoop(Owner, LoopKind.Flight, big ? .45f : .2f, big ? .8f : 1.4f);

    private void Launch(CombatTargetComponent thrower, Vector3 from, Vector3 target, Vector3 velocity, float scale)
    {
        (owner, thrownAt, thrownFrom, LandingPoint) = (thrower, Clock.Now, from, target);
        var isBoulder = scale >= BoulderScale;
        Whirr(isBoulder);
        if (body != null)
        {
            body.Velocity = velocity;
            if (AlignsToVelocity) body.IsRotationFrozen = true;
            else
            {
                var random = Chance.InSphere();
                var roll = Vector3.Cross(Vector3.UnitY, velocity).Unit();
                body.Spin = random * 1.5f + roll * (2 * random.X + (Size < BoulderScale ? 11 : 5));
            }
        }
        PassThroughOwner(true);
        // The rocks of a volley cross each other's way, so those of one thrower pass through each other.
        var collider = Get<Collider>();
        if (collider == null) return;
        foreach (var other in Flying)
        {
            if (other == this || other.owner != thrower) continue;
            var otherCollider = other.Get<Collider>();
            if (otherCollider != null) collider.Ignore(otherCollider);
        }
    }

    /// <summary>Sets whether it passes through its owner. Otherwise it could come to rest on him, high above the ground.</summary>
    private void PassThroughOwner(bool passes)
    {
        var (collider, thrower) = (Get<Collider>(), owner != null ? owner.Get<CharacterBody>() : null);
        if (collider != null && thrower != null) collider.Ignore(thrower, passes);
    }

    private void Burst(CombatTargetComponent thrower, Vector3 at)
    {
        // Who stands right in the middle is pushed on along the way of the throw.
        var way = at - thrownFrom;
        if (!IsFiery)
        {
            MeleeStrike.ArcDamage(thrower, at, way, Radius, 360, new(damage, Knockback: Radius >= 2 ? 1.2f : .5f));
            return;
        }
        FireWard.Arc(thrower, at, way, Radius, 360, new(damage, Knockback: 1.2f, IsUnblockable: Unblockable), fireBurn, "fireball");
        FireWard.Pool(at, 1.4f, .03f * damage, 3, thrower.Membership.Value, burst: true);
    }

    private Vector3 ReturnVelocity(CombatTargetComponent deflector)
    {
        var nearest = Hostiles.Nearest(Transform.Position, deflector);
        var velocity = body!.Velocity;
        if (nearest == null) return new(-velocity.X, .5f * MathF.Abs(velocity.Y) + 2, -velocity.Z);
        var aim = nearest.AimPoint.Position;
        return RigidBody.Throw(Transform.Position, aim, Math.Clamp(Vector3.Distance(Transform.Position, aim) / 26, .25f, .8f));
    }
}
