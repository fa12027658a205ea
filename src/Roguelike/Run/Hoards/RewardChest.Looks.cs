namespace Roguelike.Run;

public sealed partial class RewardChest
{
    private Transform? lid, seal;
    private Light? beacon;
    private Renderer? beam;

    public HoardKind Kind { get; private set; } = HoardKind.Plain;

    public void SetKind(HoardKind kind)
    {
        Kind = kind;
        if (kind.WoodColour is { } colour)
            foreach (var renderer in Owner.GetAllInChildren<MeshRenderer>(includeInactive: true))
                if (renderer.Name != "BeaconBeam" && renderer.Mesh is { Readable: true, Colours.Length: > 0 })
                    renderer.Mesh = TintedCopy(renderer.Mesh, colour);
        if (beacon != null && kind.Light is { } light) beacon.Colour = light;
        if (beam != null && kind.BeamColour is { } ray) beam.Material?.Set("_Color", ray);
        SetBeacon(IsUnsealed);
        Log.Info($"[Roguelike] {kind.Name} hoard set down");
    }

    /// <summary>Stands the chest on the ground below it, tilted with the slope and facing a point.</summary>
    public void SettleOnGround(Vector3 toward)
    {
        var position = Transform.Position;
        var (point, normal, ground) = GroundBelow(position);
        Transform.Place(point, Rotations.FromTo(Vector3.UnitY, normal) * Rotations.About(Vector3.UnitY, Ground.Yaw(toward - point)));
        var body = Transform.Descendant("Body");
        var bottom = body != null && body.Get<Renderer>().OrNull() is { } renderer ? renderer.Bounds.Low.Y : point.Y;
        Log.Info(
            $"[Roguelike] chest grounded: spot y {position.Y:0.000}, ground y {point.Y:0.000} on {ground}, "
            + $"slope {Angles.Between(normal, Vector3.UnitY):0.0} deg, body bottom y {bottom:0.000} "
            + $"({(bottom - point.Y) * 100:+0.0;-0.0} cm)");
    }

    protected override void OnCreate()
    {
        var trigger = Get<SphereCollider>();
        if (trigger != null) trigger.IsTrigger = true;
        lid = Transform.Descendant("Lid");
        seal = Transform.Descendant("Seal");
        var light = Transform.Descendant("BeaconLight");
        if (light != null) beacon = light.Get<Light>();
        var ray = Transform.Descendant("BeaconBeam");
        if (ray != null) beam = ray.Get<Renderer>();
        SetBeacon(open: false);
    }

    /// <summary>Called when the chest stands in its place.</summary>
    protected override void OnStart() => OcclusionDither.Add(Owner);

    private static Mesh TintedCopy(Mesh mesh, Colour tint)
    {
        var copy = mesh.Copy();
        for (var i = 0; i < copy.Colours.Length; i++)
        {
            var colour = copy.Colours[i];
            var brightness = (.299f * colour.X + .587f * colour.Y + .114f * colour.Z) * 1.9f + .12f;
            copy.Colours[i] = Vector4.Lerp(colour, new(tint.R * brightness, tint.G * brightness, tint.B * brightness, brightness), .8f);
        }
        copy.MarkChanged();
        return copy;
    }

    private (Vector3 Point, Vector3 Normal, string Name) GroundBelow(Vector3 position)
    {
        Span<Hit> hits = new Hit[8];
        var count = Cast.Ray(position + new Vector3(0, 3, 0), -Vector3.UnitY, 6, hits, triggers: false);
        Hit? nearest = null;
        foreach (var hit in hits[..count])
        {
            if (hit.Collider is CharacterBody || hit.Collider.Owner.GetInParents<RewardChest>() == this) continue;
            if (nearest is not { } best || hit.Distance < best.Distance) nearest = hit;
        }
        return nearest is { } ground ? (ground.Point, ground.Normal, ground.Collider.Name) : (position, Vector3.UnitY, "nothing");
    }

    private void SetBeacon(bool open)
    {
        if (beacon != null)
        {
            beacon.Intensity = (open ? OpenGlow : SealedGlow) * Kind.Glow;
            beacon.Range = (open ? OpenRange : SealedRange) * Kind.Reach;
        }
        if (beam != null) beam.Enabled = open;
    }

    private IEnumerator<Wait> UnsealSequence()
    {
        JuiceKit.PlayChest();
        if (seal != null) yield return Wait.For(DropSeal(seal));
        if (lid != null) yield return Wait.For(OpenLid(lid));
        // A quick player has chosen before the lid is up.
        SetBeacon(open: !Claimed);
        JuiceKit.RewardGlow(Transform.Position + new Vector3(0, .6f, 0));
        JuiceKit.SlamDust(Transform.Position, .6f);
    }

    private IEnumerator<Wait> DropSeal(Transform dropped)
    {
        const float fallSeconds = .42f;
        Vector3 forward = Transform.Forward, velocity = forward * 1.6f + Vector3.UnitY;
        ImpactFx.HitSpark(
            Transform.Position + forward * .55f + new Vector3(0, .65f, 0), -forward, heavy: false, crit: true, enemyVictim: true,
            overhead: false);
        for (var elapsed = 0f; elapsed < fallSeconds; elapsed += Clock.Delta)
        {
            velocity += PhysicsSpace.Main.Gravity * (1.4f * Clock.Delta);
            dropped.Position += velocity * Clock.Delta;
            dropped.Rotation = Rotations.About(Transform.Right, -150 * Clock.Delta) * dropped.Rotation;
            yield return Wait.Frame;
        }
        // It comes to rest flat on the ground, its face up.
        dropped.Place(
            Transform.Position + forward * 1.15f + Transform.Right * .8f, Transform.Rotation * Rotations.About(Vector3.UnitX, -90));
        var renderer = dropped.Get<Renderer>();
        // It no longer fades together with the chest.
        dropped.SetParent(Transform);
        if (renderer != null)
        {
            dropped.Position += new Vector3(0, Transform.Position.Y + .01f - renderer.Bounds.Low.Y, 0);
            OcclusionDither.Measure(renderer);
        }
        JuiceKit.PlayClang(dropped.Position);
        ImpactFx.Scuff(dropped.Position, .6f);
    }

    private static IEnumerator<Wait> OpenLid(Transform opened)
    {
        const float seconds = .6f;
        Quaternion shut = opened.LocalRotation, open = Rotations.About(Vector3.UnitX, -110);
        for (var elapsed = 0f; elapsed < seconds; elapsed += Clock.Delta)
        {
            opened.LocalRotation = Quaternion.Slerp(shut, open, Smooth.Ease(elapsed / seconds));
            yield return Wait.Frame;
        }
        opened.LocalRotation = open;
        foreach (var part in opened.Parent!.Owner.GetAllInChildren<MeshRenderer>()) OcclusionDither.Measure(part);
    }
}
