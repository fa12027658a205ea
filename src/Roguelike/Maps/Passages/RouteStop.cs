namespace Roguelike.Maps;

/// <summary>An offer that a hero takes by walking into it. Only the first one that is touched in an arena can be taken.</summary>
public sealed class RouteStop : Component
{
    private const float Reach = 2.1f;

    private static readonly List<RouteStop> Live = [];

    private static readonly Colour Crust = new(.72f, .5f, .28f), Linen = new(.9f, .87f, .78f);

    private PassageKit kit = new();

    public static RouteStop? Claimed { get; private set; }

    public PlayerController? Claimant { get; private set; }

    public RouteOffer Offer { get; private set; }

    public static RouteStop Build(Transform root, RouteOffer offer, Vector3 position, Vector3 facing, PassageKit kit)
    {
        SceneObject owner = new($"RouteStop_{offer}", root);
        owner.Transform.PlaceLocally(position, Rotations.Look(facing));
        var trigger = owner.Add<SphereCollider>();
        (trigger.Radius, trigger.Centre, trigger.IsTrigger) = (Reach, Vector3.UnitY, true);
        var stop = owner.Add<RouteStop>();
        (stop.Offer, stop.kit) = (offer, kit);
        stop.Dress();
        return stop;
    }

    /// <summary>Returns the nearest stop with this offer, or with any offer if it is null.</summary>
    public static RouteStop? Nearest(Vector3 from, RouteOffer? offer, float within)
    {
        Nearest<RouteStop> nearest = new(from, within);
        foreach (var stop in Live)
            if (offer is null || stop.Offer == offer) nearest.Weigh(stop, stop.Transform.Position);
        return nearest.Found;
    }

    protected override void OnEnable() => Live.Add(this);

    protected override void OnDisable() => Live.Remove(this);

    protected override void OnDestroy()
    {
        if (Claimed == this) Claimed = null;
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (Claimed != null || RoguelikeNetworkManager.IsRemoteClient) return;
        var hero = other.Owner.GetInParents<PlayerController>();
        if (hero == null || hero.IsDead) return;
        (Claimed, Claimant) = (this, hero);
        JuiceKit.PlayEverywhere(SharedSound.Chest, Transform.Position);
        CoopFx.Show(CoopFx.Kind.Glow, Transform.Position);
        Log.Info($"{LogMarkers.RouteStop}claimed: {Offer}");
    }

    private void Dress()
    {
        switch (Offer)
        {
            case RouteOffer.Hearth:
                kit.Hearth?.Spawn(Transform);
                Block(new(0, .5f, 0), new(1, 1, 1));
                break;
            case RouteOffer.SwordPost:
                kit.Dummy?.Spawn(Transform);
                Block(new(0, 1, 0), new(.4f, 2, .4f));
                break;
            case RouteOffer.Kinsman:
                foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                    Part("FencePost", kit.Timber, new(1.6f * side, .75f, -1.4f), new(.18f, 1.5f, .18f));
                foreach (var y in (ReadOnlySpan<float>)[.45f, .85f, 1.25f]) Part("Rail", kit.Timber, new(0, y, -1.4f), new(3.3f, .09f, .08f));
                Block(new(0, .75f, -1.4f), new(3.4f, 1.5f, .18f));
                // Before the fence or behind its ends, the crate and the jar would make a corner that holds whoever runs on from there.
                PlaceOffer(kit.Crate, new(-.4f, 0, -2), .93f, yaw: 15);
                Block(new(-.4f, .36f, -2), new(.72f));
                PlaceOffer(kit.Jar, new(.3f, 0, -2.1f), .8f);
                Block(new(.3f, .32f, -2.1f), new(.46f, .64f, .46f));
                break;
            case RouteOffer.Bread:
                Part("Top", kit.Timber, new(0, .8f, 0), new(1.7f, .08f, .85f));
                foreach (var x in (ReadOnlySpan<float>)[-.72f, .72f])
                    foreach (var z in (ReadOnlySpan<float>)[-.32f, .32f]) Part("Leg", kit.Timber, new(x, .4f, z), new(.1f, .8f, .1f));
                Block(new(0, .42f, 0), new(1.7f, .84f, .85f));
                Part("Cloth", kit.Timber, new(0, .85f, 0), new(1.3f, .02f, .7f), Linen);
                for (var i = 0; i < 3; i++) Part("Loaf", Primitives.Sphere, new(.42f * i - .45f, .96f, .05f), new(.38f, .2f, .3f), Crust, 40 * i);
                Part("Salt", Primitives.Sphere, new(.1f, .9f, -.25f), new(.18f, .1f, .18f), Colour.White);
                PlaceOffer(kit.Jar, new(.65f, .84f, -.2f), .42f);
                break;
        }
    }

    /// <summary>Keeps walkers out of what stands here.</summary>
    private void Block(Vector3 centre, Vector3 size)
    {
        var box = new SceneObject("Solid", Transform).Add<BoxCollider>();
        (box.Centre, box.Size) = (centre, size);
    }

    private void PlaceOffer(Template? thing, Vector3 position, float size, float yaw = 0)
    {
        if (thing is null) return;
        var transform = thing.Spawn(Transform).Transform;
        transform.PlaceLocally(position, Rotations.About(Vector3.UnitY, yaw));
        transform.LocalScale = new(size);
    }

    private void Part(string name, Mesh shape, Vector3 position, Vector3 scale, Colour? tint = null, float yaw = 0)
    {
        SceneObject part = new(name, Transform);
        part.Transform.PlaceLocally(position, Rotations.About(Vector3.UnitY, yaw));
        part.Transform.LocalScale = scale;
        var renderer = part.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = (shape, kit.Wood);
        if (tint is { } colour) renderer.Tint(colour);
    }
}
