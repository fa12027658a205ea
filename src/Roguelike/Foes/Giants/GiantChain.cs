namespace Roguelike.Foes;

/// <summary>
/// The chain from a giant's hand to a thrall's collar. It hangs down and glows while the giant controls the thrall, until it snaps.
/// </summary>
public sealed class GiantChain : Component
{
    public static readonly Colour Iron = new(.22f, .22f, .25f), Ember = new(1, .42f, .08f);

    /// <summary>Points by which the chain is drawn.</summary>
    private const int Links = 12;

    /// <summary>Points of the ring at the thrall's feet.</summary>
    private const int AuraPoints = 24;

    /// <summary>Seconds for which a broken chain can be seen.</summary>
    private const float SnapSeconds = .75f;

    private static readonly Dice SparkDice = new(4519);
    private static Texture? linkTexture;
    private static Material? sparkMaterial;

    private readonly Vector3[] points = new Vector3[Links];
    private Transform collar = null!, holder = null!;
    private LineRenderer line = null!, aura = null!;
    private double snappedAt = -1;
    private Vector3 snapBreak;

    /// <param name="collar">Bone of the thrall to which the chain is fastened.</param>
    /// <param name="holder">The giant who holds the other end.</param>
    public static GiantChain Attach(Transform collar, Transform holder, ThrallWarrior thrall)
    {
        var chain = thrall.Add<GiantChain>();
        (chain.collar, chain.holder) = (collar, holder);
        chain.line = thrall.Add<LineRenderer>();
        chain.line.Material = new(Shader.Find("Sprites/Default")) { Texture = LinkTexture() };
        chain.line.TilesPerMetre = 4;
        chain.line.Roundness = 2;
        SceneObject ring = new("ChainAura", thrall.Transform);
        ring.Transform.LocalPosition = new(0, .05f, 0);
        chain.aura = ring.Add<LineRenderer>();
        chain.aura.Material = new(Shader.Find("Sprites/Default"));
        chain.aura.InWorld = false;
        chain.aura.Closed = true;
        chain.aura.Width = Curve.Level(.07f);
        Span<Vector3> circle = stackalloc Vector3[AuraPoints];
        for (var i = 0; i < AuraPoints; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / AuraPoints);
            circle[i] = new Vector3(sin, 0, cos) * .6f;
        }
        chain.aura.SetPoints(circle);
        return chain;
    }

    /// <summary>Breaks the chain in the middle. Happens by itself when the giant is gone.</summary>
    public void Snap()
    {
        if (snappedAt >= 0) return;
        snappedAt = Clock.Now;
        snapBreak = points[Links / 2];
        if (aura != null) aura.Owner.Destroy();
        var before = ImpactFx.LiveParticles;
        ImpactFx.HitSpark(snapBreak, snapBreak - collar.Position, heavy: true, crit: true, enemyVictim: false, overhead: false);
        ShowSparks(snapBreak, (collar.Position - snapBreak).Unit());
        JuiceKit.PlayClang(snapBreak);
        Log.Info($"[Roguelike] chain-bound buff off: chain snapped (pooled fx +{ImpactFx.LiveParticles - before})");
    }

    /// <summary>Removes the chain at once.</summary>
    public void Drop()
    {
        if (line != null) line.Destroy();
        if (aura != null) aura.Owner.Destroy();
        Destroy();
        Enabled = false;
    }

    protected override void OnLateUpdate()
    {
        var health = Get<HealthComponent>();
        if (health != null && health.IsDead)
        {
            Drop();
            return;
        }
        if (snappedAt < 0 && holder == null) Snap();
        if (snappedAt >= 0) Recoil((float)(Clock.Now - snappedAt));
        else UpdateSag();
    }

    private void UpdateSag()
    {
        Vector3 from = collar.Position, to = holder.Position + Vector3.UnitY * (holder.Scale.Y * 1.1f);
        var sag = MathF.Min(1.5f, .12f * Vector3.Distance(from, to));
        for (var i = 0; i < Links; i++)
        {
            var t = i / (Links - 1f);
            points[i] = Vector3.Lerp(from, to, t) - Vector3.UnitY * (4 * sag * t * (1 - t));
        }
        var pulse = .5f + .5f * (float)Math.Sin(5 * Clock.Now);
        line.SetPoints(points);
        line.Width = Curve.Level(.06f + .03f * pulse);
        line.Colours = Gradient.Plain(Colour.Mix(Iron, Ember, .45f + .55f * pulse));
        if (aura != null) aura.Colours = Gradient.Plain(Ember.Faded(.35f + .5f * pulse));
    }

    /// <summary>Lets the loose end whip around before it disappears.</summary>
    private void Recoil(float since)
    {
        if (since >= SnapSeconds)
        {
            Drop();
            return;
        }
        var from = collar.Position;
        var rest = from - Vector3.UnitY * 1.1f;
        var fading = MathF.Exp(-5 * since);
        var end = rest + (snapBreak - rest) * (fading * MathF.Cos(13 * since)) - Vector3.UnitY * (.6f * since);
        var side = Vector3.Cross(end - from, Vector3.UnitY).Unit();
        var bend = (from + end) / 2 - Vector3.UnitY * .25f + side * (.5f * fading * MathF.Sin(13 * since));
        for (var i = 0; i < Links; i++)
        {
            var t = i / (Links - 1f);
            points[i] = Vector3.Lerp(Vector3.Lerp(from, bend, t), Vector3.Lerp(bend, end, t), t);
        }
        line.SetPoints(points);
        line.Width = Curve.Level(.08f);
        line.Colours = Gradient.Line(Iron, Colour.Mix(Ember, Iron, since / .3f));
    }

    /// <summary>Shows glowing splinters that fly from the break along both halves of the chain.</summary>
    /// <param name="back">Direction to the collar.</param>
    private static void ShowSparks(Vector3 at, Vector3 back)
    {
        sparkMaterial ??= Burning.HeatMaterial(WorldTextures.Dot(), new(1, .6f, .35f), 1);
        var system = AmbientLife.MakeSystem("ChainSnapSparks", sparkMaterial, max: 40, maxScreenSize: .08f);
        (system.Look, system.LengthBySpeed, system.Length, system.Gravity) = (ParticleLook.Stretched, .05f, 1.2f, 1.4f);
        for (var i = 0; i < 26; i++)
        {
            var scatter = SparkDice.InCube();
            scatter.Y = MathF.Abs(scatter.Y) + .4f;
            var heat = SparkDice.Next();
            system.Emit(new Particle
            {
                Position = at,
                Velocity = (i % 3 == 0 ? back : -back) * SparkDice.Between(1.5f, 5) + scatter * SparkDice.Between(2, 5),
                Size = new(SparkDice.Between(.08f, .15f)), Lifetime = SparkDice.Between(.35f, .7f),
                Colour = new(1, .55f + .4f * heat, .12f + .58f * heat),
            });
        }
        system.Owner.Destroy(1);
    }

    /// <summary>Draws oval links with a bar between them.</summary>
    private static Texture LinkTexture()
    {
        if (linkTexture is not null) return linkTexture;
        const int width = 64, height = 16;
        var pixels = new byte[width * height * 4];
        for (var row = 0; row < height; row++)
            for (var column = 0; column < width; column++)
            {
                // From -1 to 1 across the chain, and from 0 to 1 along it.
                float across = (row + .5f) / height * 2 - 1, along = (column + .5f) / width;
                var fromCentre = MathF.Sqrt(across * across + (along - .28f) / .27f * ((along - .28f) / .27f));
                var isLink = along < .56f && fromCentre is > .5f and < 1;
                var isBar = along is > .54f and < .98f && MathF.Abs(across) < .42f;
                var solid = isLink || isBar;
                var grey = (byte)(255 * (.75f + .25f * (1 - MathF.Abs(across))));
                var at = (row * width + column) * 4;
                (pixels[at], pixels[at + 1], pixels[at + 2], pixels[at + 3]) = (grey, grey, grey, solid ? (byte)255 : (byte)0);
            }
        return linkTexture = new(width, height, pixels, name: "Links");
    }
}
