using System.Numerics;
using Content.Shaping;
using Engine.Graphics;

namespace Content.Armies.Effects;

/// <content>Impacts of missiles and blows, and the missiles that stay on the ground for a while.</content>
public sealed partial class CombatEffects
{
    /// <summary>Most missiles that stay on the ground. A further one replaces the oldest.</summary>
    private const int MaxSpent = 160;

    /// <summary>Seconds for which a missile stays on the ground.</summary>
    private const float SpentSeconds = 14;

    /// <summary>Seconds at the end of that time in which it fades.</summary>
    private const float FadeSeconds = 2;

    /// <summary>Metres above the ground, the height of a body. A missile that ends below it flies on to the ground.</summary>
    private const float BodyHeight = 2.4f;

    private static readonly Vector3 Earth = new(.30f, .235f, .17f), Chalk = new(.62f, .57f, .49f), Haze = new(.66f, .56f, .42f);

    private readonly SpentMissile[] spentMissiles = new SpentMissile[MaxSpent];
    private int nextSpent;

    /// <summary>Shows chips and dust where a weapon meets a wall.</summary>
    public void ShowWallHit(Vector3 at, Vector3 direction)
    {
        if (IsLostInCrowd(at)) return;
        Scatter(at, -direction * 1.6f, Chalk, count: 5, speed: 2.4f, size: .055f);
        Cloud(at, count: 2, size: .35f, opacity: .32f);
    }

    /// <summary>Shows where a missile ends. A cannonball leaves nothing here, since its burst is an effect of the game.</summary>
    private void Land(FlyingMissile flight)
    {
        var (at, direction) = (flight.Head, flight.Way);
        var level = Army.Ground?.Invoke(at.X, at.Z) ?? at.Y;
        var height = at.Y - level;
        // A flat shot would fly on too far, so it ends after four metres.
        if (direction.Y < -.05f && height < BodyHeight) at += direction * MathF.Min(height / -direction.Y, 4);
        // On a slope the ground may be higher there.
        at = at with { Y = MathF.Max(at.Y, Army.Ground?.Invoke(at.X, at.Z) ?? at.Y) };
        switch (flight.Kind)
        {
            case MissileKind.Arrow:
                // Half of the arrows that end above the ground have hit a body, and don't stick in the earth.
                if (height > .6f && dice.Chance(.5f)) return;
                AddSpentMissile(flight, at);
                Cloud(at, count: 1, size: .22f, opacity: .25f);
                break;
            case MissileKind.Stone:
                Scatter(at, default, Chalk * .8f, count: 3, speed: 1.8f, size: .05f);
                Cloud(at, 1, .3f, .3f);
                break;
            case MissileKind.Bolt:
                AddSpentMissile(flight, at);
                Scatter(at, direction * .8f, Earth, 12, 3.6f, .09f);
                Cloud(at, 6, .75f, .42f);
                break;
            case MissileKind.Boulder:
                AddSpentMissile(flight, at + new Vector3(0, .1f, 0));
                Scatter(at, direction * 1.2f, Earth, 26, 5.6f, .13f);
                Cloud(at, 14, 1.25f, .5f);
                break;
        }
    }

    private void AddSpentMissile(FlyingMissile flight, Vector3 at)
    {
        spentMissiles[nextSpent] = new(flight.Kind, at, flight.Way, Army.Now + SpentSeconds);
        nextSpent = (nextSpent + 1) % MaxSpent;
    }

    /// <summary>Throws up splinters that fall down again.</summary>
    private void Scatter(Vector3 at, Vector3 direction, Vector3 colour, int count, float speed, float size)
    {
        var ground = (Army.Ground?.Invoke(at.X, at.Z) ?? at.Y) + .02f;
        for (var i = 0; i < count; i++)
        {
            var thrown = dice.Direction() * (speed * .5f) + direction + new Vector3(0, speed * dice.Between(.4f, 1.1f), 0);
            Vector4 tint = new(colour * dice.Between(.75f, 1.2f), 1);
            AddParticle(new(
                at + new Vector3(0, .1f, 0), thrown, tint, size * dice.Between(.6f, 1.3f), dice.Between(.7f, 1.3f), IsDust: false, ground));
        }
    }

    private void Cloud(Vector3 at, int count, float size, float opacity)
    {
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * Spiral.Step + dice.Next());
            var drift = new Vector3(sin, dice.Between(.3f, .9f), cos) * (size * dice.Between(.8f, 2.2f));
            AddParticle(new(at + new Vector3(0, size * .4f, 0), drift, new(Haze, opacity), size, dice.Between(.8f, 1.5f), IsDust: true, at.Y));
        }
    }

    private void DrawSpent(in SpentMissile spent, BatchBuffer corners) =>
        DrawMissile(spent.Kind, spent.At + spent.Way * .12f, spent.Way, MathF.Min(1, (float)(spent.Until - Army.Now) / FadeSeconds), corners);

    private void DrawMissile(MissileKind kind, Vector3 head, Vector3 direction, float opacity, BatchBuffer corners)
    {
        var thickness = Thickness(kind);
        if (!IsLong(kind))
        {
            Card(head, thickness, thickness, dimming * new Vector4(.30f, .29f, .31f, opacity), 2 * Cell, corners);
            // The upper side, which the sky lights.
            Card(
                head + up * (thickness * .3f), thickness * .6f, thickness * .5f, dimming * new Vector4(.52f, .49f, .46f, opacity * .8f),
                2 * Cell, corners);
            return;
        }
        var tail = head - direction * Length(kind);
        var (radius, leastPixels) = kind == MissileKind.Arrow ? (.013f, 1.5f) : (thickness, 2.5f);
        Stroke(head, tail, radius, leastPixels, dimming * new Vector4(.30f, .21f, .14f, opacity), 1, corners);
        Stroke(
            Vector3.Lerp(tail, head, .24f), tail, radius * 1.6f, leastPixels + .5f, dimming * new Vector4(.86f, .80f, .68f, opacity), endAlpha: 1,
            corners);
    }

    /// <summary>Whether a missile has a shaft. All others are round.</summary>
    private static bool IsLong(MissileKind kind) => kind is MissileKind.Arrow or MissileKind.Bolt;

    /// <summary>Returns the metres from the head of a missile with a shaft to its tail.</summary>
    private static float Length(MissileKind kind) => kind == MissileKind.Bolt ? 1.9f : .95f;

    /// <summary>Returns a missile's radius in metres. An arrow's shaft is thinner; here only the width of its trail follows from it.</summary>
    private static float Thickness(MissileKind kind) =>
        kind switch
    {
        MissileKind.Arrow or MissileKind.Stone => .075f, MissileKind.Bolt => .05f, MissileKind.Boulder => .42f, MissileKind.Ball => .16f,
    };

    /// <summary>A missile that lies on the ground.</summary>
    /// <param name="Way">The direction in which it flew.</param>
    /// <param name="Until">The moment of the army's clock at which it is gone.</param>
    private readonly record struct SpentMissile(MissileKind Kind, Vector3 At, Vector3 Way, double Until);
}
