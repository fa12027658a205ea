using System.Numerics;
using Content.Armies.BakedPoses;
using Content.Effects;
using Content.Lights;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Armies.Effects;

/// <summary>
/// Draws all that is quick and thin with one draw call: arrows and stones with their trails, the arcs of blades, and the drops and dust
/// of blows.
/// </summary>
public sealed partial class CombatEffects : BatchRenderer
{
    private const int MaxParticles = 700;

    /// <summary>Number of living fighters above which some blows scatter nothing.</summary>
    private const int Crowded = 249;

    /// <summary>Shares of an attack before and after its hit between which the blade leaves an arc in the air.</summary>
    private const float ArcBefore = .06f, ArcAfter = .09f;

    /// <summary>Share of an attack over which the arc reaches back behind the blade, before it is stretched.</summary>
    private const float ArcShare = .045f;

    /// <summary>Factor by which the arc reaches back further than that.</summary>
    private const float ArcStretch = 1.6f;

    /// <summary>Number of flat pieces of which an arc consists.</summary>
    private const int ArcPieces = 5;

    /// <summary>Largest radius of a line, as a share of its distance from the eye. Broader ones thin out.</summary>
    private const float BroadestLine = .0125f;

    /// <summary>Width of one of the texture's three cells: plain white, a ball of dust, a disc.</summary>
    private const float Cell = 1 / 3f;

    /// <summary>Texture coordinates in the plain white cell.</summary>
    private static readonly Vector4 PlainWhite = new(Cell / 2, .5f, 0, 0);

    private readonly EffectParticle[] particles = new EffectParticle[MaxParticles];
    private readonly Dice dice = new(3);
    private readonly CrowdEffectBudget budget = new();
    private readonly List<FlyingMissile> flights = [];
    private readonly Stack<FlyingMissile> spareFlights = [];
    private Bounds around;
    private int nextParticle;
    /// <summary>Metres that a pixel covers at a distance of one metre.</summary>
    private float pixelSize;
    /// <summary>Pixels of the screen that a drawn pixel is wide. In a coarse picture, thinner lines would have gaps.</summary>
    private float drawnPixel;
    private Vector3 eye, ahead, right, up;
    /// <summary>Factors on the colours of all that is no trail or arc.</summary>
    private Vector4 dimming;

    public override Bounds Bounds => around;

    internal ArmyView Army { get; set; } = null!;

    /// <summary>Scatters blood, or splinters of a stone giant, in the direction of a blow.</summary>
    /// <param name="share">Share of the full health that the blow took; 1 if it killed.</param>
    public void Bleed(FighterView fighter, Vector3 direction, float share)
    {
        var at = fighter.Place + new Vector3(0, fighter.Height * .6f, 0);
        if (IsLostInCrowd(at)) return;
        direction = direction.LengthSquared() > .0001f ? Vector3.Normalize(direction) : default;
        var kills = share >= 1;
        if (fighter.Kind != FighterKind.Warlord) Army.Bloodstains.Splash(fighter.Place, direction, kills);
        var ground = fighter.Place.Y + .03f;
        Vector4 colour = fighter.Kind == FighterKind.Warlord ? new(.42f, .40f, .42f, 1) : new(.30f, .05f, .045f, 1);
        for (var i = 0; i < (kills ? 9 : 5); i++)
        {
            var speed = (direction * 2.6f + dice.Direction() * 1.7f + new Vector3(0, 1.6f, 0)) * dice.Between(.6f, 1.3f);
            AddParticle(new(at + dice.Direction() * .15f, speed, colour, Size: .038f, Life: .5f, IsDust: false, ground));
        }
        // Only a hard blow raises dust.
        if (share < .15f) return;
        for (var i = 0; i < 4; i++)
        {
            var speed = dice.Direction() * .8f + direction * .7f + new Vector3(0, .4f, 0);
            AddParticle(new(at with { Y = ground + .22f }, speed, new(.70f, .58f, .42f, .30f), .42f, 1.1f, IsDust: true, ground));
        }
    }

    public void Track(Transform missile, MissileKind kind, Vector3? from)
    {
        var flight = spareFlights.Count > 0 ? spareFlights.Pop() : new();
        flight.Begin(missile, kind, from);
        flights.Add(flight);
    }

    protected override void OnCreate() => Material = new(Shader.Find("Sprites/Default"))
    {
        Texture = TexturePainter.Sheet("Flurry", 96, 32, static (u, v) =>
        {
            var inside = 1 - new Vector2((u / Cell % 1 - .5f) * 2, (v - .5f) * 2).Length();
            var alpha = u < Cell ? 1 : u < 2 * Cell ? MathF.Pow(MathF.Max(inside, 0), 1.3f) : inside * 8;
            return Colour.White with { A = Math.Clamp(alpha, 0, 1) };
        }),
    };

    protected override void OnLateUpdate()
    {
        var seconds = Army.Delta;
        for (var i = 0; i < particles.Length; i++)
            if (particles[i].Left > 0) particles[i].Move(seconds);
        around = Army.Around;
        // Most fighters have left the place long before the missiles there fade.
        foreach (ref readonly var spent in spentMissiles.AsSpan())
            if (spent.Until > Army.Now) around = around.With(spent.At);
        for (var i = flights.Count - 1; i >= 0; i--)
        {
            var flight = flights[i];
            var isSeen = flight.Follow(seconds);
            if (flight.HasHit) Land(flight);
            if (isSeen)
            {
                around = around.With(flight.Head);
                continue;
            }
            spareFlights.Push(flight);
            flights[i] = flights[^1];
            flights.RemoveAt(flights.Count - 1);
        }
    }

    protected override void Fill(Camera view, BatchBuffer corners)
    {
        (eye, ahead, right, up) = (view.Transform.Position, view.Transform.Forward, view.Transform.Right, view.Transform.Up);
        (pixelSize, drawnPixel, dimming) = (view.PixelSize, 1 / view.Scale, LocalLightField.Dimming);
        Frustum frustum = new(view.ViewProjection);
        foreach (var fighter in Army.Fighters)
            if (fighter.IsAlive && fighter.Pose is { Act: FighterAct.Strike or FighterAct.Backhand,
                    Share: > AnimationScripts.HitShare - ArcBefore and < AnimationScripts.HitShare + ArcAfter }
                && frustum.Touches(Bounds.Around(fighter.Place, new(4)))) DrawArc(fighter, corners);
        foreach (var flight in flights) DrawFlight(flight, corners);
        foreach (ref readonly var spent in spentMissiles.AsSpan())
            if (spent.Until > Army.Now) DrawSpent(spent, corners);
        foreach (ref var particle in particles.AsSpan())
            if (particle.Left > 0) Draw(particle, corners);
    }

    /// <summary>Whether a blow scatters nothing, since enough others do so there at the same time.</summary>
    private bool IsLostInCrowd(Vector3 at) => Army.Count > Crowded && !budget.TryReserve(at, Army.Now);

    private void AddParticle(in EffectParticle particle)
    {
        particles[nextParticle] = particle;
        nextParticle = (nextParticle + 1) % particles.Length;
    }

    private void Draw(in EffectParticle particle, BatchBuffer corners)
    {
        var share = particle.Left / particle.Life;
        // Dust spreads as it fades. Drops and splinters shrink.
        var size = particle.Size * (particle.IsDust ? 2.4f - 1.6f * share : .4f + .6f * share);
        var colour = dimming * particle.Colour with { W = particle.Colour.W * (particle.IsDust ? share * share : 1) };
        Card(particle.At, size, size, colour, particle.IsDust ? Cell : 2 * Cell, corners);
    }

    /// <summary>Draws a card that faces the camera.</summary>
    /// <param name="cell">Where its cell of the texture begins.</param>
    private void Card(Vector3 at, float halfWidth, float halfHeight, Vector4 colour, float cell, BatchBuffer corners)
    {
        Vector3 x = right * halfWidth, y = up * halfHeight;
        var quad = corners.Quads(1);
        quad[0] = new(at - x - y, colour, new(cell, 0, 0, 0));
        quad[1] = new(at - x + y, colour, new(cell, 1, 0, 0));
        quad[2] = new(at + x + y, colour, new(cell + Cell, 1, 0, 0));
        quad[3] = new(at + x - y, colour, new(cell + Cell, 0, 0, 0));
    }

    /// <summary>Draws the arc of a blade through the air, from the blade's places that were computed with the poses.</summary>
    private void DrawArc(FighterView fighter, BatchBuffer corners)
    {
        var (body, pose) = (fighter.BakedBody, fighter.Pose);
        var animation = body[pose.Act];
        var fade = MathF.Min(1, (AnimationScripts.HitShare + ArcAfter - pose.Share) / .06f);
        Span<(Vector3 Tip, Vector3 Middle)> arc = stackalloc (Vector3, Vector3)[ArcPieces + 1];
        for (var i = 0; i <= ArcPieces; i++)
        {
            var (row, next, share) = animation.At(pose.Share - ArcShare * i / ArcPieces * ArcStretch);
            arc[i] = (fighter.Transform(Vector3.Lerp(body.Blade[row].Tip, body.Blade[next].Tip, share)),
                fighter.Transform(Vector3.Lerp(body.Blade[row].Middle, body.Blade[next].Middle, share)));
        }
        if (Vector3.Distance(arc[0].Tip, arc[ArcPieces].Tip) < .25f) return;
        for (var i = 0; i < ArcPieces; i++)
        {
            var (bright, faint) = (Air(fade * (1 - (float)i / ArcPieces)), Air(fade * (1 - (i + 1f) / ArcPieces)));
            var quad = corners.Quads(1);
            quad[0] = new(arc[i].Tip, bright, PlainWhite);
            quad[1] = new(arc[i].Middle, bright with { W = 0 }, PlainWhite);
            quad[2] = new(arc[i + 1].Middle, faint with { W = 0 }, PlainWhite);
            quad[3] = new(arc[i + 1].Tip, faint, PlainWhite);
        }

        static Vector4 Air(float seen) => new(1, .97f, .88f, .55f * seen);
    }

    private void DrawFlight(FlyingMissile flight, BatchBuffer corners)
    {
        var (isLong, thickness) = (IsLong(flight.Kind), Thickness(flight.Kind));
        var tail = flight.Head - flight.Way * Length(flight.Kind);
        if (flight.Missile != null) DrawMissile(flight.Kind, flight.Head, flight.Way, opacity: 1, corners);
        var trail = flight.Trail;
        for (var i = 0; i + 1 < trail.Length; i++)
        {
            var from = i == 0 && isLong && flight.Missile != null ? tail : trail[i];
            Stroke(from, trail[i + 1], radius: thickness * .3f, leastPixels: 1.4f, new(1, .97f, .9f, .42f * (1 - (float)i / trail.Length)),
                (trail.Length - i - 1f) / (trail.Length - i), corners);
        }
    }

    /// <summary>Draws a line in space that faces the camera and never gets thinner than some pixels.</summary>
    private void Stroke(Vector3 from, Vector3 to, float radius, float leastPixels, Vector4 colour, float endAlpha, BatchBuffer corners)
    {
        var aside = Vector3.Cross(from - to, from - eye);
        if (aside.LengthSquared() < 1e-10f) return;
        var leastWidth = MathF.Max(leastPixels, drawnPixel) * pixelSize * Vector3.Dot(from - eye, ahead);
        aside = Vector3.Normalize(aside) * MathF.Max(radius, leastWidth / 2);
        var faded = colour with { W = colour.W * endAlpha * ShareLeft(to, radius) };
        colour.W *= ShareLeft(from, radius);
        var quad = corners.Quads(1);
        quad[0] = new(from - aside, colour, PlainWhite);
        quad[1] = new(from + aside, colour, PlainWhite);
        quad[2] = new(to + aside, faded, PlainWhite);
        quad[3] = new(to - aside, faded, PlainWhite);
    }

    /// <summary>
    /// Returns how much of a line is left at a place. The trail of a boulder that passes the eye would stand as a pale bar across the picture.
    /// </summary>
    private float ShareLeft(Vector3 at, float radius)
    {
        var share = Math.Clamp(BroadestLine * Vector3.Dot(at - eye, ahead) / radius, 0, 1);
        return share * share;
    }
}
