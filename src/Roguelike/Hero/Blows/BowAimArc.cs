using Content.Effects;

namespace Roguelike.Hero;

/// <summary>
/// Shows where a held shot would go: a fan of light in front of the bowman, which narrows as he draws and flares up at full draw, and a
/// ring under the foe that the arrow would hit.
/// </summary>
public sealed class BowAimArc : Component
{
    /// <summary>Metres from the bowman to the fan's inner and outer edge.</summary>
    private const float Inner = .7f, Length = 11;

    /// <summary>Metres above the ground at which the fan is drawn.</summary>
    private const float Height = .17f;

    private const float FadeInSeconds = .08f, FadeOutSeconds = .15f;

    /// <summary>Opacity of the fan between its lines.</summary>
    private const float FillAlpha = .16f;

    /// <summary>Vertices across the fan.</summary>
    private const int Columns = 25;

    /// <summary>Vertices along each of its lines.</summary>
    private const int LineSteps = 9;

    private static readonly Colour Drawing = new(1, .7f, .3f), Full = new(1, .93f, .76f);

    /// <summary>Rows of the fan from the inside out: the share of its length, the metres beyond that, and the opacity.</summary>
    private static readonly (float Along, float Beyond, float Alpha)[] Rows =
        [(0, 0, 0), (.45f, 0, .55f * FillAlpha), (1, -.35f, FillAlpha), (1, 0, .95f), (1, .12f, 0)];

    /// <summary>Lines along the fan: the side of the middle on which each runs, its width in metres and its opacity.</summary>
    private static readonly (int Side, float Width, float Alpha)[] Lines = [(-1, .14f, .8f), (1, .14f, .8f), (0, .07f, .22f)];

    private readonly Mesh mesh = new("BowAimArc");
    private RoguelikeGameController game = null!;
    private MeshRenderer fan = null!, ring = null!;
    private CombatTargetComponent? ringed;
    private float opacity, arc = BowShot.WideArc, yaw;
    private double fullAt = -1, ringedAt;
    private (float Arc, float Shown) shaped = (-1, -1);

    protected override void OnCreate()
    {
        game = Get<RoguelikeGameController>()!;
        mesh.Positions = new Vector3[Columns * Rows.Length + 3 * LineSteps * Lines.Length];
        mesh.Colours = new Vector4[mesh.Positions.Length];
        mesh.Triangles = MakeTriangles();
        mesh.Bounds = new(new(-Length - 1, -1, -1), new(Length + 1, 1, Length + 1));
        fan = AddLight("BowAimArc", mesh, null);
        ring = AddLight("BowAimTarget", Primitives.Quad, MarkerTextures.DangerRing);

        static MeshRenderer AddLight(string name, Mesh shape, Texture? texture)
        {
            var light = new SceneObject(name).Add<MeshRenderer>();
            (light.Mesh, light.Shadows) = (shape, ShadowMode.Off);
            light.Material = new(Shader.Find("Sprites/Default")) { Texture = texture, Blend = BlendMode.Additive };
            light.Owner.SetActive(false);
            return light;
        }
    }

    protected override void OnDestroy()
    {
        foreach (var light in (ReadOnlySpan<MeshRenderer>)[fan, ring])
            if (light != null) light.Owner.Destroy();
        mesh.Dispose();
    }

    protected override void OnLateUpdate()
    {
        var hero = game.Hero;
        var stands = hero != null && hero.Owner.Active && !hero.IsDead;
        var aims = stands && hero!.AimDraw >= 0;
        opacity = !stands ? 0 : Smooth.Toward(opacity, aims ? 1 : 0, Clock.RealDelta / (aims ? FadeInSeconds : FadeOutSeconds));
        fan.Owner.SetActive(opacity > 0);
        if (aims)
        {
            (arc, yaw) = (BowShot.ArcDegrees(hero!.AimDraw), hero.CameraYaw);
            if (hero.AimDraw < 1) fullAt = -1;
            else if (fullAt < 0) fullAt = Clock.RealNow;
        }
        if (opacity > 0)
        {
            fan.Transform.Place(hero!.Transform.Position with { Y = Height }, Rotations.About(Vector3.UnitY, yaw));
            if (shaped != (arc, opacity)) Shape();
            var draw = (BowShot.WideArc - arc) / (BowShot.WideArc - BowShot.NarrowArc);
            fan.Material!.Colour = fullAt < 0
                ? Brighten(Colour.Mix(Drawing, Full, .4f * draw), 1.4f)
                : Brighten(Full, 1.9f + 3 * MathF.Exp(-7 * (float)(Clock.RealNow - fullAt)));
        }
        ShowRing(aims ? hero!.AimTarget : null);
    }

    private static Colour Brighten(Colour colour, float strength) => new(colour.R * strength, colour.G * strength, colour.B * strength);

    /// <summary>Draws the ring under a foe, or hides it.</summary>
    private void ShowRing(CombatTargetComponent? target)
    {
        if (target != ringed) (ringed, ringedAt) = (target, Clock.RealNow);
        var marks = target != null && target.IsAlive;
        ring.Owner.SetActive(marks);
        if (!marks) return;
        var turn = Rotations.About(Vector3.UnitY, (float)(40 * Clock.RealNow % 360));
        ring.Transform.Place(target!.Position with { Y = Height + .01f }, turn * Rotations.About(Vector3.UnitX, 90));
        var swell = 1 + .35f * MathF.Exp(-10 * (float)(Clock.RealNow - ringedAt));
        ring.Transform.LocalScale = new(2 * (MeleeStrike.BodyRadius(target) + .5f) * swell);
        ring.Material!.Colour = Brighten(Full, 1.6f + .4f * (float)Math.Sin(8 * Clock.RealNow));
    }

    /// <summary>Moves the vertices to the present arc and opacity. Those of the rows come first, then those of the lines.</summary>
    private void Shape()
    {
        shaped = (arc, opacity);
        var (halfAngle, vertex) = (arc / 2 * Angles.ToRadians, 0);
        foreach (var (along, beyond, alpha) in Rows)
            for (var i = 0; i < Columns; i++)
                Put(Ray(halfAngle * (2f * i / (Columns - 1) - 1)) * (Inner + (Length - Inner) * along + beyond), alpha);
        foreach (var (side, width, alpha) in Lines)
        {
            var direction = Ray(side * halfAngle);
            var across = new Vector3(direction.Z, 0, -direction.X) * (width / 2);
            for (var i = 0; i < LineSteps; i++)
            {
                // The line fades in from the bowman's feet, and is weaker at its tip.
                var share = i / (LineSteps - 1f);
                var middle = direction * (Inner + (Length - Inner) * share);
                Put(middle - across, 0);
                Put(middle, alpha * Smooth.Ease(2.5f * share) * (i == LineSteps - 1 ? .6f : 1));
                Put(middle + across, 0);
            }
        }
        mesh.MarkChanged();

        static Vector3 Ray(float angle) => new(MathF.Sin(angle), 0, MathF.Cos(angle));

        void Put(Vector3 point, float alpha)
        {
            mesh.Positions[vertex] = point;
            mesh.Colours[vertex++] = new(1, 1, 1, alpha * opacity);
        }
    }

    /// <summary>Returns the triangles, which are the same for every shape of the fan.</summary>
    private static int[] MakeTriangles()
    {
        List<int> triangles = [];
        for (var row = 0; row < Rows.Length - 1; row++) Strip(row * Columns, Columns, 1, Columns);
        for (var line = 0; line < Lines.Length; line++)
            for (var side = 0; side < 2; side++) Strip(Rows.Length * Columns + 3 * LineSteps * line + side, LineSteps, 3, 1);
        return [.. triangles];

        // Joins two rows of vertices. Both steps count vertices: along the rows, and across from one to the other.
        void Strip(int first, int count, int along, int across)
        {
            for (var i = 0; i < count - 1; i++)
            {
                var corner = first + i * along;
                triangles.AddRange([corner, corner + across, corner + along, corner + along, corner + across, corner + along + across]);
            }
        }
    }
}
