namespace Roguelike.Foes;

/// <summary>A stone disc that rolls down a lane and crushes friends and foes in it, but not the giant who rolled it.</summary>
public sealed class Millstone : Component
{
    /// <summary>Metres ahead of a giant at which he holds the stone and lets it go.</summary>
    public const float HeldAhead = 2.2f;

    private const float Radius = 1.08f;

    private static readonly Collider[] Overlaps = new Collider[16];

    private readonly HashSet<CombatTargetComponent> crushed = [];
    private CombatTargetComponent? owner;
    private Vector3 travel;
    private float damage, speed, travelled, nextScuffAt;
    private double expiresAt, nextDust, nextRumble;

    /// <summary>Place where the stone touches the ground.</summary>
    private Vector3 Contact => Transform.Position - Vector3.UnitY * Radius;

    /// <summary>Rolls a stone that crushes fighters, and tells the guests.</summary>
    /// <param name="laneLength">Metres.</param>
    /// <param name="rollSpeed">Metres a second.</param>
    public static Millstone Roll(
        CombatTargetComponent thrower, Vector3 origin, Vector3 direction, float damage, float laneLength, float rollSpeed)
    {
        var stone = Launch(origin, direction, laneLength, rollSpeed);
        (stone.owner, stone.damage) = (thrower, damage);
        var yaw = Angles.Positive(Ground.Yaw(stone.travel));
        // The stone always rolls on the ground, so the height is free to carry the length of the lane.
        CoopFx.Send(CoopFx.Kind.MillstoneRolled, origin with { Y = laneLength }, rollSpeed, (byte)(yaw / 2), reliable: true);
        Log.Info("[Roguelike] millstone rolling");
        return stone;
    }

    /// <summary>Adds a rolling stone that hurts no fighter, as other machines show it.</summary>
    /// <param name="since">Seconds for which it has already rolled.</param>
    public static Millstone Launch(Vector3 origin, Vector3 direction, float laneLength, float rollSpeed, float since = 0)
    {
        direction = Ground.Heading(direction, Vector3.UnitZ);
        HeldMillstone.ReleaseNear(origin);
        var stone = Build(origin + direction * (rollSpeed * since) + Vector3.UnitY * Radius, direction).Add<Millstone>();
        (stone.speed, stone.travel) = (rollSpeed, direction);
        stone.expiresAt = Clock.Now + laneLength / MathF.Max(rollSpeed, 1) - since;
        JuiceKit.AttachLoop(stone.Owner, LoopKind.Roll, .7f, 1);
        return stone;
    }

    /// <summary>Puts the stone in front of a giant who is about to push it.</summary>
    public static void Heave(Transform giant, RigAnimator? rig, Vector3 lane)
    {
        lane = Ground.Heading(lane, giant.Forward);
        var stone = Build(giant.Position + lane * HeldAhead + Vector3.UnitY * Radius, lane);
        stone.Name = GiantRegalia.StoneName;
        stone.Transform.SetParent(giant);
        stone.Add<HeldMillstone>().Rig = rig;
    }

    protected override void OnUpdate()
    {
        var step = speed * Clock.Delta;
        Transform.Position += travel * step;
        Transform.Rotation = Rotations.About(Vector3.Cross(Vector3.UnitY, travel), step / Radius * Angles.ToDegrees) * Transform.Rotation;
        travelled += step;
        if (Clock.Now >= nextDust)
        {
            nextDust = Clock.Now + .05f;
            ImpactFx.RollingDust(Contact, travel, 2 * Radius);
        }
        if (travelled >= nextScuffAt)
        {
            nextScuffAt += 1.6f;
            ImpactFx.Scuff(Contact, 1.3f);
        }
        if (Clock.Now >= nextRumble)
        {
            nextRumble = Clock.Now + .15f;
            GameFeel.ShakeAt(Transform.Position, .08f, .2f, 12);
        }
        if (Clock.Now >= expiresAt) Crumble();
        else if (owner != null && !RoguelikeNetworkManager.IsRemoteClient) Crush(owner);
    }

    private static SceneObject Build(Vector3 centre, Vector3 direction)
    {
        SceneObject stone = new("Millstone");
        var renderer = stone.Add<MeshRenderer>();
        renderer.Mesh = JuiceKit.MillstoneMesh ?? Primitives.Cylinder;
        if (JuiceKit.MillstoneMesh is null)
        {
            stone.Transform.LocalScale = new(2.2f, .3f, 2.2f);
            renderer.Material = new(Shader.Find("Standard")) { Colour = new(.5f, .48f, .45f) };
        }
        else renderer.Material = JuiceKit.BoulderMaterial;
        stone.Transform.Position = centre;
        stone.Transform.Rotation = Rotations.Look(direction) * Rotations.About(Vector3.UnitZ, 90);
        return stone;
    }

    private void Crumble()
    {
        WorldImpacts.ApplyImpact(Contact, .9f);
        ImpactFx.RockImpact(Contact + Vector3.UnitY * .4f, 1.8f);
        JuiceKit.PlaySlam(Contact);
        JuiceKit.PlayCrumble(Contact);
        GameFeel.ShakeAt(Contact, .2f, .25f, 20);
        Owner.Destroy();
    }

    private void Crush(CombatTargetComponent thrower)
    {
        var count = Overlap.Sphere(Transform.Position, 1.5f, Overlaps);
        foreach (var collider in Overlaps.AsSpan(0, count))
        {
            var victim = collider.Owner.GetInParents<CombatTargetComponent>();
            if (victim == null || victim == thrower || !victim.IsAlive || !crushed.Add(victim)) continue;
            var dealt = MeleeStrike.Strike(thrower, victim, new(damage, canEvade: true));
            // A victim who rolls away in time isn't pushed.
            if (dealt <= 0) continue;
            var flags = victim.Membership.Value == CombatTeam.Enemy ? CoopFx.HostileHit : 0;
            CoopFx.Show(CoopFx.Kind.Hit, victim.AimPoint.Position, dealt, (byte)flags);
            var knockback = victim.Get<KnockbackReceiver>();
            if (knockback != null) knockback.ApplyKnockback(travel, 3.2f);
        }
        Array.Clear(Overlaps, 0, count);
    }

    /// <summary>The stone in a giant's hands, until he lets go of it.</summary>
    private sealed class HeldMillstone : Component
    {
        private static readonly List<HeldMillstone> Live = [];

        public RigAnimator? Rig { get; set; }

        public static void ReleaseNear(Vector3 at)
        {
            foreach (var held in Live)
                if (Ground.DistanceSquared(held.Transform.Position, at) <= 16) held.Owner.Destroy();
        }

        protected override void OnEnable() => Live.Add(this);

        protected override void OnDisable() => Live.Remove(this);

        protected override void OnUpdate()
        {
            if (Rig == null || Rig.Current != RigAnimator.Action.Heave) Owner.Destroy();
        }
    }
}
