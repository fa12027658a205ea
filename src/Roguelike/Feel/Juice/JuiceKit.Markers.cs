using Content.Effects;
using Content.Shaders;

namespace Roguelike.Feel;

public sealed partial class JuiceKit
{
    /// <summary>Height of all warnings in metres, whatever height their callers give.</summary>
    private const float MarkerHeight = .16f;

    private static readonly Colour MarkerColour = new(1, .32f, .18f, 0), CloserColour = new(1, .55f, .3f, 0);
    private static readonly Dictionary<Transform, SceneObject> KinRings = [];
    private static readonly List<Transform> Gone = [];

    /// <summary>Warns of a blow that hits a whole circle. A thin ring shrinks onto the circle's edge by the moment the blow lands.</summary>
    public static DangerMarkerPulse DangerMarker(Vector3 position, float radius, float duration) =>
        SpawnDangerQuad(
            position, Rotations.About(Vector3.UnitX, 90), radius, MarkerTextures.WarningRing, duration, follow: null, MarkerTextures.ThinRing,
            closeFrom: 1.7f);

    /// <summary>Warns of a sweep. The sector fills from its centre, and turns with the attacker.</summary>
    public static DangerMarkerPulse DangerSector(
        Vector3 position, Vector3 forward, float radius, float arcDegrees, float duration, Transform? follow = null)
    {
        var shape = MarkerTextures.Sector(arcDegrees);
        return SpawnDangerQuad(position, DangerMarkerPulse.FlatRotation(forward), radius, shape, duration, follow, shape, closeFrom: .12f);
    }

    /// <summary>Warns of a charge or a throw along a line. The caller may move the warning.</summary>
    public static DangerMarkerPulse DangerLane(Vector3 origin, Vector3 forward, float length, float width, float duration)
    {
        var rotation = DangerMarkerPulse.FlatRotation(forward);
        var centre = origin + Vector3.Transform(Vector3.UnitY, rotation) * (length / 2);
        var lane = MarkerCard("DangerLane", null, MarkerTextures.Lane, MarkerColour);
        lane.Transform.Place(centre with { Y = MarkerHeight }, rotation);
        lane.Transform.LocalScale = new(width, length, 1);
        var closer = MarkerCard("DangerCloser", lane.Transform, MarkerTextures.Lane, CloserColour);
        closer.Transform.LocalPosition = new(0, -.5f, DangerMarkerPulse.ClosingGap);
        var warning = lane.Add<DangerMarkerPulse>();
        warning.Configure(duration, follow: null, closer, closeFrom: 0, lane: true);
        return warning;
    }

    /// <summary>Shows under a fallen body how far its rescue has come. Without progress the ring is removed.</summary>
    public static void KinRing(Transform body, float progress, Colour? tint = null)
    {
        var known = KinRings.TryGetValue(body, out var ring) && ring != null;
        if (progress <= 0)
        {
            if (known) ring!.Destroy();
            KinRings.Remove(body);
            return;
        }
        if (!known)
        {
            SweepKinRings();
            ring = MarkerCard("KinRing", null, MarkerTextures.DangerRing, default).Owner;
            KinRings[body] = ring;
            ring.Transform.Rotation = Rotations.About(Vector3.UnitX, 90);
        }
        ring!.Transform.Position = body.Position with { Y = MarkerHeight };
        ring.Transform.LocalScale = new(1.2f + 2.2f * Math.Clamp(progress, 0, 1));
        ring.Get<MeshRenderer>()!.Material!.Colour = tint ?? new(.55f, .95f, .55f, .9f);
    }

    public static Texture GetDangerRingTexture() => MarkerTextures.DangerRing;

    public static Texture GetEmberTexture() => MarkerTextures.Ember;

    private static DangerMarkerPulse SpawnDangerQuad(
        Vector3 position, Quaternion rotation, float radius, Texture texture, float duration, Transform? follow, Texture closer,
        float closeFrom)
    {
        var marker = MarkerCard("DangerMarker", null, texture, MarkerColour);
        marker.Transform.Place(position with { Y = MarkerHeight }, rotation);
        marker.Transform.LocalScale = new(2 * radius);
        var closing = MarkerCard("DangerCloser", marker.Transform, closer, CloserColour);
        closing.Transform.LocalPosition = new(0, 0, DangerMarkerPulse.ClosingGap);
        var warning = marker.Add<DangerMarkerPulse>();
        warning.Configure(duration, follow, closing, closeFrom, lane: false);
        return warning;
    }

    /// <summary>Adds a flat square of one metre with a material of its own.</summary>
    internal static MeshRenderer MarkerCard(string name, Transform? parent, Texture texture, Colour colour)
    {
        var card = new SceneObject(name, parent).Add<MeshRenderer>();
        card.Mesh = Primitives.Quad;
        card.Shadows = ShadowMode.Off;
        card.Material = new(ContentShaders.Find("Roguelike/Warning")) { Texture = texture, Colour = colour };
        return card;
    }

    private static void SweepKinRings()
    {
        foreach (var (body, ring) in KinRings)
            if (body == null || ring == null)
            {
                if (ring != null) ring.Destroy();
                Gone.Add(body!);
            }
        foreach (var body in Gone) KinRings.Remove(body);
        Gone.Clear();
    }
}
