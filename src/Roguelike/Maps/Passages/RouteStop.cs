namespace Roguelike.Maps;

/// <summary>An offer that a hero takes by walking into it. Only the first one that is touched in an arena can be taken.</summary>
public sealed class RouteStop : Component
{
    private const float Reach = 2.1f;

    /// <summary>Metres from an offer's middle at which a hero touches it, and by which the path of one who walks to it may miss it.</summary>
    private const float Touch = 1.4f;

    /// <summary>Seconds that a hero has to stand beside an offer to take it without touching it.</summary>
    private const float StandSeconds = .3f;

    private const float NewsSeconds = 3;

    private static readonly List<RouteStop> Live = [];

    private static readonly Colour Crust = new(.72f, .5f, .28f), Linen = new(.9f, .87f, .78f);

    private PassageKit kit = new();
    private double walkedPastAt;

    /// <summary>Whether an arena with offers stands.</summary>
    public static bool AnyStands => Live.Count > 0;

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

    /// <summary>
    /// Returns the side of this machine's player on which the stop nearest to a place lies. Null if he sees any stop, or one has been taken.
    /// </summary>
    public static string? FindSide(Vector3 from)
    {
        if (Claimed != null || Live.Exists(static stop => DirectionHint.Of(stop.Transform.Position) is null)) return null;
        var nearest = Nearest(from, offer: null, float.PositiveInfinity);
        return nearest != null ? DirectionHint.Of(nearest.Transform.Position) : null;
    }

    protected override void OnEnable() => Live.Add(this);

    protected override void OnDisable() => Live.Remove(this);

    protected override void OnDestroy()
    {
        if (Claimed == this) Claimed = null;
    }

    protected override void OnTriggerEnter(Collider other)
    {
        var hero = FindTaker(other);
        if (hero == null) return;
        walkedPastAt = Clock.Now;
        // The road leads close by, so a party that can't be healed would often lose the other offer for nothing.
        if (!HealsNobody()) TakeIfWanted(hero);
        else if (hero.Health.OrNull() is { NormalizedHealth: < 1 }) hero.Tell(WaveManager.NoHealingText, NewsSeconds);
        else NewsFeed.TellAll("No wounds to heal — choose the other", NewsSeconds);
    }

    protected override void OnTriggerStay(Collider other)
    {
        var hero = FindTaker(other);
        if (hero != null && !HealsNobody()) TakeIfWanted(hero);
    }

    /// <summary>Returns the living hero of a collider while an offer can still be taken, or null.</summary>
    private static PlayerController? FindTaker(Collider other)
    {
        if (Claimed != null || RoguelikeNetworkManager.IsRemoteClient) return null;
        var hero = other.Owner.GetInParents<PlayerController>();
        return hero != null && !hero.IsDead ? hero : null;
    }

    private void TakeIfWanted(PlayerController hero)
    {
        if (!IsWantedBy(hero)) return;
        (Claimed, Claimant) = (this, hero);
        JuiceKit.PlayEverywhere(SharedSound.Chest, Transform.Position);
        CoopFx.Show(CoopFx.Kind.Glow, Transform.Position);
        Log.Info($"{LogMarkers.RouteStop}claimed: {Offer}");
    }

    /// <summary>
    /// Whether a hero in reach walks to the offer or stands beside it. One who only passes it on his way to the other offer keeps his choice.
    /// </summary>
    private bool IsWantedBy(PlayerController hero)
    {
        var toStop = Ground.Flat(Transform.Position - hero.Transform.Position);
        if (toStop.Length() < Touch) return true;
        if (hero.PlanarVelocity == default) return Clock.Now - walkedPastAt > StandSeconds;
        var heading = hero.PlanarVelocity.Unit();
        var ahead = Vector3.Dot(toStop, heading);
        if (ahead > 0 && (toStop - ahead * heading).Length() < Touch) return true;
        walkedPastAt = Clock.Now;
        return false;
    }

    private bool HealsNobody() => Offer switch
    {
        RouteOffer.Hearth => !CanHealAnyHero() && !SceneQuery.All<AllyFollower>().Any(static ally => ally.IsDowned),
        RouteOffer.Bread => !CanHealAnyHero(),
        _ => false,
    };

    private static bool CanHealAnyHero() => SceneQuery.All<PlayerController>().Any(static hero =>
        hero.IsDead || hero.Health.OrNull() is { NormalizedHealth: < 1 } && hero.Stats.OrNull() is not { SkipsWaveHealing: true });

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
                PlaceOffer(kit.Crate, new(-1.5f, 0, -.4f), .93f, yaw: 15);
                PlaceOffer(kit.Jar, new(1.4f, 0, -.6f), .8f);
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
