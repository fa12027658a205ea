using Content.Effects;
using Content.Shaders;

namespace Roguelike.Hero;

/// <summary>Blood that lies on the ground for a while. All of it is one mesh; when that is full, the oldest splash is replaced.</summary>
public sealed class BloodSplats : Component
{
    private const int MaxSplats = 96;

    /// <summary>Metres above the ground at which blood lies.</summary>
    private const float Lift = .025f;

    /// <summary>Metres by which each splash lies higher than the one before it in the mesh.</summary>
    private const float OrderLift = .0004f;

    private const float FadeSeconds = 3;

    /// <summary>Opacity before a splash fades, of 255.</summary>
    private const float FullAlpha = 215;

    // Blood has dice of its own, so that it doesn't change what the game draws by chance.
    private static readonly Dice Rng = new(7717);
    private static readonly Hit[] Hits = new Hit[8];
    private static readonly Vector3 Red = new Vector3(74, 8, 12) / 255;

    private static BloodSplats? instance;

    private readonly double[] bornAt = new double[MaxSplats];
    private readonly float[] lifetimes = new float[MaxSplats];
    private readonly byte[] alpha = new byte[MaxSplats];
    private Mesh mesh = null!;
    private MeshRenderer meshRenderer = null!;
    private int next;
    private bool dirty;

    /// <summary>Number of splashes that can be seen.</summary>
    public static int Live { get; private set; }

    /// <summary>Leaves the blood of a wound: always after a heavy blow, sometimes after a light one.</summary>
    /// <param name="bodyScale">Height of the body, where 1 is a man's.</param>
    public static void Wound(Vector3 at, Vector3 blow, bool heavy, float bodyScale)
    {
        var size = SizeFor(bodyScale);
        if (heavy) Splash(at, blow, .75f * size, 2);
        else if (Rng.Chance(.5f)) Splash(at, blow, .45f * size, 1);
    }

    public static void Kill(Vector3 at, Vector3 blow, float bodyScale)
    {
        var size = SizeFor(bodyScale);
        if (Gore.Off) Splash(at, blow, 1.05f * size, 3);
        else Splash(at, blow, 1.3f * size, 5);
    }

    /// <summary>Adds a pool of blood under an object that has come to rest.</summary>
    public static void Pool(Vector3 at, float size)
    {
        var host = Instance();
        if (host != null) host.Place(at, Vector3.Transform(Vector3.UnitZ, Rotations.About(Vector3.UnitY, Rng.Between(0, 360))), size);
    }

    /// <summary>Adds splashes in the direction of a blow.</summary>
    public static void Splash(Vector3 at, Vector3 blow, float size, int count)
    {
        var host = Instance();
        if (host == null) return;
        var ahead = Ground.Heading(blow, Vector3.UnitZ);
        var side = Vector3.Cross(Vector3.UnitY, ahead);
        for (var i = 0; i < count; i++)
        {
            var direction = Vector3.Transform(ahead, Rotations.About(Vector3.UnitY, Rng.Around(25)));
            float along = Rng.Between(.15f, 1), across = Rng.Around(.35f), scale = Rng.Between(.7f, 1.2f);
            host.Place(at + ahead * (MathF.Sqrt(size) * along) + side * (across * size), direction, scale * size);
        }
    }

    /// <summary>Finds the ground under a point. Fighters, hoards and thrown stones don't count as ground.</summary>
    public static bool FindGround(Vector3 at, out Vector3 point, out Vector3 normal)
    {
        (point, normal) = (Vector3.UnitY, Vector3.UnitY);
        var (best, count) = (float.PositiveInfinity, Cast.Ray(at + new Vector3(0, 1.2f, 0), -Vector3.UnitY, 4, Hits, triggers: false));
        foreach (ref readonly var hit in Hits.AsSpan(0, count))
        {
            if (hit.Distance >= best || hit.Collider is CharacterBody) continue;
            var obstacle = hit.Collider.Owner;
            if (obstacle.GetInParents<CombatTargetComponent>() != null || obstacle.GetInParents<UlmarRock>() != null
                || obstacle.GetInParents<RewardChest>() != null) continue;
            (best, point, normal) = (hit.Distance, hit.Point, hit.Normal);
        }
        return best < float.PositiveInfinity;
    }

    protected override void OnLateUpdate()
    {
        Live = 0;
        for (var i = 0; i < MaxSplats; i++)
        {
            if (alpha[i] == 0 && lifetimes[i] == 0) continue;
            var remaining = lifetimes[i] - (float)(Clock.Now - bornAt[i]);
            if (remaining <= 0) lifetimes[i] = 0;
            else Live++;
            var wanted = (byte)(FullAlpha * Math.Clamp(remaining / FadeSeconds, 0, 1));
            if (wanted == alpha[i]) continue;
            alpha[i] = wanted;
            mesh.Colours.AsSpan(4 * i, 4).Fill(new(Red, wanted / 255f));
            dirty = true;
        }
        meshRenderer.Enabled = Live > 0;
        if (dirty) mesh.WithBounds().MarkChanged();
        dirty = false;
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(instance, this)) (instance, Live) = (null, 0);
        mesh.Dispose();
    }

    /// <summary>Returns a factor for the size of splashes, which grows more slowly than the body.</summary>
    private static float SizeFor(float bodyScale) => MathF.Pow(MathF.Max(bodyScale, .5f), .8f);

    /// <summary>Returns the scene's blood, which is created when first needed, or null if it can't be drawn.</summary>
    private static BloodSplats? Instance()
    {
        if (instance == null && JuiceKit.AlphaShader is not null)
        {
            instance = new SceneObject("BloodSplats").Add<BloodSplats>();
            instance.Build();
        }
        return instance;
    }

    private void Build()
    {
        mesh = new("BloodSplats")
        {
            Positions = new Vector3[4 * MaxSplats],
            Colours = new Vector4[4 * MaxSplats],
            Uv0 = new Vector4[4 * MaxSplats],
            Triangles =
            [
                .. Enumerable.Range(0, MaxSplats).SelectMany(static quad => new[] { 0, 2, 1, 1, 2, 3 }.Select(corner => 4 * quad + corner)),
            ],
        };
        meshRenderer = Add<MeshRenderer>();
        (meshRenderer.Mesh, meshRenderer.Shadows, meshRenderer.TakesShadows) = (mesh, ShadowMode.Off, false);
        // Blood is drawn under everything else that lies on the ground.
        meshRenderer.Material = new(ContentShaders.Find("Roguelike/Blood"), "BloodSplats")
        {
            Texture = BloodTexture.Atlas, Queue = Shader.Blended - 1,
        };
        meshRenderer.Material.Set("_Depth", BloodTexture.Depth);
    }

    /// <summary>
    /// Adds a splash with each corner on the ground below it. Splashes lie at slightly different heights, so that they don't flicker.
    /// </summary>
    private void Place(Vector3 centre, Vector3 forward, float size)
    {
        if (!FindGround(centre, out var point, out var normal)) return;
        var halfSize = new Vector2(Rng.Between(.5f, .7f), .45f) * size;
        var slot = next;
        next = (next + 1) % MaxSplats;
        var side = Vector3.Cross(Vector3.UnitY, forward);
        var cell = Rng.Below(4);
        for (var i = 0; i < 4; i++)
        {
            var corner = centre + forward * (i % 2 == 0 ? -halfSize.X : halfSize.X) + side * (i < 2 ? -halfSize.Y : halfSize.Y);
            var at = FindGround(corner, out var ground, out var slope)
                ? ground + slope * Lift
                : corner - normal * Vector3.Dot(corner - point, normal) + normal * Lift;
            mesh.Positions[4 * slot + i] = at + new Vector3(0, OrderLift * slot, 0);
            mesh.Uv0[4 * slot + i] = new(.5f * (cell % 2 + i % 2), .5f * (cell / 2 + i / 2), 0, 0);
        }
        (bornAt[slot], lifetimes[slot], alpha[slot], dirty) = (Clock.Now, Rng.Between(8, 15), 1, true);
    }
}
